import { petSVG } from '../../art/pet/pet'
import { SPECIES } from '../../art/species'
import { sfx } from '../../audio/graph'
import { $, $$ } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { closePortrait } from '../../shell/portrait-frame'
import { modeSpec } from '../lifecycle'
import { endRun, setScore } from '../result'
import { cur, GAMEIMPL, type GameEngine, type GameRun, gameWait006 } from '../run'
import './patches.css'

/** A picture that is to be turned, and on the hardest level mirrored, until it matches its place. */
export interface Piece {
  id: number
  species: string
  target: number
  /** Quarter turns, clockwise. */
  targetRot: number
  rot: number
  targetFlip: boolean
  flip: boolean
  placed: boolean
}

export interface Patches {
  level: number
  pieces: Piece[]
  selected: number | null
  history: { id: number; score: number }[]
  errors: number
  feedback: keyof typeof TEXTS | ''
  feedbackKind: 'good' | 'bad' | ''
  justPlaced: number | null
  ending006?: boolean
}

type Run = GameRun<Patches>

const ANIMALS = ['mopsi', 'flauschi', 'glibbi', 'wuschel', 'funki', 'luni', 'prisma']
const PIECES = [3, 5, 7]
const LAST_LOOK = 150

const TEXTS = {
  pick: { de: '1. Stück auswählen', en: '1. Select a piece' },
  adjust: { de: '2. Bei Bedarf drehen oder spiegeln', en: '2. Rotate or flip if needed' },
  insert: { de: '3. Auf den passenden Zielplatz tippen', en: '3. Tap the matching target slot' },
  easy: {
    de: 'Die Stücke passen schon: auswählen und einsetzen.',
    en: 'The pieces already match: select and place.',
  },
  patch: { de: 'Vergleiche auch den goldenen Flicken.', en: 'Compare the golden patch, too.' },
  rotate: { de: 'Drehen', en: 'Rotate' },
  flip: { de: 'Spiegeln', en: 'Flip' },
  undo: { de: 'Rückgängig', en: 'Undo' },
  choose: { de: 'Wähle oben ein Tierstück aus.', en: 'Select a pet piece above.' },
  selected: {
    de: '{name} ausgewählt. Vergleiche Tier und Flicken mit der Vorlage.',
    en: '{name} selected. Compare the pet and patch with the target.',
  },
  ready: {
    de: 'Passt! Tippe unten auf „Hier einsetzen“.',
    en: 'It fits! Tap “Place here” below.',
  },
  here: { de: 'Hier einsetzen', en: 'Place here' },
  piece: { de: '{name} auswählen', en: 'Select {name}' },
  slot: { de: 'Zielplatz für {name}', en: 'Target slot for {name}' },
  wrongSlot: {
    de: 'Das ist ein anderer Tierplatz. Suche die passende Vorlage.',
    en: 'That slot belongs to a different pet. Find the matching target.',
  },
  wrongTurn: {
    de: 'Drehung oder Spiegelung passt noch nicht. Vergleiche den goldenen Flicken.',
    en: 'The rotation or mirror image does not match yet. Compare the golden patch.',
  },
  placed: {
    de: 'Richtig eingesetzt! +4 Punkte. Wähle das nächste Stück.',
    en: 'Correctly placed! +4 points. Select the next piece.',
  },
  undone: {
    de: 'Zurückgeholt: Die 4 Punkte sind wieder abgezogen.',
    en: 'Retrieved: the 4 points have been taken back.',
  },
  complete: {
    de: 'Alle Tierstücke sitzen richtig! Geschafft.',
    en: 'Every pet piece fits! Well done.',
  },
} satisfies Record<string, Pair>

/** How a piece is seen to turn into its new place. */
const TURNING: Record<string, Keyframe[]> = {
  rotate: [{ rotate: '-90deg' }, { rotate: '0deg' }],
  flip: [{ scale: '0.2 1' }, { scale: '1' }],
}

const nameOf = (piece: Piece) => tx(SPECIES[piece.species].name)
const say = (key: keyof typeof TEXTS, piece?: Piece) =>
  tx(TEXTS[key]).replace('{name}', piece ? nameOf(piece) : '')

