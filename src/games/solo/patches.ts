/*
 * Draws the quilt puzzle and turns taps into moves. At the start build writes the whole page once,
 * bind gives its buttons their actions, and from then on each action changes run.data, calls draw
 * to bring the existing elements in line with it, and adds a movement on top. Placing and taking
 * back are left to patches-rules; selecting, turning and mirroring happen here. Since the elements
 * stay, a cloth can be measured before a change and fly from there after it.
 */
import { painting } from '../../art/painted/pictures'
import { petSVG } from '../../art/pet/pet'
import { SPECIES } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $, $$, h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { type Pair, tx } from '../../core/texts'
import { closePortrait } from '../../shell/portrait-frame'
import { modeSpec } from '../lifecycle'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import {
  ANIMALS,
  chosen,
  fits,
  type Patches,
  type Piece,
  piecesFor,
  place,
  playable,
  undo,
} from './patches-rules'
import './patches.css'

type Run = GameRun<Patches>

const SPRING = 'cubic-bezier(.3, 1.5, .5, 1)'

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

const nameOf = (piece: Piece) => tx(SPECIES[piece.species].name)
/**
 * Without a piece the name is left empty, so words that contain {name} need one.
 */
const say = (key: keyof typeof TEXTS, piece?: Piece) =>
  tx(TEXTS[key]).replace('{name}', piece ? nameOf(piece) : '')

/** What lies in the quilt, row by row: the places of the pieces, and plain patches where it would have a hole. */
const QUILTS = [
  [0, 'heart', 1, 'star', 2, 'paw'],
  [0, 1, 2, 3, 'heart', 4],
  [0, 1, 2, 3, 4, 'heart', 5, 6],
]
/**
 * The order counts: plain patches are numbered on after the seven animals, so heart is 7, star 8
 * and paw 9.
 */
const PLAIN = ['heart', 'star', 'paw']

/**
 * CSS applies the right-hand part first, so the cloth is mirrored and then turned. That way a
 * quarter turn goes clockwise on the screen for a mirrored piece too.
 */
const lying = (rot: number, flip: boolean) => `rotate(${rot * 90}deg) scaleX(${flip ? -1 : 1})`

/** A square of cloth; each animal has its own. */
const cloth = (i: number, inside = '', lies = '') =>
  `<span class="patch" style="--i:${i};transform:${lies}">${inside}</span>`

/** The animal on its cloth, and the golden patch by which a turn is seen on a round one too. */
function sewn({ id, species, rot, flip, targetRot, targetFlip }: Piece, asTarget = false): string {
  // Each animal is on the page twice, as a piece and as a target, so the two need different ids:
  // cuddle-p3 and cuddle-t3.
  const uid = `cuddle-${asTarget ? 't' : 'p'}${id}`
  const animal = petSVG({ species, stage: 'baby', emotion: 'happy', uid })
  return cloth(id, `${animal}<i></i>`, asTarget ? lying(targetRot, targetFlip) : lying(rot, flip))
}

/**
 * Feedback on the last action goes before the hint for the selected piece, so it has to be cleared
 * before a hint can show. After an undo the kind is empty, and the piece, which still fits, makes
 * it good.
 */
function feedbackOf(data: Patches): [text: string, kind: string] {
  const piece = chosen(data)
  const good = fits(piece) ? 'good' : ''
  if (data.feedback) return [say(data.feedback, piece), data.feedbackKind || good]
  return [piece ? say(good ? 'ready' : 'selected', piece) : say('choose'), good]
}

type Part = 'piece' | 'slot' | 'tool'
/**
 * Looks up one button by its data attribute. The result may be null in spite of the type: the
 * mirror tool exists on the hardest level alone.
 */
const part = (kind: Part, of: number | string) => $<HTMLButtonElement>(`#gamedom [data-${kind}="${of}"]`)!
const clothOf = (kind: Part, id: number) => part(kind, id).querySelector<HTMLElement>('.patch')!

/** Shows how things stand. All parts stay, so that they can move, and so that nothing slips away under a finger. */
function draw({ data }: Run): void {
  const { level, pieces, history, ending006 } = data
  const picked = chosen(data)
  const isReady = fits(picked)
  for (const piece of pieces) {
    const { id, placed, rot, flip } = piece
    const [button, slot] = [part('piece', id), part('slot', id)]
    const ready = isReady && piece === picked
    button.disabled = Boolean(ending006)
    button.ariaPressed = String(piece === picked)
    button.classList.toggle('gone', placed)
    clothOf('piece', id).style.transform = lying(rot, flip)
    // With no piece selected every place is off. The action for a place relies on this when it
    // takes a chosen piece for granted.
    slot.disabled = !picked || placed || Boolean(ending006)
    slot.classList.toggle('filled', placed)
    slot.classList.toggle('ready', ready)
    slot.classList.toggle('pulse', id === data.justPlaced)
    slot.querySelector('b')!.textContent = placed ? '✓ +4' : ready ? say('here') : nameOf(piece)
  }
  // On level 0 there is nothing to turn, and the 0 itself switches the tool off.
  const tools = { rotate: picked && level, flip: picked, undo: history.length }
  for (const [tool, on] of Object.entries(tools)) {
    const button = part('tool', tool)
    if (button) button.disabled = !on || Boolean(ending006)
  }
  const [text, kind] = feedbackOf(data)
  const words = $('#gamedom .patch-words')!
  // This is a live region, so writing the same words again could have them read out twice.
  if (words.textContent !== text) words.textContent = text
  words.className = `patch-words ${kind}`
  $('.patches')!.dataset.step = ending006 ? '' : isReady ? 'insert' : picked ? 'adjust' : 'pick'
}

