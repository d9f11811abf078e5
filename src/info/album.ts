/*
 * Draws the album of pet species and a dialog about a single one. album() brings PetIndex up to
 * date, builds a cell for each id in SPECIES_IDS from the lists in S.album, then fits the drawings
 * and binds the clicks. The id travels from cell to handler in data-index-species, and
 * speciesDialog() asks PetIndex again for the pet to show.
 */
import { petSVG } from '../art/pet/pet'
import { SPECIES, SPECIES_IDS } from '../art/species'
import { speechLines } from '../art/species-lines'
import { STAGEP } from '../art/stages'
import { voice } from '../audio/sound'
import { PetIndex } from '../care/rules/pet-index'
import { $$, esc } from '../core/dom'
import { own } from '../core/numbers'
import { pick } from '../core/random'
import { LANG, t, tx } from '../core/texts'
import { dlg } from '../shell/dialog'
import { ackBadge } from '../shell/more-badges'
import { fitPortrait } from '../shell/portrait-frame'
import { rarityPill } from '../shell/rarity-pill'
import { S } from '../state/game-state'
import { heading, holdingStill } from './more-parts'

const seen = (id: string) => S.album.seen.includes(id)

function albumCell(id: string): string {
  // Hatched outranks seen. The word is also the end of a text key, so 'locked' needs a text
  // album_locked.
  const state = S.album.hatched.includes(id) ? 'hatched' : seen(id) ? 'discovered' : 'locked'
  const best = state === 'hatched' ? PetIndex.petForSpecies(id) : null
  const { name, rar } = SPECIES[id]
  const drawing = petSVG({
    species: id,
    stage: best?.stage ?? 'baby',
    form: best?.form,
    emotion: 'happy',
    uid: `alb-${id}`,
  })
  const inside = `<span class="album-pet">${holdingStill(drawing)}</span><b>${seen(id) ? tx(name) : t('album_unknown')}</b>${rarityPill(rar)}<small>${t(`album_${state}`)}</small>`
  // An unknown cell is marked with aria-disabled and not disabled, so it can still be reached by
  // keyboard. data-unknown is what keeps album() from giving it a click.
  return `<button type="button" class="card album-cell" data-index-species="${id}" data-index-state="${state}"${seen(id) ? '' : ' aria-disabled="true" data-unknown'}>${inside}</button>`
}

const said = (line: string) => tx({ de: `„${line}“`, en: `“${line}”` })

function speciesDialog(id: string): void {
  const { name, kind, rar, desc } = SPECIES[id]
  const best = PetIndex.petForSpecies(id)
  // With no pet of this kind, or a stage that STAGEP doesn't have, the portrait shows an adult,
  // while the cell in the grid falls back to a baby.
  const stage = own(STAGEP, best?.stage) ? best!.stage : 'adult'
  voice(id, 'happy')
  // Without a pet this stays null, and the whole list of facts is left out below.
  const facts = best && [
    ['index_form', best.form ? esc(PetIndex._formName(best.form, LANG)) : '-'],
    ['index_stage', t(`stage_${stage}`)],
    ['index_size', `${esc(best.size)} g`],
    ['index_bond', `Lv ${esc(best.bond)}`],
  ]
  const lines = speechLines(id, LANG)
  dlg({
    title: `${tx(name)} · ${tx(kind)}`,
    html: `<div class="album-portrait">${petSVG({ species: id, stage, form: best?.form, emotion: 'happy', uid: 'albdlg' })}</div>
      ${rarityPill(rar)}
      ${facts ? `<dl class="card facts-list">${facts.map(([key, value]) => `<div><dt><b>${t(key)}:</b></dt><dd>${value}</dd></div>`).join('')}</dl>` : ''}
      <p class="dlg-text">${tx(desc)}</p>${lines.length ? `<p class="dlg-text"><i>${said(esc(pick(lines)))}</i></p>` : ''}`,
    btns: [{ label: t('close'), cls: 'ghost' }],
    setup: dialog => fitPortrait(dialog.querySelector<SVGSVGElement>('.album-portrait svg')!),
  })
}

/** Every kind of pet there is: met, raised or still unknown. */
export function album(element: HTMLElement): void {
  // Must come first, since the cells read petForSpecies() while they are being built.
  PetIndex.sync()
  ackBadge('album')
  // The set counts an id once even if the list holds it twice: three entries with one repeated
  // give 2.
  const found = new Set(S.album.seen).size
  element.innerHTML = `${heading('book', t('album_title'), t('album_sub', { a: found, b: SPECIES_IDS.length }))}
    <div class="album-grid">${SPECIES_IDS.map(albumCell).join('')}</div>`
  for (const svg of $$<SVGSVGElement>('#scr-more .album-pet > svg')) fitPortrait(svg)
  for (const cell of $$('#scr-more [data-index-species]:not([data-unknown])')) {
    cell.onclick = () => speciesDialog(cell.dataset.indexSpecies!)
  }
}