export const piecesFor = (level: number): Piece[] =>
  ANIMALS.slice(0, PIECES[level]).map((species, i) => {
    const targetRot = (3 * i + 1) % 4
    const targetFlip = level === 2 && i % 2 === 0
    const rot = level ? (targetRot + 1 + (i % 3)) % 4 : targetRot
    return { id: i, species, target: i, targetRot, rot, targetFlip, flip: false, placed: false }
  })

export const fits = (piece?: Piece): boolean =>
  piece !== undefined && piece.rot === piece.targetRot && piece.flip === piece.targetFlip

const playable = (run: Run) => run === cur && run.state === 'play' && !run.data.ending006
const chosen = ({ pieces, selected }: Patches) => pieces.find(({ id, placed }) => id === selected && !placed)

/** Tries to lay the selected piece into a place; a wrong attempt only costs the perfect round. */
export function place(run: Run, slot: number): boolean {
  const { data } = run
  const piece = chosen(data)
  if (!playable(run) || !piece || data.pieces.some(({ placed, target }) => placed && target === slot))
    return false
  if (piece.target !== slot || !fits(piece)) {
    data.errors++
    const feedback = piece.target === slot ? 'wrongTurn' : 'wrongSlot'
    Object.assign(data, { feedback, feedbackKind: 'bad', justPlaced: null })
    sfx('bad')
    return false
  }
  data.history.push({ id: piece.id, score: run.score })
  piece.placed = true
  const all = data.pieces.every(({ placed }) => placed)
  const feedback = all ? 'complete' : 'placed'
  Object.assign(data, { selected: null, feedback, feedbackKind: 'good', justPlaced: piece.id })
  setScore(run.score + 4)
  sfx('pop')
  if (all) {
    data.ending006 = true
    gameWait006(run, () => endRun(true), LAST_LOOK)
  }
  return true
}

export function undo(run: Run): void {
  const { data } = run
  const last = data.history.pop()
  if (!last) return
  data.pieces[last.id].placed = false
  Object.assign(data, { selected: last.id, feedback: 'undone', feedbackKind: '', justPlaced: null })
  setScore(last.score)
}

/** The frame of a picture as it lies, and the patch by which a turn is seen on a round animal too. */
function art({ id, species, rot, flip, targetRot, targetFlip }: Piece, asTarget = false): string {
  const [turn, mirrored] = asTarget ? [targetRot, targetFlip] : [rot, flip]
  return `<span class="patch-art" data-art="${asTarget ? 't' : 'p'}${id}" data-species="${species}" style="transform:rotate(${turn * 90}deg) scaleX(${mirrored ? -1 : 1})"><i></i></span>`
}

/** Puts the animals into their frames; those drawn before are used again. */
function hang(root: HTMLElement, before: Map<string | undefined, Element>): void {
  for (const frame of root.querySelectorAll<HTMLElement>('.patch-art')) {
    const { art, species } = frame.dataset
    const drawn = before.get(art)
    if (drawn) {
      frame.prepend(drawn)
      continue
    }
    const uid = `cuddle-${art}`
    frame.insertAdjacentHTML('afterbegin', petSVG({ species, stage: 'baby', emotion: 'happy', uid }))
    closePortrait(frame.querySelector('svg')!)
  }
}

function feedbackOf(data: Patches): [text: string, kind: string] {
  const piece = chosen(data)
  const good = fits(piece) ? 'good' : ''
  if (data.feedback) return [say(data.feedback, piece), data.feedbackKind || good]
  return [piece ? say(good ? 'ready' : 'selected', piece) : say('choose'), good]
}

/** A piece to pick. One that sits in its place leaves a gap, so that nothing moves away under the finger. */
function pieceButton(piece: Piece, { selected, ending006 }: Patches): string {
  const on = piece.id === selected
  const look = piece.placed ? ' gone' : on ? ' on' : ''
  return `<button type="button" class="patch-piece${look}" data-piece="${piece.id}" aria-pressed="${on}" aria-label="${say('piece', piece)}"${ending006 ? ' disabled' : ''}>${art(piece)}<b>${nameOf(piece)}</b></button>`
}