/** The cloth comes from where it lay before. */
function fly(cloth: HTMLElement, from: DOMRect): void {
  if (wantsLessMotion()) return
  const { x, y, width } = cloth.getBoundingClientRect()
  // The way from centre to centre, as the scaling happens around the centre. From x 100 and width
  // 60 to x 200 and width 90 it is -100 - 15 = -115px. The width also serves as the height,
  // because the cloth is square.
  const start = `${from.x - x + (from.width - width) / 2}px ${from.y - y + (from.height - width) / 2}px`
  const high = { translate: `${(from.x - x) / 2}px ${(from.y - y) / 2 - 30}px`, scale: '1.25' }
  // Translate and scale are properties of their own, so the turn in the cloth's transform stays
  // untouched during the flight.
  cloth.animate(
    [{ translate: start, scale: `${from.width / width}` }, high, { translate: '0', scale: '1' }],
    { duration: 340, easing: 'ease-in-out' },
  )
}

/** The needle runs once around the patch; the style sheet lets the stitches follow it. */
function sew(slot: HTMLElement): void {
  if (wantsLessMotion()) return
  const needle = h('i', { cls: 'patch-needle' })
  slot.append(needle)
  // The delay is as long as the flight in fly, so the needle sets out when the cloth has landed.
  const around = needle.animate(
    { offsetDistance: ['0%', '100%'], opacity: [1, 1] },
    { duration: 700, delay: 340 },
  )
  around.onfinish = () => needle.remove()
}

const NO = [0, -9, 8, -6, 4, 0].map(angle => ({ rotate: `${angle}deg` }))
const HOP = ['0', '0 -14px', '0 2px', '0'].map(translate => ({ translate }))

/** Its number always stands there, its words only when it is their turn. */
function heading(step: 'pick' | 'adjust' | 'insert'): string {
  // Splits at the first space: '1. Select a piece' keeps '1.' outside and puts the rest into the
  // span.
  return `<h3 data-of="${step}">${say(step).replace(/ (.+)/, ' <span>$1</span>')}</h3>`
}

function build(run: Run, root: HTMLElement): void {
  const { data } = run
  const { level, pieces } = data
  const tool = (name: 'rotate' | 'flip' | 'undo', sign: string) =>
    `<button type="button" class="btn" data-tool="${name}"><span>${sign}</span> ${say(name)}</button>`
  const piece = (one: Piece) =>
    `<button type="button" class="patch-piece" data-piece="${one.id}" aria-label="${say('piece', one)}">${sewn(one)}<b>${nameOf(one)}</b></button>`
  const slot = (one: Piece) =>
    `<button type="button" class="patch-slot" data-slot="${one.id}" aria-label="${say('slot', one)}">${sewn(one, true)}<b></b></button>`
  const place = (what: number | string) =>
    typeof what === 'number' ? slot(pieces[what]) : cloth(ANIMALS.length + PLAIN.indexOf(what))
  root.innerHTML = `<div class="patches" style="--n:${level === 2 ? 4 : 3};--rows:${level ? 4 : 3};--cloth:${painting('game-patch-film')}">
    ${heading('pick')}
    <div class="patch-row">${pieces.map(piece).join('')}</div>
    ${heading('adjust')}<small data-of="${level ? 'adjust' : 'pick'}">${say(level ? 'patch' : 'easy')}</small>
    <div class="patch-tools">${tool('rotate', '↻')}${level === 2 ? tool('flip', '⇋') : ''}${tool('undo', '↶')}</div>
    <p class="patch-words" role="status" aria-live="polite"></p>
    ${heading('insert')}
    <div class="quilt">${QUILTS[level].map(place).join('')}</div></div>`
  for (const svg of root.querySelectorAll<SVGSVGElement>('.patch > svg')) closePortrait(svg)
  // Both need the elements just written: bind looks for the buttons, and draw fills in what the
  // markup leaves open, such as the names under the places and which buttons are off.
  bind(run)
  draw(run)
}

