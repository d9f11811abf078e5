/*
 * Ties the match manager to the rest of the game: it supplies the checks before a match, the
 * choice of link, the closing of games and the words the player reads. A snapshot comes in through
 * the slot that install fills, and for a new match the manager calls back here for check,
 * closePanel and linkFor, in that order. Results go through settleMatch, whose default only
 * throws, so a settlement has to be filled in before a match can pay. A layer over closeGame turns
 * leaving a match's game into leaving the match.
 */
import { slot } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import { now } from '../../core/time'
import { whenIdle } from '../../games/cards/room-view'
import { GAMES, type GameId } from '../../games/catalogue'
import { closeGame, onlineMatchId, wasBegun } from '../../games/games'
import { cur } from '../../games/run'
import { showLeaving } from '../../multi/live/screen'
import { closeRoom, leaveRoom, onlineOwnsRoom } from '../../multi/room'
import { dlg } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import { activePet } from '../../state/game-state'
import { LocalSession } from '../../state/phone/save-session'
import { whenFree } from '../../state/playing'
import { saveStore } from '../../state/save-port'
import { PetOnlineTransport } from '../channel'
import { OnlineFailure, PetOnlineIdentity } from '../identity'
import { PetOnlineProgress } from '../match-options'
import { panel, tellNotice } from '../panel/frame'
import { matchFailed, takeMatch } from '../panel/match'
import { closePanel, openPanel } from '../panel/panel'
import { replayMove, Tape } from './arena-replay'
import type { LinkOptions, MatchLink, MatchSnapshot } from './links'
import { LiveLink } from './live-link'
import { MatchManager, type Settling } from './manager'
import { RankedArenaLink } from './ranked-arena'
import { isRoomFamily, RoomLink } from './room-link'

/** Finds the reward that the server has credited for a match, and shows it; the settlement fills it. */
export const settleMatch = slot(async (_settling: Settling): Promise<unknown> => {
  // Until the slot is filled, the manager reports this code as a problem, and the player reads
  // UNCONFIRMED because PROBLEMS has no entry for it.
  throw new OnlineFailure('MATCH_AWARD_INTEGRATION_REQUIRED')
})

const ABORTED: Readonly<Record<string, Pair>> = {
  player_abort: {
    de: 'Ein Mitspieler hat die Partie beendet. Es gibt keine Belohnung für diese Runde.',
    en: 'Another player ended the match. This round gives no reward.',
  },
  accept_timeout: {
    de: 'Nicht alle Spieler sind rechtzeitig beigetreten. Ladet einfach erneut ein.',
    en: 'Not every player joined in time. Just invite again.',
  },
  relay_invalid: {
    de: 'Die Partie wurde wegen eines Übertragungsfehlers beendet. Startet sie bitte neu.',
    en: 'The match ended because of a transfer error. Please start it again.',
  },
  operator_abort: {
    de: 'Die Partie wurde vom Server beendet.',
    en: 'The match was ended by the server.',
  },
}
const RESTARTED = {
  de: 'Der Server wurde kurz neu gestartet. Startet die Partie bitte neu.',
  en: 'The server restarted briefly. Please start the match again.',
}
const LOST = {
  de: 'Die Partie wurde beendet, weil ein Mitspieler nicht mehr verbunden war.',
  en: 'The match ended because a player was no longer connected.',
}
/**
 * Looked up by the reason of an aborted result. A restart and a stop share one text, and a reason
 * without an entry falls back to LOST.
 */
const ABORTS: typeof ABORTED = { ...ABORTED, server_restart: RESTARTED, server_stop: RESTARTED }

const OVER = {
  de: 'Die Partie ist zu Ende. Deine Belohnung kommt von selbst in deinen Spielstand.',
  en: 'The match is over. Your reward comes into your game by itself.',
}

/**
 * The keys are messages of errors, which the manager uses as codes. MATCH_PROFILE_CHANGED needs no
 * entry: the manager drops it before anything is told.
 */
