import { sfx } from '../../audio/sound'
import { $, $$, esc } from '../../core/dom'
import { addTexts, t, tx } from '../../core/texts'
import { vib } from '../../shell/vibration'
import type { GameActions } from '../actions'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, waitInPlay } from '../run'
import { mayMove, playMove, type Side, sideName } from '../sides'
import { babyFace, glowPad, onPad, PAD_COLOURS, playTone, tonePads } from '../tone-pads'
import { beginShow, moveShow, newChain, pressStar, type StarChain } from './star-chain-rules'
import './star-chain.css'

type Run = GameRun<StarChain>
type Touch = GameActions['starchain']

const WATCH = { de: 'Tonkette ansehen und merken …', en: 'Watch and remember the tone chain …' }

const STAR = 'M0-10 2.9-3.9 9.6-3 4.7 1.6 5.9 8.2 0 5-5.9 8.2-4.7 1.6-9.6-3-2.9-3.9Z'
const star = `<svg viewBox="-12 -12 24 24" aria-hidden="true"><path d="${STAR}"/></svg>`

/** The chain hangs in the sky, this wide and high. */
const [WIDTH, HEIGHT] = [340, 74]

const round = (chain: StarChain) => t('g_round', { r: chain.seq.length })

function init(run: Run, root: HTMLElement): void {
  run.data = newChain()
  setScore(0, `<span id="sc-rd">${round(run.data)}</span>`)
  renderPads(run, root)
}

function renderPads(run: Run, root: HTMLElement): void {
  const seat = (side: Side) => `<b class="seat" data-side="${side}">${esc(sideName(side))}</b>`
  root.innerHTML = `<div class="star-chain"><svg class="chain" viewBox="0 0 ${WIDTH} ${HEIGHT}" aria-hidden="true"></svg>
    <div class="players">${seat(0)}<div id="sc-face"></div>${seat(1)}</div>
    ${tonePads(star)}<span class="pill" id="sc-msg" role="status"></span></div>`
  babyFace($('#sc-face'), 'happy')
  onPad(i => engine.press(run, i))
  shown = heard = ''
  before = { length: 0, inp: 0, phase: 'add' }
  render(run)
}

/** What the page shows, as far as it comes from the data; a picture in which nothing changes writes nothing. */
let shown = ''
/** The chain as it was then: how long it had grown, and how far it was repeated. */
let before = { length: 0, inp: 0, phase: 'add' }
/** The tone of the shown chain that has sounded last. */
let heard = ''

/** Shows the data, which on a second phone come from the first. */
function render(run: Run): void {
  const { seq, inp, phase, turn, lit, play } = run.data
  const isMine = mayMove(run, turn)
  const now = [seq.length, inp, phase, turn, lit, play?.note, isMine].join()
  if (now === shown) return
  shown = now
  const place = $('.star-chain')
  if (!place) return
  hear(run.data)
  Object.assign(place.dataset, { phase, turn, mine: String(isMine) })
  drawChain(run.data)
  for (const pad of $$<HTMLButtonElement>('#gamedom [data-p]')) {
    pad.classList.toggle('lit', phase === 'show' && Number(pad.dataset.p) === lit)
    pad.disabled = !isMine || (phase !== 'add' && phase !== 'input')
  }
  const note = `${play?.round}:${play?.note}`
  if (phase === 'show' && lit >= 0 && note !== heard) {
    playTone(lit)
    heard = note
  }
  $('#sc-rd')?.replaceChildren(round(run.data))
  const n = sideName(turn)
  if (phase === 'over') return
  const words = phase === 'show' ? tx(WATCH) : t(phase === 'add' ? 'sc_add' : 'sc_repeat', { n })
  $('#sc-msg')!.innerHTML = words
}

