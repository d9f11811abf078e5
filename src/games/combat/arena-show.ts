/*
 * Turns each beat of a fight into what the player sees and hears: banner text, motion, numbers,
 * effects and sound. `tell` numbers a beat, keeps it in the fight's data and plays it at once
 * through the table `SHOWS`; `follow` starts from data that is already there and plays its beat
 * only when the number differs from the one on the scene. A move takes two beats, `windup` and
 * then `lands`, which share the `lunge` animation and the effect that `begin` opens and `resolve`
 * settles. Health, focus and turn are only read here.
 */
import { combatCue, sfx } from '../../audio/sound'
import { plain } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { waitInPlay } from '../run'
import { showBlow, showNumber } from './arena-blow'
import { type ArenaRun, engineOf, fightOf, isBossFight } from './arena-engine'
import { type ArenaFight, type Beat, fighterAt, inPlay, type Who } from './arena-fight'
import { isWaiting, moveFighter } from './arena-view'
import { fxBurst } from './bursts'
import { FULL_FOCUS } from './damage'
import { begin, clear, cue, resolve } from './effects'
import { GATHER } from './exchange'
import { MOVE_T, MOVES } from './moves'
import { combatRigPose } from './poses'
import { hasStatus, STATUS_T } from './statuses'
import { other } from './turns'

/** Milliseconds from the press of a move until it lands. */
export const CONTACT = 175
/** "Critical hit!" comes when the damage has been read; the winner cheers when the other one lies. */
const [READ_DAMAGE, CHEERS] = [450, 400]

const CRITICAL = { de: 'VOLLTREFFER!', en: 'CRITICAL HIT!' }
const MISSED = { de: '…daneben!!', en: '…missed!!' }
const TIME_UP = {
  de: '⏳ Die Zeit ist um, wer fitter ist, gewinnt!',
  en: '⏳ Time is up, whoever is fitter wins!',
}
const SAYS = {
  uses: (a: string, m: string): Pair => ({ de: `${a} setzt ${m} ein!`, en: `${a} uses ${m}!` }),
  heals: (n: string, x: number): Pair => ({ de: `${n} heilt sich um ${x}!`, en: `${n} heals ${x}!` }),
  next: (n: string): Pair => ({ de: `${n} ist dran!`, en: `${n}'s turn!` }),
  boss: (n: string): Pair => ({ de: `${n} holt aus …`, en: `${n} winds up …` }),
  joins: (n: string): Pair => ({ de: `${n} kommt ins Team!`, en: `${n} joins the fight!` }),
  falls: (n: string): Pair => ({ de: `${n} kippt flauschig um…`, en: `${n} flops over fluffily…` }),
  held: (n: string): Pair => ({
    de: `${n} ist verknuddelt und verpasst den Zug!`,
    en: `${n} is cuddled and skips the turn!`,
  }),
}

const say = (run: ArenaRun, root: HTMLElement, text: string) => engineOf(run).banner(run, root, text)

interface Scene {
  run: ArenaRun
  root: HTMLElement
  fight: ArenaFight
}

type Kind = Beat['kind']
/**
 * Binds a show to the beat of its own kind, so that `amount` or `winner` can be read only where
 * that beat carries it.
 */
type Shows<K extends Kind> = (scene: Scene, beat: Beat<K>) => void

/** How the attacker moves: a hit holds it up for a moment. */
let lunge: Animation | null = null