function slotButton(piece: Piece, data: Patches): string {
  const picked = chosen(data)
  const ready = picked?.id === piece.id && fits(picked)
  const label = piece.placed ? '✓ +4' : ready ? say('here') : nameOf(piece)
  const look = [piece.placed && 'filled', ready && 'ready', data.justPlaced === piece.id && 'pulse']
  const off = !picked || piece.placed || data.ending006
  return `<button type="button" class="patch-slot ${look.filter(Boolean).join(' ')}" data-slot="${piece.id}" aria-label="${say('slot', piece)}"${off ? ' disabled' : ''}>${art(piece, true)}<b>${label}</b></button>`
}

function draw(run: Run, root: HTMLElement): void {
  const { data } = run
  const { level, pieces, history, ending006 } = data
  const piece = chosen(data)
  const scroll = root.firstElementChild?.scrollTop ?? 0
  const focused = document.activeElement instanceof HTMLElement ? document.activeElement.dataset : {}
  const [text, kind] = feedbackOf(data)
  const tool = (name: 'rotate' | 'flip' | 'undo', sign: string, on: boolean) =>
    `<button type="button" class="btn ${name === 'undo' ? 'ghost' : 'lilac'}" data-tool="${name}"${on && !ending006 ? '' : ' disabled'}>${sign} ${say(name)}</button>`
  const drawn = [...root.querySelectorAll('.patch-art > svg')]
  const before = new Map(drawn.map(svg => [svg.parentElement!.dataset.art, svg]))
  root.innerHTML = `<div class="patches">
    <section><h3>${say('pick')}</h3><div class="patch-row">${pieces.map(one => pieceButton(one, data)).join('')}</div></section>
    <section><h3>${say('adjust')}</h3><small>${say(level ? 'patch' : 'easy')}</small>
      <div class="patch-tools">${tool('rotate', '↻', Boolean(piece && level))}${level === 2 ? tool('flip', '⇋', Boolean(piece)) : ''}${tool('undo', '↶', history.length > 0)}</div>
      <p class="patch-words ${kind}" role="status" aria-live="polite">${text}</p></section>
    <section><h3>${say('insert')}</h3><div class="patch-row">${pieces.map(one => slotButton(one, data)).join('')}</div></section></div>`
  hang(root, before)
  root.firstElementChild!.scrollTop = scroll
  bind(run, root)
  const [key, value] = Object.entries(focused)[0] ?? []
  if (key) $(`#gamedom [data-${key}="${value}"]:not(:disabled)`)?.focus({ preventScroll: true })
}

function bind(run: Run, root: HTMLElement): void {
  const { data } = run
  const change = (act: () => void) => {
    if (!playable(run)) return
    act()
    draw(run, root)
  }
  const calm = { feedback: '', feedbackKind: '' }
  for (const button of $$('#gamedom [data-piece]')) {
    button.onclick = () =>
      change(() => {
        sfx('pop')
        Object.assign(data, { ...calm, selected: Number(button.dataset.piece), justPlaced: null })
      })
  }
  for (const button of $$('#gamedom [data-slot]')) {
    button.onclick = () => change(() => void place(run, Number(button.dataset.slot)))
  }
  const tools: Record<string, () => void> = {
    rotate: () => turn({ rot: (chosen(data)!.rot + 1) % 4 }),
    flip: () => turn({ flip: !chosen(data)!.flip }),
    undo: () => undo(run),
  }
  const turn = (to: Partial<Piece>) => {
    sfx('whoosh')
    Object.assign(chosen(data)!, to)
    Object.assign(data, calm)
  }
  for (const button of $$('#gamedom [data-tool]')) {
    const tool = button.dataset.tool!
    button.onclick = () => {
      change(tools[tool])
      $('#gamedom .on .patch-art')?.animate(TURNING[tool] ?? [], 220)
    }
  }
}

const engine: GameEngine<Patches> = {
  init(run, root) {
    const level = modeSpec()
    run.data = {
      ...{ level, pieces: piecesFor(level), selected: null, history: [], errors: 0 },
      ...{ feedback: '', feedbackKind: '', justPlaced: null },
    }
    setScore(0)
    draw(run, root)
  },
}

export function install(): void {
  GAMEIMPL.kuschelordnung = engine
}
