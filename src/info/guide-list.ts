/*
 * Writes the whole guide as closed, foldable markup, chapter by chapter, with the instructions for
 * the games inside the chapter 'games'. Pictures are not drawn along: `place` stores each in
 * `waiting` and leaves an empty span with its number, which `drawPicture` fills later. `guideList`
 * empties that store first, so spans of an earlier list no longer match it. The `data-guide-`
 * attributes written here are what guide-search.ts looks for.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { esc } from '../core/dom'
import { LANG, type Language, type Pair, t, tx } from '../core/texts'
import { type Category, GAME_IDS, GAMES, type GameId } from '../games/catalogue'
import { gameIcon } from '../games/game-page'
import { fitPortrait } from '../shell/portrait-frame'
import { gameHelp } from './game-guides'
import { chapters } from './guide-chapters'
import { type GuideChapter, readable } from './guide-entry'
import { draw, ownPet, type Picture, pet, scene } from './guide-pictures'
import { OTHER_NAMES } from './guide-texts/other-names'

/**
 * The first entry is compared with a game's `cat`, the second is the name written into the page;
 * for co-op they differ, 'koop' and 'coop'.
 */
const GROUPS: readonly [Category, name: string, title: Pair][] = [
  ['solo', 'solo', { de: 'Solo', en: 'Solo' }],
  ['vs', 'vs', { de: 'Gegeneinander', en: 'Versus' }],
  ['koop', 'coop', { de: 'Miteinander', en: 'Co-op' }],
]

/**
 * Headings by position: they follow the four texts of a `GameHelp`, so both must keep the same
 * order.
 */
const FIELDS: readonly Pair[] = [
  { de: 'Ziel und Ende', en: 'Goal and ending' },
  { de: 'So steuerst du', en: 'Controls' },
  { de: 'Regeln und Tipps', en: 'Rules and tips' },
  { de: 'Spielart und Rollen', en: 'Mode and roles' },
]

const MISSING = {
  de: 'Für dieses Spiel fehlt noch die Anleitung.',
  en: 'The guide for this game is missing.',
}

/** The games of each kind, in the order of their ids. */
export const gameGroups = (): { name: string; title: string; games: GameId[] }[] =>
  GROUPS.map(([category, name, title]) => ({
    name,
    title: tx(title),
    games: GAME_IDS.filter(id => GAMES[id].cat === category).sort(),
  }))

/** Pictures are drawn when they come into sight; until then their places keep their size. */
let waiting: Picture[] = []

/**
 * The number is the index just pushed: the first picture of a list gets 0.
 */
function place(picture: Picture, cls: string): string {
  waiting.push(picture)
  return `<span class="${cls}" data-picture="${waiting.length - 1}" aria-hidden="true"></span>`
}

export function drawPicture(at: HTMLElement): void {
  at.innerHTML = draw(waiting[Number(at.dataset.picture)])
  for (const pet of at.querySelectorAll<SVGSVGElement>('svg:has([id$="-rig"])')) fitPortrait(pet)
}

/**
 * `picture` is markup and goes in as it is, the title is escaped.
 */
const header = (picture: string, title: string, level: 2 | 4) =>
  `<summary>${picture}<h${level}>${esc(title)}</h${level}><i class="arr" aria-hidden="true">›</i></summary>`

/** What only the search reads. */
const unseen = (words?: Record<Language, string>) => `<span hidden>${esc(words?.[LANG] ?? '')}</span>`

/** A text line by line, each with its picture. */
const lines = (text: string, signs: readonly Picture[] = []) =>
  text
    .split('\n')
    .map(
      (line, i) =>
        `<span class="line">${signs[i] ? place(signs[i], 'sign') : ''}<span>${esc(line)}</span></span>`,
    )
    .join('\n')

/** Who stands in the picture of a game: the player's pet, and a friend where two play. */
const players = (id: GameId): Picture[] =>
  GAMES[id].cat === 'solo' ? [ownPet] : [ownPet, pet('luni', 'excited')]

function gameEntry(id: GameId): string {
  const help = gameHelp[id]
  const texts = help
    ? readable(help).map(
        (text, i) => `<p data-guide-field="${i}"><b>${tx(FIELDS[i])}</b>\n${lines(text)}</p>`,
      )
    : [`<p>${tx(MISSING)}</p>`]
  // Games without a painted scene start straight with their text.
  const painted = PetArt.record(`game-${id}-scene`)
    ? place(scene(`game-${id}-scene`, ...players(id)), 'scene')
    : ''
  return `<details id="guide004-game-${id}" data-guide-game="${id}">${header(gameIcon(id), t(GAMES[id].n), 4)}
    <div class="body">${painted}${texts.join('\n')}${unseen(OTHER_NAMES[id])}</div></details>`
}

function gamesBlock(): string {
  const groups = gameGroups().map(
    ({ name, title, games }) =>
      `<section data-guide-category="${name}"><h3>${title} · ${games.length}</h3>${games.map(gameEntry).join('\n')}</section>`,
  )
  return `<div data-guide-game-count="${GAME_IDS.length}">${groups.join('\n')}</div>`
}

/**
 * `signs` pair with the lines of the detail by position. The block of games carries
 * `data-guide-game-count`, by which the search keeps it apart from the chapter's own words.
 */
function section(chapter: GuideChapter): string {
  const [title, intro, detail] = readable(chapter)
  return `<details id="guide004-${chapter.id}" data-guide-chapter="${chapter.id}">${header(ic(chapter.icon), title, 2)}
    <div class="body">${place(chapter.scene, 'scene')}<p class="intro">${esc(intro)}</p>
    <p>${lines(detail, chapter.signs)}</p>${chapter.id === 'games' ? gamesBlock() : ''}
    ${unseen(chapter.words)}</div></details>`
}

/** All chapters, closed. */
export function guideList(): string {
  // Must come before the chapters are built, since `place` numbers from the length of this array.
  waiting = []
  return chapters().map(section).join('\n')
}