/** Every tone is a star on the chain; it shines in its colour while it sounds, and once it has been repeated. */
function drawChain({ seq, inp, phase, lit, play }: StarChain): void {
  const chain = $('.star-chain .chain')!
  if (chain.childElementCount !== seq.length + Number(seq.length > 1)) {
    const step = Math.min(46, (WIDTH - 44) / Math.max(1, seq.length - 1))
    const size = Math.max(0.55, Math.min(1.25, step / 24))
    const places = seq.map((_, i) => [
      WIDTH / 2 + (i - (seq.length - 1) / 2) * step,
      HEIGHT / 2 + (i % 2 ? 1 : -1) * Math.min(14, step / 2) + 4 * Math.sin(i * 2.3),
    ])
    const line = seq.length > 1 ? `<polyline points="${places.join(' ')}"/>` : ''
    chain.innerHTML =
      line +
      places.map(at => `<g transform="translate(${at}) scale(${size})"><path d="${STAR}"/></g>`).join('')
  }
  chain.querySelectorAll<SVGElement>('path').forEach((one, i) => {
    const isShown = phase === 'show' && lit >= 0 && i === play?.note
    const isLit = isShown || (phase === 'input' && i < inp) || phase === 'add'
    one.style.fill = isLit ? PAD_COLOURS[seq[i]] : ''
    one.classList.toggle('lit', isLit)
  })
}

/** A star was touched since the last time: it glows and sounds, and the baby says what it thinks of it. */
function hear({ seq, inp, phase, lit }: StarChain): void {
  const was = before
  before = { length: seq.length, inp, phase }
  const root = $('#gamedom')!
  if (seq.length > was.length) glowPad(root, seq[seq.length - 1], 220)
  else if (inp > was.inp) glowPad(root, seq[inp - 1], 200)
  if (phase === 'add' && was.phase === 'input') {
    $('#sc-face')?.animate([{ translate: '0 0' }, { translate: '0 -16px' }, { translate: '0 0' }], 420)
  } else if (phase === 'over' && was.phase !== 'over') {
    glowPad(root, lit, 200)
    babyFace($('#sc-face'), 'cry')
    sfx('bad')
    vib(60)
  }
}

function foresee(chain: StarChain, side: Side, { index }: Touch) {
  const done = side === chain.turn && pressStar(chain, index)
  // The partner's phone hears of the state alone
  if (done === 'wrong') chain.lit = index
  return done
}

/** The player whose turn it is touches a star. */
function act(run: Run, side: Side, touch: Touch): boolean {
  const { data } = run
  const done = foresee(data, side, touch)
  if (!done) return false
  if (done === 'added') {
    setScore(data.seq.length)
    engine.passScreen(run, $('#gamedom')!, data.turn)
  } else if (done === 'wrong') waitInPlay(run, () => endRun(run.score > 0), 650)
  render(run)
  return true
}

/** The other player's turn begins with the chain as it is now. */
function passScreen(run: Run, _root: HTMLElement, _player: Side): void {
  beginShow(run.data)
}

const tick = (run: Run, dt: number) => moveShow(run.data, 1000 * dt)

const KEYS = ['Digit1', 'Digit2', 'Digit3', 'Digit4']

function key(code: string, down: boolean, run: Run): boolean {
  const i = KEYS.indexOf(code)
  if (i < 0) return false
  if (down) engine.press(run, i)
  return true
}

/** The player at this phone touches a star. */
function press(run: Run, index: number): void {
  playMove(run, run.data.turn, { kind: 'pad', index })
}

const engine = {
  init,
  act,
  press,
  renderPads,
  render,
  passScreen,
  tick,
  key,
  move: render,
  follow: render,
  glow: glowPad,
  coast: (chain: StarChain, dt: number) => moveShow(chain, 1000 * dt),
  foresee: (chain: StarChain, side: Side, touch: Touch) => void foresee(chain, side, touch),
}

export function install(): void {
  addTexts({
    de: { sc_add: '{n}, füge einen Ton hinzu!', sc_repeat: '{n}, wiederhole die Kette!' },
    en: { sc_add: '{n}, add a tone!', sc_repeat: '{n}, repeat the chain!' },
  })
  GAMEIMPL.starchain = engine as GameEngine<StarChain>
}
