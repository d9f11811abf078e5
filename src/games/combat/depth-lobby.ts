/*
 * Builds the lobby as HTML strings: a card for the pet, a door for each entry of DGS, the weekly
 * box and the rival box. Progress and tokens are read from S while the strings are made, so a page
 * shows that one moment and has to be built anew after a change. Only the boss pictures outlive a
 * call. Nothing here handles a tap; the buttons carry data-act or data-dungeon for a listener
 * elsewhere.
 */
import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { esc } from '../../core/dom'
import { t, tx } from '../../core/texts'
import { weekKey } from '../../garden/weekly-quests'
import { lockSign } from '../../shell/unit'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { svgDataSrc } from '../svg-image'
import { placeOf } from './depth-layer'
import { elementMark, levelText, ownFigure } from './depth-pieces'
import { rivalBox } from './depth-rival'
import {
  DGS,
  type Dungeon,
  dgDominant,
  ELITEMODS,
  eliteMods,
  isLocked,
  levelAt,
  nextDepth,
  weeklyBossDone,
} from './dungeons'
import { elMul, KLASSE, kstats, petEl } from './kernel'

const TEXTS = {
  title: { de: 'Die Tiefen', en: 'The Depths' },
  about: {
    de: 'Kämpfe, Beute, Marken, kein Tier stirbt hier',
    en: 'Fights, loot, tokens, no pet dies down here',
  },
  boss: { de: 'Wochen-Boss', en: 'Weekly boss' },
  weekly: { de: 'Für alle gleich, wechselt jeden Samstag', en: 'Same for everyone, rotates each Saturday' },
  done: { de: 'Diese Woche geschafft', en: 'Done this week' },
  start: { de: 'Lauf starten', en: 'Start run' },
  back: { de: 'Zurück', en: 'Back' },
}

export const weeklyBoss = () => tx(TEXTS.boss)
export const depthsTitle = () => tx(TEXTS.title)
/**
 * Asks for the week's key at each call, so the answer changes with the week without a reset here.
 */
export const weeklyDone = () => weeklyBossDone(S.tiefen, weekKey())

/** The sign that leads out, at the head of every page. */
export const wayOut = () =>
  `<button type="button" class="chip tf-out" data-act="close" aria-label="${tx(TEXTS.back)}">✕</button>`

/**
 * Keyed by species alone, which is enough while stage, form and uid are the same for all of them.
 * A picture that varied in anything else would need that in its key.
 */
const bossPictures = new Map<string, string>()

/** The face that waits at the end. */
function bossPicture(species: string): string {
  const known = bossPictures.get(species)
  if (known) return known
  const source = svgDataSrc(petSVG({ species, stage: 'adult', form: 'grumpy', uid: 'tfb' }))
  bossPictures.set(species, source)
  return source
}

function explorerCard(pet: PetRecord): string {
  // A pet without a battle level, or with level 0, counts as level 1, just as it does for the lock
  // on the doors.
  const { atk, def, spd, hp, el } = kstats(pet.species, pet.klv || 1, pet.tal)
  const values = [`ATK ${atk}`, `DEF ${def}`, `SPD ${spd}`, `${tx({ de: 'KP', en: 'HP' })} ${hp}`]
  return `<div class="card tf-explorer"><div class="tf-portrait">${ownFigure('excited')}</div>
    <div><b>${esc(pet.name)}</b><p>${elementMark(el)} ${t(KLASSE[el])} · ${t('tf_klv', { l: pet.klv || 1 })}</p>
    <small>${values.join(' · ')}</small></div></div>`
}

function door(dungeon: Dungeon, pet: PetRecord): string {
  const { id, name, need, boss } = dungeon
  const depth = nextDepth(dungeon, S.tiefen)
  const locked = isLocked(dungeon, pet.klv || 1)
  const el = dgDominant(dungeon)
  // Above 1 the door gets ↑, below 1 it gets ↓, and exactly 1 leaves it without an arrow.
  const match = elMul(petEl(pet.species), el)
  const arrow = match > 1 ? ' ↑' : match < 1 ? ' ↓' : ''
  const where = tx({ de: `Tiefe ${depth}`, en: `Depth ${depth}` })
  // A disabled button gets no click, so a locked door can't be chosen by a tap. The level it needs
  // is read only when it is locked.
  return `<button type="button" class="tf-door" data-dungeon="${id}" style="--place:${placeOf(id)}"${locked ? ' disabled' : ''}>
    <img src="${bossPicture(boss)}" alt="">
    <b>${tx(name)}</b><span>${where} · ${levelText(levelAt(dungeon, depth))}</span>
    <span>${locked ? `${lockSign()}${t('tf_klv', { l: need! })} · ` : ''}${elementMark(el)}${arrow}</span></button>`
}

function weeklyBox(): string {
  // Nothing but the week's key goes in, neither the pet nor its progress.
  const rules = eliteMods(weekKey()).map(id => tx(ELITEMODS[id].name))
  // Once the boss is done the button is left out altogether, so this page offers no second start
  // in the same week.
  const action = weeklyDone()
    ? `<p class="tf-done">${ic('check')} ${tx(TEXTS.done)}</p>`
    : `<button type="button" class="btn lilac" data-act="elite">${tx(TEXTS.start)}</button>`
  return `<section class="card tf-extra"><h2>${ic('crown')} ${tx(TEXTS.boss)}</h2><small>${tx(TEXTS.weekly)}</small>
    <p>${tx({ de: 'Regeln der Woche', en: 'Rules of the week' })}: ${rules.join(' · ')}</p>${action}</section>`
}

/** Where the ways down begin. */
export const lobbyPage = (pet: PetRecord) => `<header class="tf-head">${wayOut()}
    <h1>${tx(TEXTS.title)}<small>${tx(TEXTS.about)}</small></h1><span class="chip">${ic('ticket')}<b>${S.marken}</b></span></header>
  <div class="tf-lobby">${explorerCard(pet)}
    <div class="tf-doors">${DGS.map(dungeon => door(dungeon, pet)).join('')}</div>${weeklyBox()}${rivalBox()}</div>`