const PROBLEMS: Readonly<Record<string, readonly [title: Pair, text: Pair]>> = {
  PET_NEEDS_REST: [
    { de: 'Dein Pet braucht Energie', en: 'Your pet needs rest' },
    {
      de: 'Lass dein Pet schlafen oder gib ihm passende Nahrung. Danach kannst du erneut suchen.',
      en: 'Let your pet sleep or give it suitable food, then search again.',
    },
  ],
  MATCH_CUT_OFF: [
    { de: 'Diese Partie ist vorbei', en: 'This match is over' },
    {
      de: 'Zibbo war zwischendurch zu, deshalb geht sie nicht weiter. Such dir einfach eine neue.',
      en: "Zibbo was closed in between, so it can't go on. Just look for a new one.",
    },
  ],
  SESSION_REPLACED: [
    { de: 'Diese Partie ist vorbei', en: 'This match is over' },
    {
      de: 'Sie wurde auf zwei Handys geöffnet, deshalb geht sie nicht weiter. Such dir einfach eine neue.',
      en: "It was opened on two phones, so it can't go on. Just look for a new one.",
    },
  ],
  PET_AWAY: [
    { de: 'Dein Pet ist auf Ausflug', en: 'Your pet is out on a trip' },
    {
      de: 'Ruf es im Hauptspiel zurück oder warte, bis es wieder da ist. Danach kannst du erneut suchen.',
      en: 'Call it back in the main game or wait until it is home, then search again.',
    },
  ],
  PET_SLEEPING: [
    { de: 'Dein Pet schläft', en: 'Your pet is sleeping' },
    {
      de: 'Wecke dein Pet im Hauptspiel, bevor du diese Partie startest.',
      en: 'Wake your pet in the main game before starting this match.',
    },
  ],
}
const UNCONFIRMED: readonly [Pair, Pair] = [
  { de: 'Partie noch nicht bestätigt', en: 'Match not confirmed yet' },
  {
    de: 'Dein gespeicherter Fortschritt bleibt erhalten. Diese Partie konnte noch nicht sicher abgeschlossen werden.',
    en: 'Your saved progress is preserved. This match could not be completed safely.',
  },
]
const LOBBY = { de: 'Zur Lobby', en: 'Back to lobby' }

/**
 * With a local end noted at 100_000, word that comes at 115_000 is kept back (15_000), and at
 * 120_000 it is told, since the difference is no longer below the limit.
 */
const ENDED_HERE = 20_000
/** Only the panel closes: line and match go on. */
const QUIETLY = { keepSession: true, keepMatch: true }

/** The app was closed in the middle of the match, and the game that ran on this phone is gone. */
const isCutOff = (match: MatchSnapshot) =>
  wasBegun(match.matchId) &&
  match.execution === 'handset-relay-v1' &&
  // Whoever hosts a room tells its guests again how the game stands
  (match.seat === 0 || !isRoomFamily(match))

/** The pet was frozen when the match was asked for: it must come from the save that is played. */
async function check(snapshot: MatchSnapshot): Promise<void> {
  // A throw here or further down makes the manager leave the match, if the transport still holds
  // it, and close.
  if (isCutOff(snapshot)) throw new OnlineFailure('MATCH_CUT_OFF')
  const { mode, variant = 0, roster, seat } = snapshot
  // Comes before the record is read, so that the comparison below doesn't use a save older than
  // the running game.
  await LocalSession.installed?.flush()
  const { pet, petId } = roster[seat]
  const game = GAMES[mode as GameId]
  if (pet._local04) {
    const record = saveStore.readRecord()
    const { profileId, lineId } = pet._local04
    const raw = record.ok && record.profileId === profileId ? record.raw : null
    // A failed read or the record of another profile leaves raw null; 'null' then parses to null,
    // and the match is refused below instead of failing on a missing field.
    const state: { _localSave04?: { lineId?: unknown } } | null = JSON.parse(raw ?? 'null')
    // It was begun on another phone
    if (!state || state._localSave04?.lineId !== lineId) throw new OnlineFailure('SESSION_REPLACED')
    if (game.petBound && activePet()?.id !== pet.profilePetId) throw new OnlineFailure('MATCH_PET_CHANGED')
  }
  // The returned value is dropped: only a rejection counts, and it refuses the match like the
  // throws above.
  await PetOnlineProgress.options(mode, false, roster.length, variant, activePet(), petId, 'chosen')
}

