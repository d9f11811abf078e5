/*
 * Adds to a game's start card whatever can be chosen before play, and swaps in short rules for a
 * match against the computer. decorateIntro finds the card and asks controlFor for the markup
 * together with a keep function, which runs when the field changes. Steering preferences go
 * through set into S.controls043 and are saved; a course is only noted on the run itself.
 */
import { $, h } from '../core/dom'
import { own } from '../core/numbers'
import { type Pair, tx } from '../core/texts'
import { S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { cur, type GameRun, nextMatchMode } from './run'
import { type ControlPreferences, isControls, repairControls } from './saved'

/**
 * This adds to the type alone. A run really has the field only once controlFor has set it, which
 * happens for games with courses against the computer.
 */
declare module './run' {
  interface GameRun {
    /** The course chosen on the start card. */
    variant043?: number
  }
}

/** What the start card says when one plays against the computer. */
const AI_INTRO043: Readonly<Record<string, Pair>> = {
  duel: {
    de: 'Allein gegen KI: Warte auf die Farbe und tippe deine passende Farbtaste. Die schnellere richtige Pfote holt den Punkt; nach zehn Runden gewinnt die höhere Punktzahl.',
    en: 'Play against AI: wait for the colour, then tap your matching button. The fastest correct paw scores; the higher score after ten rounds wins.',
  },
  c4: {
    de: 'Allein gegen KI: Tippe in deinem Zug eine Spalte an. Verbinde zuerst vier eigene Plüschis waagerecht, senkrecht oder diagonal.',
    en: 'Play against AI: tap a column on your turn. Be first to connect four of your plushies horizontally, vertically or diagonally.',
  },
  race: {
    de: 'Allein gegen KI: Warte den Countdown ab und tippe in deine obere Bahn, um Hindernisse zu überspringen. Wer weiter kommt, gewinnt; das Ziel liegt bei 500 Metern.',
    en: 'Race against AI: wait for the countdown, then tap your upper lane to jump over obstacles. Travel farther to win; the finish is at 500 metres.',
  },
  cards: {
    de: 'Allein gegen KI: Lege eine Karte mit passender Farbe, Zahl oder gleichem Aktionssymbol ab. Ziehe bei Bedarf über den verdeckten Stapel. Wer zuerst keine Karten mehr hat, gewinnt.',
    en: 'Play against AI: discard a card with the matching colour, number or action symbol. Use the face-down pile to draw when needed. The first to empty their hand wins.',
  },
  fangduell: {
    de: 'Allein gegen KI: Ziehe deinen Korb in der linken Spalte zu Früchten und Goldsternen. Weiche Bomben aus. Wer nach 45 Sekunden mehr Punkte hat, gewinnt.',
    en: 'Play against AI: drag your basket in the left lane toward fruit and gold stars. Avoid bombs. The higher score after 45 seconds wins.',
  },
  pairs2: {
    de: 'Allein gegen KI: Decke durch Antippen je zwei Karten auf und finde alle sechs Paare. Ihr löst nacheinander dasselbe Raster. Weniger Züge gewinnen; bei Gleichstand zählt die kürzere Zeit.',
    en: 'Play against AI: tap two cards at a time to find all six pairs. Solve the same grid one after another. Fewer moves win; equal moves are decided by shorter time.',
  },
  wurfbude: {
    de: 'Allein gegen KI: Ziehe den Finger in Wurfrichtung und lasse los. Ihr werft nacheinander je dreimal bei gleichem Ziel und Wind; die kleinere Abstandssumme gewinnt.',
    en: 'Play against AI: drag in the throwing direction, then release. Take three throws each in sequence with the same target and wind; the lower total distance from the target wins.',
  },
  turmbau: {
    de: 'Allein gegen KI: Tippe, wenn dein schwingender Block über dem linken Turm liegt. Nur die überlappende Breite bleibt stehen. Baue in 60 Sekunden den höheren Turm.',
    en: 'Build against AI: tap when your moving block is above the left tower. Only the overlapping width remains. Build the taller tower in 60 seconds.',
  },
}

/** The gardens and tracks of a game, by their variant. */
export const COURSES: Readonly<Record<string, readonly Pair[]>> = {
  pfotenflitz: [
    { de: 'Waldpostweg', en: 'Forest Post Trail' },
    { de: 'Muschelbucht', en: 'Seashell Bay' },
    { de: 'Sternensteg', en: 'Starlight Walk' },
  ],
  bombengarten: [
    { de: 'Waldkissen', en: 'Forest Cushions' },
    { de: 'Strandpolster', en: 'Beach Pillows' },
    { de: 'Sternengarten', en: 'Star Garden' },
  ],
}

const SHOW_ARROWS = { de: 'Pfeile anzeigen', en: 'Show arrows' }
const STEERING = { de: 'Steuerung', en: 'Controls' }
const TOUCH = { de: 'Touch + Tastatur', en: 'Touch + keyboard' }
const TILT = { de: 'Neigen + Sprungknopf', en: 'Tilt + jump button' }
const COURSE = { de: 'Variante', en: 'Course' }

/**
 * Repairs on every read, because the stored value may be absent: set deletes it when it takes back
 * a first change.
 */
const read = (state = S): ControlPreferences => repairControls(state.controls043)

/** Remembers a preference; false, and everything as before, when it can't be stored. */
function set(key: string, value: unknown): boolean {
  // Built as a new object, so that a refused key or value leaves the stored preferences untouched.
  const next = { ...read(), [key]: value }
  if ((key !== 'snakePad' && key !== 'climbInput') || !isControls(next)) return false
  // The raw stored value, not the repaired one from read, so that undoing restores exactly what
  // was there, even if that was nothing.
  const before = S.controls043
  S.controls043 = next
  markDirty()
  // Only an explicit false counts as a failure; a save that returns nothing is taken as done.
  if (save() !== false) return true
  if (before) S.controls043 = before
  else delete S.controls043
  return false
}

/**
 * Each value goes into its attribute as it is, so it must not contain quotes; the callers pass
 * fixed words or an index such as '0'. If chosen matches no value, no option is marked and the
 * browser shows the first.
 */
function choice(name: Pair, options: [value: string, label: Pair][], chosen: string): string {
  const rows = options.map(
    ([value, label]) =>
      `<option value="${value}"${value === chosen ? ' selected' : ''}>${tx(label)}</option>`,
  )
  return `<label>${tx(name)}: <select aria-label="${tx(name)}">${rows.join('')}</select></label>`
}

/** What can be chosen before this game, and what a choice does; false when it can't be kept. */
function controlFor(
  run: GameRun,
  againstComputer: boolean,
): { markup: string; keep(field: HTMLInputElement & HTMLSelectElement): void } | undefined {
  if (run.id === 'pfotenschlange') {
    const ticked = read().snakePad ? ' checked' : ''
    return {
      markup: `<label><input type="checkbox"${ticked}> ${tx(SHOW_ARROWS)}</label>`,
      keep(field) {
        // When the choice can't be kept, the box jumps back to the stored preference, so the card
        // doesn't show something that doesn't apply.
        if (!set('snakePad', field.checked)) field.checked = read().snakePad
      },
    }
  }
  if (run.id === 'pfotenaufstieg') {
    const ways: [string, Pair][] = [
      ['touch', TOUCH],
      ['tilt', TILT],
    ]
    return {
      markup: choice(STEERING, ways, read().climbInput),
      keep(field) {
        if (!set('climbInput', field.value)) field.value = read().climbInput
      },
    }
  }
  const courses = own(COURSES, run.id)
  if (!courses || !againstComputer) return
  // Set as soon as the control is built, so that starting without touching the list gives the
  // first course, the same one that is preselected below.
  run.variant043 = 0
  return {
    markup: choice(
      COURSE,
      courses.map((name, i) => [String(i), name]),
      '0',
    ),
    // The field delivers text, the run needs the index into COURSES: '2' becomes 2, which for
    // pfotenflitz is the Starlight Walk.
    keep(field) {
      run.variant043 = Number(field.value)
    },
  }
}

/** Adds to the start card what can be chosen, and against the computer the rules in short. */
function decorateIntro(run: GameRun | null): void {
  // The mode set for the next match goes first; the run's own counts only when that is empty.
  const mode = nextMatchMode || run?.matchMode
  const card = $('#g-card')
  // The block added below carries this attribute, so a second call on the same card finds it and
  // doesn't add another.
  if (!run || !card || card.querySelector('[data-controls043]')) return
  const rules = mode === 'ai' && own(AI_INTRO043, run.id)
  const words = card.querySelector('.desc')
  if (rules && words) words.textContent = tx(rules)
  const control = controlFor(run, nextMatchMode === 'ai')
  if (!control) return
  const block = h('div', { 'data-controls043': run.id }, control.markup)
  // Never null, as each markup from controlFor holds exactly one input or select.
  const field = block.querySelector<HTMLInputElement & HTMLSelectElement>('input, select')!
  field.onchange = () => {
    // A card may still report a change after another run has begun; that must not alter anything.
    if (cur === run) control.keep(field)
  }
  // Placed just above the start button; on a card without one the block is not inserted.
  card.querySelector('#g-start')?.before(block)
}

/**
 * normalize and valid are the very functions that read and set use, so a check made through this
 * object agrees with what gets stored.
 */
export const gameControls = {
  normalize: repairControls,
  valid: isControls,
  read,
  set,
  decorateIntro,
}
