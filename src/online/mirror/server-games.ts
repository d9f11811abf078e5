/*
 * Shows matches that the server plays on a page opened through the care host. Snapshots and
 * results heard from the transport go to that page, and what the player does there goes back over
 * the transport. The variable open holds the one match being shown; work that ends late compares
 * itself with it before going on. A window event can ask for a game, which then starts as a solo
 * match on the server or opens the panel. Nothing is heard until install has run.
 */
import { $ } from '../../core/dom'
import { isPlainMap, own, type PlainMap } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { GAMES, isGame } from '../../games/catalogue'
import { showPage } from '../../games/games'
import { frame } from '../../games/orientation'
import { rise } from '../../games/solo/boop-parade'
import { activePet, S } from '../../state/game-state'
import { PetOnlineTransport } from '../channel'
import { errorText } from '../errors'
import { need, type OnlineEvent, PetOnlineIdentity } from '../identity'
import { PetOnlineProgress } from '../match-options'
import { isPlayedHere } from '../matches/links'
import { message, panel, views } from '../panel/frame'
import { openPanel } from '../panel/panel'
import { RULE_VERSION } from '../rule-version'
import { careHost } from './care-view'
import { accountCare } from './published'

const TEXTS = {
  broken: {
    de: 'Die Spielansicht konnte nicht fortgesetzt werden. Kehre zur Lobby zurück und öffne die Partie erneut.',
    en: 'The game view could not continue. Return to the lobby and open the match again.',
  },
  unavailable: {
    de: 'Dieses Spiel ist online derzeit nicht verfügbar.',
    en: 'This game is not currently available online.',
  },
} satisfies Record<string, Pair>

/** Games that the server can play with one player alone. */
const ALONE =
  'fruit bubble memory simon boop pfotenlotse kuschelordnung gluehwuermchentakt pfotenaufstieg pfotenschlange'

/** The page of a game as it looks before the round, for whoever plays it by other means. */
function gameLayout(id: string): void {
  // Checked first, because GAMES is read with this id below; an unknown id throws before the page
  // changes.
  need(isGame(id), 'ORIGINAL_GAME_LAYOUT')
  showPage(id)
  frame(GAMES[id].orientation)
  $('#g-card')?.remove()
}

/** A page on which the server's game is seen and played. */
interface GameView {
  close(force?: boolean): unknown
  applyGameSnapshot(snapshot: PlainMap): unknown
  applyGameResult(result: PlainMap): unknown
}

type Line = Pick<typeof PetOnlineTransport, 'input' | 'pause' | 'resume' | 'leave' | 'viewReady'>

interface Consumer extends PlainMap {
  transport: Line
  isCurrent(): boolean
}

/** What the player does there goes to the server; what comes of it comes as a later snapshot. */
const COMMANDS: Record<string, (line: Line, action: PlainMap) => unknown> = {
  // The input is handed on as it came; nothing here looks into it.
  input: (line, { input }) => line.input(input as PlainMap),
  pause: (line, { reason }) => line.pause(String(reason ?? 'user')),
  resume: line => line.resume(),
  leave: line => line.leave(),
  // A rematch sends the same as leaving: no new match is asked for here.
  rematch: line => line.leave(),
}

/** Opens the page of a match that the server plays. */
async function openMatchConsumer({ transport, isCurrent, ...options }: Consumer): Promise<GameView> {
  // A page that is no longer current can still send actions; they are dropped, and so is a kind
  // that COMMANDS doesn't have.
  const onCommand = ({ action }: { action: PlainMap }) =>
    isCurrent() ? own(COMMANDS, String(action.kind))?.(transport, action) : undefined
  const view = (await careHost().open({ ...options, onCommand })) as unknown as GameView
  // The profile or the match may have changed while the page was opening. It is closed before the
  // throw, or it would stay open with nobody holding its view.
  if (!isCurrent()) view.close(true)
  need(isCurrent(), 'PROFILE_CHANGED')
  transport.viewReady()
  return view
}

/** A match that the server plays, while the panel is bound to it. */
interface Open {
  matchId: string
  opening: Promise<void> | null
  view: GameView | null
  snapshot: PlainMap
  /**
   * A result may arrive before the page is open; it waits here until showMatch hands it over.
   */
  result: PlainMap | null
  /** The panel closes the page itself. */
  closing: boolean
}

let open: Open | null = null