const windup: Shows<'windup'> = ({ run, root, fight }, { who, move }) => {
  const { side } = who
  const { name, el } = fighterAt(fight, who)
  // Gathering is kept apart from the table of moves: `row` is null for it, and the text, the
  // motion and the pose below each allow for that.
  const row = move === GATHER ? null : MOVES[move]
  const heals = row?.t === 'heal'
  const [actor, target] = [`ar${side}`, `ar${other(side)}`]
  say(run, root, row ? tx(SAYS.uses(name, tx(row.n))) : t('tf_sammeln'))
  // Takes the buttons away as soon as the move starts. `busy` in `doMove` refuses a second move
  // too, also one that comes from no button.
  root.querySelector('#ar-moves')?.setAttribute('inert', '')
  // `doMove` waits the same CONTACT before it calls `land`, so the effect and the `lands` beat
  // share one time of impact.
  begin({ owner: run, dom: root, actor, target, moveId: move, element: el, impactMs: CONTACT })
  const strong = row?.t === 'strong' ? 'lungeStrong' : 'lunge'
  // A heal stays in place, and its null also drops the animation of an earlier blow. Gathering has
  // no row, so it gets the plain `lunge`, but no pose.
  lunge = heals ? null : moveFighter(root, side, strong)
  if (row) combatRigPose(root, actor, heals ? 'heal' : 'atk', { big: row.t === 'strong' })
  combatCue('windup', el)
}

/**
 * `land` has worked out the action before it tells this beat, so health is already that after the
 * blow. Each of the three ways out, miss, healing and hit, resolves the effect.
 */
const lands: Shows<'lands'> = (scene, beat) => {
  const { run, root, fight } = scene
  const { who, move, action, status } = beat
  if (action.kind === 'miss') {
    say(run, root, tx(MISSED))
    resolve({ owner: run, kind: 'miss' })
    sfx('whoosh')
    return
  }
  if (action.kind !== 'hit') {
    showHealing(scene, who, move, action)
    return
  }
  const { side } = who
  const target = other(side)
  const { crit, blocked } = action
  const defender = fight[target]
  showBlow(root, fight, side, target, move, action, lunge)
  if (blocked) say(run, root, plain(t('tf_blocked', { n: defender.name })))
  // The banner holds one text at a time: the name of a status stands there first, and this
  // replaces it after 450 ms, well before the turn ends at 900.
  if (crit) waitInPlay(run, () => say(run, root, tx(CRITICAL)), READ_DAMAGE)
  // If A strikes and the status is meant for `self`, the bearer is A and the effect gets `arA`;
  // otherwise it is B and `arB`.
  const bearer = status?.ziel === 'self' ? side : target
  if (status) {
    say(run, root, `${fight[bearer].name}: ${tx(STATUS_T[status.id].name)}!`)
    combatCue('status', fight[side].el)
  }
  // The status `schild` counts as blocked for the effect, though the banner speaks only of
  // `blocked`.
  resolve({
    owner: run,
    kind: 'hit',
    hits: MOVE_T[MOVES[move].t].hits,
    critical: crit,
    blocked: blocked || hasStatus(defender, 'schild'),
    status: status?.id,
    statusTarget: `ar${bearer}`,
    knockout: defender.hp <= 0,
  })
}

function showHealing(
  { run, root, fight }: Scene,
  who: Who,
  move: string,
  { kind, amount }: { kind: 'gather' | 'heal'; amount: number },
): void {
  const { fokus, name, el } = fighterAt(fight, who)
  resolve({ owner: run, kind: 'heal' })
  fxBurst(root, who.side, kind === 'gather' ? 'sparkle' : MOVES[move].fx)
  showNumber(root, who.side, `+${amount}`, 'healing')
  sfx('sparkle')
  combatCue('heal', el)
  // Focus is read after the action was worked out: a gathering that leaves it full says so instead
  // of telling the healed amount.
  const full = kind === 'gather' && fokus >= FULL_FOCUS
  say(run, root, full ? t('tf_fokus_voll') : tx(SAYS.heals(name, amount)))
}

/** A fighter that has had enough flops over. */
const falls: Shows<'falls'> = ({ run, root, fight }, { who }) => {
  // Looked up by place, not as `fight[side]`: in a team the next one may already stand there in
  // the data.
  const { name, el } = fighterAt(fight, who)
  moveFighter(root, who.side, 'faintfall', -1)
  combatCue('lose', el)
  say(run, root, tx(SAYS.falls(name)))
}

const held: Shows<'charm' | 'stun'> = ({ run, root, fight }, { kind, who }) => {
  const { name } = fighterAt(fight, who)
  say(run, root, kind === 'charm' ? tx(SAYS.held(name)) : `${name}: ${tx(STATUS_T.stun.name)}!`)
  sfx('giggle')
  engineOf(run).refreshBars(run, root)
}

