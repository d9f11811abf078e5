import { SPECIES } from '../art/species'
import { symptom } from '../care/rules/illness'
import { $, h } from '../core/dom'
import { own } from '../core/numbers'
import { draw, pick, rnd } from '../core/random'
import { LANG, type Pair, pair, tx } from '../core/texts'
import { now } from '../core/time'
import { playerText } from '../shell/player-text'
import { inLanguage, POOL, TALK2 } from '../sky/idle/lines'
import { box } from './box'
import { hang, hideWords, showWords } from './bubble'
import { isIll } from './health'
import { buddy, saveFailed } from './shared-save'
import { chirp } from './voice'

/** What every pet says outside the game. */
const CHATTER: readonly Pair[] = [
  pair('Ich begleite dich!', 'I am keeping you company!'),
  pair('Was liest du da Spannendes?', 'What are you reading?'),
  pair('Tipp tipp tipp… fleißig!', 'Tap tap tap… busy!'),
  pair('Ich pass auf dich auf.', 'I am watching over you.'),
  pair('Boop mich ruhig mal!', 'Feel free to boop me!'),
  pair('*summt*', '*hums*'),
  pair('Schau, ich kann tanzen!', 'Look, I can dance!'),
  pair('Nicht zu lange scrollen, ja?', 'Do not scroll too long, okay?'),
  pair('Zusammen ist alles schöner.', 'Everything is nicer together.'),
  pair('Halt kurz, Kuschelpause?', 'Quick pause, cuddle break?'),
]

const NEEDY: readonly (readonly [need: 'sat' | 'joy' | 'cle', line: Pair])[] = [
  [
    'sat',
    pair('Ich hab Hunger… drück mich lang für einen Snack!', 'I am hungry… long-press me for a snack!'),
  ],
  [
    'joy',
    pair('Mir ist laaangweilig… spielst du in der App mit mir?', 'I am sooo bored… play with me in the app?'),
  ],
  ['cle', pair('Ich müffel etwas… Badezeit in der App?', 'I am a bit stinky… bath time in the app?')],
]

/** Until when the mouth moves. */
export const talk = { until: 0 }

const layout = () => [buddy()?.id, LANG, buddy()?.stage, box.w, box.h, innerWidth, innerHeight].join('|')

/** An ill pet says what it needs, for as long as it is ill. */
export function illnessBubble(): void {
  const words = $('#bub')!
  const pet = buddy()
  if (!pet || !isIll()) {
    if (words.dataset.health006 === undefined) return
    delete words.dataset.health006
    delete words.dataset.healthLayout006
    hideWords()
    return
  }
  const text = symptom(pet)
  const key = layout()
  const { health006, healthLayout006 } = words.dataset
  if (health006 === pet.id && healthLayout006 === key && words.textContent === text) return
  showWords(text)
  Object.assign(words.dataset, { health006: pet.id, healthLayout006: key })
  requestAnimationFrame(() => {
    if (words.dataset.healthLayout006 === key) hang()
  })
}

/** The next line of a self-talk, which other words cut short. */
let next = 0

/** Says a line for a while; an ill pet keeps to its illness. */
export function say(line: string, ms = 0): void {
  clearTimeout(next)
  const text = playerText(line)
  if (isIll()) {
    illnessBubble()
    talk.until = now() + 1500
    return
  }
  delete $('#bub')!.dataset.health006
  showWords(text, ms || Math.max(2300, 95 * text.length))
  talk.until = now() + Math.min(2800, 600 + 75 * text.length)
}

/** Speaks to itself, line by line. */
function sayLines(lines: readonly string[], i = 0): void {
  if (isIll()) illnessBubble()
  else if (i < lines.length) {
    say(lines[i], 2350)
    if (i === 0) chirp()
    next = window.setTimeout(sayLines, 2600, lines, i + 1)
  }
}

/** Lets a sign rise from the pet. */
export function letRise(sign: string, x?: number, y?: number): void {
  const pet = $('#buddy')!.getBoundingClientRect()
  const rising = h('div', { cls: 'fl' }, sign)
  const left = (x ?? pet.left + 0.8 * pet.width) + rnd(-8, 8)
  Object.assign(rising.style, { left: `${left}px`, top: `${y ?? pet.top + 0.3 * pet.height}px` })
  document.body.append(rising)
  setTimeout(() => rising.remove(), 1000)
}

/** Several signs, one after another. */
export function letManyRise(count: number, gap: number, sign: () => string): void {
  for (let i = 0; i < count; i++) setTimeout(() => letRise(sign()), gap * i)
}

/** What the pet says next; nothing when it talks to itself instead. */
export function pickLine(): string | null {
  const pet = buddy()
  if (pet?.stage === 'senior' && draw() < 0.4) return pick(inLanguage(POOL.senior))
  const species = own(SPECIES, pet?.species)
  if (species && draw() < 0.4) return pick(inLanguage(species.lines))
  const talks = own(TALK2, pet?.species)
  if (talks && draw() < 0.3) {
    sayLines(pick(talks[LANG]))
    return null
  }
  return tx(pick(CHATTER))
}

/** What the pet lacks most, in its own words. */
export function needyLine(): string | null {
  const pet = buddy()
  const found = pet && NEEDY.find(([need]) => pet[need] < 25)
  return found ? tx(found[1]) : null
}

const NOT_SAVED = 'Dein Spielstand konnte nicht gespeichert werden. / Save failed.'

export function install(): void {
  saveFailed.on(() => say(NOT_SAVED, 3000))
}