async function showMatch(match: Open): Promise<void> {
  // A copy of the context at the start, so that each later check compares with the profile that
  // asked.
  const context = { ...PetOnlineIdentity.context! }
  // Three things can end it: another match took its place, the panel was closed, or the profile
  // changed.
  const isCurrent = () => open === match && panel !== null && PetOnlineIdentity.isCurrent(context)
  const answer = await PetOnlineIdentity.request('GET', `/v1/online/matches/${match.matchId}`)
  if (!isCurrent()) return
  const start: PlainMap = isPlainMap(answer.ownStartContext) ? answer.ownStartContext : {}
  // Without a state to start from no page is opened; the throw ends up as a message in
  // openOriginalGame.
  need(isPlainMap(start.state), 'ORIGINAL_STATE_REQUIRED')
  const { id: profileId, epoch: profileEpoch } = context
  const { revision, serverTime, runtime, state } = start
  const view = await openMatchConsumer({
    transport: PetOnlineTransport,
    isCurrent,
    kind: 'game',
    playMode: 'online',
    choiceKnown: true,
    profileId,
    profileEpoch,
    playerId: PetOnlineIdentity.identity.playerId,
    revision,
    serverTime,
    runtime,
    state: { ...state, playerNickname: S.playerNickname },
    presentation: { lang: S.lang, sound: { ...S.sound } },
    snapshot: match.snapshot,
    mode: match.snapshot.mode,
    onError: () => message(tx(TEXTS.broken)),
    async onClose() {
      // When showMatch closes the page itself it sets closing beforehand, so the player isn't made
      // to leave the match and sent to the play view.
      if (match.closing) return
      await PetOnlineTransport.leave()
      await views.play()
    },
  })
  if (!isCurrent()) {
    match.closing = true
    view.close(true)
    return
  }
  // From here on news goes straight to the view. What came during the opening is caught up below:
  // if snapshots 2 and 3 arrived meanwhile, match.snapshot is 3 and just that one is applied.
  match.view = view
  view.applyGameSnapshot(match.snapshot)
  if (match.result) view.applyGameResult(match.result)
}

/** Opens the page once for each match; later news go there. */
function openOriginalGame(snapshot: PlainMap): Promise<void> {
  const matchId = String(snapshot.matchId)
  // Replacing open is also what stops an earlier match: its isCurrent turns false, and its
  // showMatch gives up at the next check.
  if (open?.matchId !== matchId)
    open = { matchId, opening: null, view: null, snapshot, result: null, closing: false }
  const match = open
  match.snapshot = snapshot
  if (match.view) match.view.applyGameSnapshot(snapshot)
  else
    match.opening ??= showMatch(match)
      .catch(failure => message(errorText(failure)))
      .finally(() => {
        // Cleared after a failure too, so the next snapshot tries again. While it is set, further
        // snapshots share the same opening.
        match.opening = null
      })
  return match.opening ?? Promise.resolve()
}

function hear(event: OnlineEvent): void {
  const { type, execution, status, matchId, result } = event
  if (type === 'snapshot' && !isPlayedHere(execution) && status === 'active' && panel)
    void openOriginalGame(event)
  // A result for a match other than the open one is dropped, as is one without a proper result.
  if (type !== 'result' || open?.matchId !== matchId || !open || !isPlainMap(result)) return
  open.result = result
  open.view?.applyGameResult(result)
}

/** A page of pets on the server asks for a game. */
async function requestGame(gameId: unknown, viewport?: object): Promise<void> {
  if (typeof gameId !== 'string' || !isGame(gameId) || (gameId as string) === 'lr') return
  try {
    // Split into whole ids, because a search in the plain text would also find 'boo' in 'boop'.
    if (ALONE.split(' ').includes(gameId)) {
      if (!panel) await openPanel()
      // The panel may have opened without a player being there; then the wish ends quietly.
      if (!PetOnlineIdentity.identity.playerId) return
      await PetOnlineProgress.read()
      await accountCare.readCare()
      // Comes after both reads, so the pet is picked from the state as it is once they are done.
      const { local } = PetOnlineProgress.options(gameId, false, 1, 0, activePet())
      const wish = { mode: gameId, petId: local.petId, variant: 0, ruleVersion: RULE_VERSION }
      const { matchId } = await PetOnlineProgress.bound('POST', '/v1/online/solo', wish)
      PetOnlineTransport.connect(String(matchId), viewport)
      return
    }
    const { modes } = await PetOnlineTransport.configure()
    if (modes.includes(gameId)) await openPanel(gameId)
    else message(tx(TEXTS.unavailable))
  } catch (failure) {
    message(errorText(failure))
  }
}

export function install(): void {
  PetOnlineTransport.on(hear)
  addEventListener('pet-online-game-request', event => {
    // An event without detail gives an undefined gameId, which requestGame turns away.
    const { gameId, viewport }: PlainMap = (event as CustomEvent).detail ?? {}
    void requestGame(gameId, viewport as object | undefined)
  })
}

export const published = {
  PetOriginalGameLayout: gameLayout,
  PetOriginalSoloPresentation: { boop: rise },
  PetOnlineMatchConsumer: { open: openMatchConsumer },
}