function bind(run: Run): void {
  const { data } = run
  const { pieces } = data
  // Laid over the data by selecting, turning and mirroring, so that old feedback makes way for the
  // hint on the piece.
  const calm = { feedback: '', feedbackKind: '' }
  const on = (kind: Part, act: (of: string) => void) => {
    for (const button of $$(`#gamedom [data-${kind}]`)) {
      button.onclick = () => {
        // Asked at each click, not when binding, so a button does nothing while the run is paused,
        // over or about to end.
        if (playable(run)) act(button.dataset[kind]!)
      }
    }
  }
  const hop = ({ id }: Piece, delay = 0) => clothOf('piece', id).animate(HOP, { duration: 260, delay })
  // Who touches a place or a tool first is shown where to begin
  $('.patches')!.onpointerdown = ({ target }) => {
    if (chosen(data) || !playable(run) || !(target as Element).closest('button:disabled')) return
    for (const piece of pieces) hop(piece, 70 * piece.id)
  }
  on('piece', id => {
    sfx('pop')
    Object.assign(data, { ...calm, selected: Number(id), justPlaced: null })
    draw(run)
    hop(pieces[Number(id)])
  })
  on('slot', of => {
    const slot = Number(of)
    const piece = chosen(data)!
    // Measured before place and draw, which mark the piece as gone from its row; afterwards its
    // old position could no longer be relied on.
    const from = clothOf('piece', piece.id).getBoundingClientRect()
    const isRight = place(run, slot)
    draw(run)
    if (isRight) {
      fly(clothOf('slot', slot), from)
      sew(part('slot', slot))
      return
    }
    // Where only the turn is wrong, both golden patches beckon
    const both = [clothOf('slot', slot), clothOf('piece', piece.id)]
    for (const cloth of both) {
      cloth.animate(NO, 420)
      // The piece was refused in its own place, so it can only be the turn or the mirroring.
      if (piece.target === slot) cloth.querySelector('i')!.animate({ scale: [1, 1.7, 1, 1.7, 1] }, 1100)
    }
  })
  on('tool', tool => {
    // The slot is looked up before undo takes the entry off the history. There is one, because
    // draw switches the tool off while the history is empty. For the other tools this is false,
    // and the code goes on below.
    const from = tool === 'undo' && clothOf('slot', data.history[data.history.length - 1].id)
    if (from) {
      const place = from.getBoundingClientRect()
      undo(run)
      draw(run)
      // By now undo has selected the piece it took back, so this is the cloth that has to fly
      // home.
      return fly(clothOf('piece', data.selected!), place)
    }
    const piece = chosen(data)!
    let before = lying(piece.rot, piece.flip)
    if (tool === 'flip') piece.flip = !piece.flip
    else {
      piece.rot = (piece.rot + 1) % 4
      // Counts back from the new turn instead of using the old one. From 3 to 0 the cloth goes
      // from -90 to 0 degrees, one step on; from 270 to 0 it would spin three quarters backwards.
      before = lying(piece.rot - 1, piece.flip)
    }
    Object.assign(data, calm)
    sfx('whoosh')
    draw(run)
    const now = lying(piece.rot, piece.flip)
    const turned = clothOf('piece', piece.id).animate(
      { transform: [before, now] },
      { duration: 300, easing: SPRING },
    )
    // The hop tells that the piece fits now, and waits until the turn is done.
    if (fits(piece)) turned.onfinish = () => hop(piece)
  })
}

/** Sewn together they all sit up, one after another, and are glad. */
function epilogue({ data }: Run, _dt: number, passed: number): void {
  // Runs on the first call alone; later ones would draw the animals anew and start their hops
  // over.
  if (passed) return
  for (const { id, species } of data.pieces) {
    const sewn = clothOf('slot', id)
    const glad = petSVG({ species, stage: 'baby', emotion: 'excited', uid: `glad${id}` })
    sewn.querySelector('svg')!.outerHTML = glad
    // Looked up again, because setting outerHTML put a new element in place of the old one.
    closePortrait(sewn.querySelector('svg')!)
    // Sets the cloth upright and unmirrored, whatever its target was, so that all the animals sit
    // straight at the end.
    sewn.style.transform = lying(0, false)
    part('slot', id).animate(HOP, { duration: 320, delay: 300 + 90 * id, iterations: 3 })
  }
}

const engine: GameEngine<Patches> = {
  init(run, root) {
    // The level is also the index into the quilts and the numbers of pieces, so it has to be 0, 1
    // or 2.
    const level = modeSpec()
    run.data = {
      level,
      pieces: piecesFor(level),
      selected: null,
      history: [],
      errors: 0,
      feedback: '',
      feedbackKind: '',
      justPlaced: null,
    }
    setScore(0)
    // Comes last, as it reads the pieces and the level from run.data.
    build(run, root)
  },
  epilogue,
  facts: ({ errors }) => ({ errors }),
  terminal: ({ pieces, ending006 }) => ({
    count: pieces.length,
    placed: pieces.filter(piece => piece.placed).length,
    ending: Boolean(ending006),
  }),
}

export function install(): void {
  GAMEIMPL.kuschelordnung = engine
}