/**
 * The mapped type asks for an entry for each kind, so a new kind of beat does not compile until it
 * has a show.
 */
const SHOWS: { readonly [K in Kind]: Shows<K> } = {
  windup,
  lands,
  falls,
  charm: held,
  stun: held,
  poison({ run, root, fight }, { who, amount }) {
    say(run, root, `${fighterAt(fight, who).name} -${amount} (${tx(STATUS_T.gift.name)})`)
    // In a boss fight the partner has its own box: with place 0 in play, poison on place 1 shows
    // its number at `Aoth`, on place 0 at `A`.
    showNumber(root, isWaiting(fight, who) ? 'Aoth' : who.side, `-${amount}`, 'poison')
    engineOf(run).refreshBars(run, root)
  },
  /** Shows who has come in. */
  swap({ run, root, fight }, { who }) {
    const { name, el } = fighterAt(fight, who)
    // Effects are cleared before `render` replaces the scene they play on, and the cue comes last
    // because it needs the newcomer's elements.
    clear(run, 'team')
    engineOf(run).render(run, root)
    say(run, root, tx(SAYS.joins(name)))
    cue({ owner: run, dom: root, actor: `ar${who.side}`, element: el, kind: 'switch' })
  },
  turn({ run, root, fight }) {
    const { name } = fight[fight.turn]
    say(run, root, tx(isBossFight(fight) && fight.turn === 'B' ? SAYS.boss(name) : SAYS.next(name)))
  },
  time: ({ run, root }) => say(run, root, tx(TIME_UP)),
  ends(scene, { winner }) {
    const { run, root, fight } = scene
    falls(scene, { kind: 'falls', who: inPlay(fight, other(winner)) })
    engineOf(run).renderMoves(run, root)
    waitInPlay(run, () => moveFighter(root, winner, 'cheer'), CHEERS)
  },
}

function show({ run, root, fight }: Scene, beat: Beat & { n: number }): void {
  ;(SHOWS[beat.kind] as Shows<Kind>)({ run, root, fight }, beat)
  // Looked up only after the show, since a swap draws a new scene; a number written on the old one
  // would be lost, and `follow` would show the swap again.
  const scene = root.querySelector<HTMLElement>('.arena-fight-scene')
  if (scene) scene.dataset.beat = String(beat.n)
}

/** Something happens in a fight, and is seen. */
export function tell(run: ArenaRun, root: HTMLElement, beat: Beat): void {
  const fight = fightOf(run)
  if (!fight) return
  // The first beat gets 1. Two beats of the same kind in a row still differ by their number.
  fight.beat = { ...beat, n: (fight.beat?.n ?? 0) + 1 }
  show({ run, root, fight }, fight.beat)
}

/** Who stands there, and in which world: when this changes, the whole picture does. */
const lineUp = ({ A, B, bg }: ArenaFight) =>
  [A, B].map(({ species, name }) => `${species} ${name}`).join() + bg

/** What a partner's phone tells of the fight is in the data: shows what is new in it. */
export function follow(run: ArenaRun, root: HTMLElement): void {
  const fight = fightOf(run)
  if (!fight) return
  const engine = engineOf(run)
  const scene = root.querySelector<HTMLElement>('.arena-fight-scene')
  // Without a scene the left side is undefined, so the first call draws too. `render` builds a
  // scene without this mark; it has to be set afterwards, or each call would draw anew.
  if (scene?.dataset.lineUp !== lineUp(fight)) {
    engine.render(run, root)
    root.querySelector<HTMLElement>('.arena-fight-scene')!.dataset.lineUp = lineUp(fight)
  }
  engine.refreshBars(run, root)
  engine.renderMoves(run, root)
  // Read after a possible redraw: a new scene has no number, so the latest beat is shown on it. If
  // 5 was seen and 7 arrives, only 7 is shown.
  const seen = root.querySelector<HTMLElement>('.arena-fight-scene')!.dataset.beat
  if (fight.beat && String(fight.beat.n) !== seen) show({ run, root, fight }, fight.beat)
}
