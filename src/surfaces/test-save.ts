/*
 * Builds one large save as a plain object for tests. It installs a default state, makes three
 * pets, lays them and many other fields over a second default state, and passes the result to
 * `load` as JSON text. What `load` returns becomes the game state, and the caller gets a copy that
 * shares no object with it.
 */
import { newPet } from '../care/rules/pet'
import { PetIndex } from '../care/rules/pet-index'
import type { PlainMap } from '../core/numbers'
import { DAY, HOUR, now } from '../core/time'
import { DIARY_T } from '../garden/diary'
import { setState } from '../state/game-state'
import { defaultState, load } from '../state/load'

/** A family in the middle of its life, in which every room has left something; the fields must be installed. */
export function fullSave(): PlainMap {
  // One moment serves for the whole save, so its times agree: the trip starts at `time` and ends
  // an hour later, and is therefore still under way.
  const time = now()
  setState(defaultState())
  // The order of the species decides who is who: the first becomes `mia`, the last `kim`. `born`
  // follows the spread, so it wins over the value from `newPet`.
  const [mia, ben, kim] = ['mopsi', 'boo', 'nyx'].map(species => ({
    ...newPet(species),
    born: time - 40 * DAY,
  }))
  const meal = { at: time, food: 'apple', reaction: 'neutral', risk: 0, nausea: false, nauseaLevel: 0 }
  // The pet is changed in place and keeps its `id`, which the trip and the match below refer to.
  Object.assign(mia, {
    name: 'Mia',
    stage: 'adult',
    form: 'shiny',
    bondLvl: 12,
    klv: 30,
    acc: ['bow'],
    bedId: 'bed',
    narben: [{ id: 'scar', ts: time }],
    room: 'haus',
    houseBed: 'bed',
    wasAdult: true,
    gold: true,
    nutrition: { history: [{ ...meal, weight: 900, sat: 50 }], lastFood: 'apple', lastReaction: 'neutral' },
    poops: [{ variant: 'normal', styleId: 'classic', x: 0.5, y: 0.5, ts: time, food: 'apple' }],
  })
  Object.assign(ben, { name: 'Ben', stage: 'kid' })
  Object.assign(kim, { name: 'Kim', stage: 'senior', sick: true, sickSince: time })
  // The listed fields come after the defaults and win over them. The diary gets one entry for each
  // key of `DIARY_T`, so a key added there is covered without a change here.
  const state = load(
    JSON.stringify({
      ...defaultState(),
      onboarded: true,
      extSeq: 3,
      coins: 9000,
      stars: 80,
      marken: 9,
      platz2: true,
      platz3: true,
      pets: [mia, ben, kim],
      eggs: [
        { id: 'e1', type: 'glitter', placedAt: 5, bias: 'wild' },
        { id: 'e2', type: 'normal', placedAt: 5, forceSp: 'nyx', forceRar: 'l' },
      ],
      inv: { apple: 3, seed_carrot: 2, medicine: 1, harvest044_honigklee: 4 },
      owned: { bow: 1, ball: 1 },
      kost: { c007_postcap: 1 },
      anim: { wave: 1 },
      mats: { faden: 5 },
      ach: { feed1: 'ready' },
      memorial: [{ name: 'Fee', species: 'nyx', days: 31, diedAt: 5 }],
      album: { seen: ['nyx', 'zahni'], hatched: ['nyx'] },
      stats: { feeds: 60, games: 40 },
      diary: Object.keys(DIARY_T).map(k => ({
        t: time,
        k,
        v: { n: 'Mia', s: 'Mopsi', p: 'Ben', story: 'Oh' },
      })),
      plots: [{ seed: 'seed_carrot', at: 5, watered: '' }],
      plot1: true,
      plot2: true,
      deco: { 0: 'deco_lamp' },
      bg: 'meadow',
      w: {
        place: {
          'meadow|hof': [
            { id: 'lamp', t: 'laterne', x: 100, y: 610, rot: 0, mirror: false, legacy: 'deco_lamp' },
            { id: 'old', t: 'topf', x: 250, y: 620, rot: 0, mirror: false },
          ],
        },
        inv: { topf: 1 },
        built: { meadow: { haus: 1, kueche: 1 } },
        wunsch: 'bucht',
      },
      exp: { petId: ben.id, dest: 'forest', start: time, dur: HOUR },
      visit: { type: 'friend', sp: 'zahni', st: 'adult', n: 'Gast', a: ['bow'], until: time + HOUR },
      fest: { archiv: { '2026-11': { p: [1, 1, 1], lohn: 0 } }, abzeichen: 2, start: '2026-10' },
      events003: { claims: { 'second-bloom:2026': 1 }, archive: { old: 1 } },
      qa: { last: { id: 'q', ans: 'a', day: 'd' } },
      dig: { d: 'd', n: 1 },
      evtSeen: { dec: true },
      tiefen: { best: { scheune: 2 } },
      arenaLiga: {},
      duelMk: { wk: 'w', n: 1 },
      best: { fruit: { easy: 9 } },
      perfDay: { date: 'd', g: { fruit: 1 } },
      economy003: { gameDate: 'd', gameRuns: { fruit: 1 } },
      wx: { k: 'rain', until: time + HOUR, at: time },
      wxLog: ['rain'],
      presentation007: { theme: 'a' },
      _localMatches04: { m: { petId: mia.id, at: time } },
      _localAwards04: {
        '5b0a6f0e-6a0b-4c3e-9d55-000000000001': {
          hash: 'a',
          playerId: 'p',
          matchId: 'm',
          lineId: 'l',
          at: time,
          coins: 6,
          newBest: true,
          acknowledged: true,
        },
      },
      tx: { recent: { a: time }, matches: { m: { at: time } } },
    }),
  )
  // On the way through JSON the pets have become new objects; `mia`, `ben` and `kim` are no longer
  // those in the game. So the index is synced only once the loaded state is in place.
  setState(state)
  PetIndex.sync()
  return JSON.parse(JSON.stringify(state))
}