function linkFor(snapshot: MatchSnapshot, options: LinkOptions): MatchLink {
  if (snapshot.execution === 'ranked-arena-04-v1') return new RankedArenaLink(PetOnlineTransport, options)
  return new (isRoomFamily(snapshot) ? RoomLink : LiveLink)(PetOnlineTransport, options)
}

function tell(text: Pair): void {
  // Asked at the moment of the call. After an abort the manager opens the panel first, so the
  // reason normally stands there and not in a toast.
  if (panel) tellNotice(tx(text))
  else toast(tx(text), 'help')
}

/** A game that a match over the internet has opened. */
const isMatch = () => ['live', 'room007', 'ranked'].includes(cur?.matchMode ?? '')

export const PetHandsetMultiplayer = new MatchManager({
  identity: PetOnlineIdentity,
  transport: PetOnlineTransport,
  check,
  link: linkFor,
  settle: settling => settleMatch(settling),
  // The manager passes this on without its object, as it does with tellEnd, so neither may use
  // `this`.
  whenShown: () => (cur?.id === 'cards' ? whenIdle(cur) : undefined),
  openPanel,
  // Right afterwards the manager checks that the transport still has this match; closing the panel
  // must not give it up.
  closePanel: () => closePanel(QUIETLY),
  // The manager is already inactive when it calls this, so closeGame passes through the layer from
  // install and really closes, instead of starting to leave again.
  closeGame(link) {
    if (link instanceof RoomLink) closeRoom()
    else if (isMatch()) closeGame()
  },
  tellAbort(reason) {
    // Who has just ended it himself knows
    if (now() - (window.__petLocalAbort05 ?? 0) < ENDED_HERE) return
    tell(ABORTS[reason] ?? LOST)
  },
  tellEnd: () => tell(OVER),
  // The manager doesn't wait for this. The dialog can't be dismissed, so its button is the way on,
  // and `back` looks only then whether a match is still active.
  async tellProblem(code, back) {
    const [title, text] = PROBLEMS[code] ?? UNCONFIRMED
    // The panel lies over all dialogs
    await closePanel(QUIETLY)
    // What could not be stored comes first, with a dialog of its own
    whenFree('match-problem', () =>
      dlg({
        title: tx(title),
        text: tx(text),
        dismiss: false,
        btns: [{ label: tx(LOBBY), cls: 'mint', cb: () => void back() }],
      }),
    )
  },
})

export const published = {
  PetHandsetMultiplayer,
  PetRoomRelayLink: RoomLink,
  PetLegacyRelayLink: LiveLink,
  PetRankedArenaLink04: RankedArenaLink,
  PetOriginalArenaReplay: { replayMove, Tape },
}

export function install(): void {
  const manager = PetHandsetMultiplayer
  takeMatch.fill(snapshot => manager.snapshot(snapshot))
  matchFailed.fill(failure => manager.problem(failure))
  // The binding is there whenever current() holds: it is set before `active`, and cleared after
  // it.
  onlineMatchId.fill(() => (manager.current() ? manager.binding!.matchId : ''))
  onlineOwnsRoom.fill(() => manager.active && manager.link instanceof RoomLink)
  leaveRoom.fill(() => manager.leave())
  // Whoever leaves the game of a match leaves the match, and comes back to where matches are found
  closeGame.layer(inner => () => {
    // Other games close as usual, and so does whatever is closed while the link is still launching
    // its own game; that must not end the match.
    if (!manager.active || !isMatch() || manager.link?.launching) return inner()
    manager.leave()
    showLeaving()
    // Nothing is closed yet. Leaving may first wait for the result, and the manager then closes
    // the game itself.
    return false
  })
}
