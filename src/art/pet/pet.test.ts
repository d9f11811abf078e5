/*
 * Checks the text that `petSVG` answers, without a browser: ids, references and numbers by
 * pattern, groups and colours by their exact spelling. The painted coats are filled in once,
 * before the tests run, so every test here draws with the same ones.
 */
import { expect, test } from 'vitest'
import { ACCREG } from '../accessories/catalogue'
import { paintedCoat } from '../sources'
import { SPECIES_IDS } from '../species'
import { STAGEP } from '../stages'
import { petSVG } from './pet'

// Any key outside `SPECIES_IDS` answers an empty string, which `figureOf` takes as having no
// painted coat.
paintedCoat.fill(species => (SPECIES_IDS.includes(species) ? 'coat.webp' : ''))

const idsOf = (picture: string) => [...picture.matchAll(/ id="([^"]*)"/g)].map(([, id]) => id)

test('every pet is one picture whose ids begin with its uid and occur once', () => {
  for (const species of SPECIES_IDS)
    for (const stage of Object.keys(STAGEP)) {
      const picture = petSVG({ species, stage, uid: 'x1', acc: ['ballon'], narben: [1] })
      expect(picture).toMatch(/^<svg viewBox="0 0 200 215"/)
      // A missing measure raises no error in a template string; it ends up in the picture as one
      // of these words.
      expect(picture).not.toMatch(/NaN|undefined|null/)
      const ids = idsOf(picture)
      expect(new Set(ids).size, `${species} ${stage}`).toBe(ids.length)
      expect(ids.filter(id => !id.startsWith('x1-'))).toEqual([])
      // A fill whose gradient isn't defined in the same picture would show nothing or borrow from
      // another pet, so each `url(#…)` must name an id found above.
      const used = [...picture.matchAll(/url\(#([^)]*)\)/g)].map(([, id]) => id)
      expect(
        used.filter(id => !ids.includes(id)),
        species,
      ).toEqual([])
    }
})

test('every accessory is drawn on every kind of body, with ids of its own wearer', () => {
  for (const species of ['mopsi', 'boo', 'donni']) {
    const bare = petSVG({ species, uid: 'x1' })
    for (const id of Object.keys(ACCREG)) {
      const picture = petSVG({ species, uid: 'x1', acc: [id] })
      expect(picture, id).not.toBe(bare)
      expect(picture, id).not.toMatch(/NaN|undefined/)
      const ids = idsOf(picture)
      expect(new Set(ids).size, id).toBe(ids.length)
      expect(ids.filter(own => !own.startsWith('x1-'))).toEqual([])
    }
  }
})

test('a stage that is none is drawn as an adult', () => {
  const adult = petSVG({ species: 'mopsi', uid: 'x1', stage: 'adult' })
  // `toString` is a name that plain objects inherit, so a bare lookup would find a function
  // instead of a stage. Comparing whole pictures also covers parts that read `figure.stage`, which
  // keeps the text as given.
  for (const stage of ['toString', '', undefined])
    expect(petSVG({ species: 'mopsi', uid: 'x1', stage })).toBe(adult)
})

test('groups carry the points they turn about', () => {
  // The points follow from the measures: with `bY` 151 and `bH` 80 the body turns at 151 + 0.42 *
  // 80 = 184.6 and the arm at 151 - 0.16 * 80 = 138.2. The hand's group must share the arm's
  // point, or the two would drift apart when turned.
  const picture = petSVG({ species: 'mopsi', uid: 'hm', acc: ['ballon'], weightState: 'obese' })
  for (const start of [
    '<g id="hm-bodyg" data-px="100" data-py="184.6">',
    '<g id="hm-headg" data-px="100" data-py="90.0">',
    '<g id="hm-armR" data-px="141.4" data-py="138.2">',
    '<g id="hm-handacc" data-px="141.4" data-py="138.2"><g transform="translate(-14.0 62.2)">',
    '<g id="hm-tailg" data-px="157.0" data-py="151.0">',
    '<g data-weight-body="true" data-weight-state="obese" transform="translate(100 0) scale(1.32 1) translate(-100 0)">',
  ])
    expect(picture).toContain(start)
})

test('a ghost has no body and no legs; its weight widens the head group', () => {
  const picture = petSVG({ species: 'boo', uid: 'g', weightState: 'thin' })
  expect(picture).not.toMatch(/-bodyg|-leg[LR]/)
  // The weight has to wrap the head group from outside, because the transform of `-headg` belongs
  // to the animations.
  expect(picture).toMatch(/data-weight-state="thin"[^>]*><g id="g-headg"/)
  expect(picture).toContain('id="g-armL"')
})

test('what a save or another player put into the options never becomes markup', () => {
  const evil = '"><script>x</script>'
  const picture = petSVG({
    species: evil,
    stage: evil,
    emotion: evil,
    form: evil,
    uid: evil,
    acc: [evil, 'constructor'],
    narben: [evil],
    weightState: 'constructor',
  })
  expect(picture).not.toContain('<script')
  expect(picture).toContain('data-weight-state="normal"')
})

test('a costume recolours also a golden pet, but never its accent', () => {
  const picture = petSVG({ species: 'donni', gold: true, acc: ['skin_wald', 'skin_frost'] })
  expect(picture).toContain('#7FB05E')
  expect(picture).toContain('#E8C468')
  // The first colour is the `light` of `GOLD`, which the costume must have replaced. Of two
  // costumes the first in the list counts.
  expect(picture).not.toMatch(/#FFF2C0|#E4F2FC/)
  expect(picture.match(/class="aura"/g)).toHaveLength(1)
})
