/*
 * Builds the inside of the room panel as HTML strings and holds the table of what its buttons do.
 * The builders read `room` and `nearby` afresh at each call and keep nothing themselves, so the
 * panel has to be drawn again once either changes. Which of them return markup depends on
 * `room.state`: `entrance` serves the time before the lobby, the others the lobby itself. A button
 * carries only a `data-act` text, whose first word names a row of `NEARBY_ACTS` and whose rest is
 * handed to that row.
 */
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { type Pair, t, tx } from '../core/texts'
import { GAMES } from '../games/catalogue'
import { COURSES } from '../games/controls'
import { gameIcon } from '../games/game-page'
import { launchGame } from '../games/games'
import { codeDialog } from '../shell/codes'
import { toast } from '../shell/toasts'
import { approve, canReconnect, create, invitationTools, isFull, join, nearby, reconnect } from './nearby'
import { closeRoom, room } from './room'
import { GAMES as ROOM_GAMES, type RoomGame } from './room-protocol'

/**
 * `satisfies` checks that each entry has both languages, yet keeps the exact keys, so a misspelt
 * `TEXTS.…` fails to compile.
 */
const TEXTS = {
  create: { de: 'Raum öffnen', en: 'Open a room' },
  creating: { de: 'Der Raum geht auf …', en: 'The room is opening …' },
  joining: {
    de: 'Du hast angeklopft. Gleich lässt man dich herein …',
    en: 'You have knocked. Someone will let you in …',
  },
  invited: { de: 'Eingeladen? Füge die Einladung ein:', en: 'Invited? Paste the invitation:' },
  join: { de: 'Mitspielen', en: 'Join in' },
  scan: { de: 'QR scannen', en: 'Scan QR' },
  reconnect: { de: 'Neu verbinden', en: 'Reconnect' },
  computer: { de: 'Gegen den Computer', en: 'Against the computer' },
  invitation: { de: 'Einladung', en: 'Invitation' },
  invite: { de: 'Andere einladen', en: 'Invite others' },
  howToCome: {
    de: 'Die anderen öffnen in der Spielhalle dasselbe Spiel und fügen diese Einladung ein.',
    en: 'The others open the same game in the game hall and paste this invitation.',
  },
  knocks: { de: 'Ein Handy klopft an', en: 'A phone is knocking' },
  full: {
    de: 'Ihr seid schon zu viert. Mehr passen nicht hinein.',
    en: "There are four of you already. That's all the room holds.",
  },
  letIn: { de: 'Hereinlassen', en: 'Let in' },
  decline: { de: 'Ablehnen', en: 'Decline' },
  ready: { de: 'Ich bin bereit', en: "I'm ready" },
  notReady: { de: 'Doch noch nicht', en: 'Not yet after all' },
  start: { de: 'Gemeinsam starten', en: 'Start together' },
  someoneAway: {
    de: 'Ein Handy hat Zibbo gerade nicht offen.',
    en: "One phone doesn't have Zibbo open right now.",
  },
  two: { de: '2 Handys', en: '2 phones' },
  many: { de: '2–4 Handys', en: '2–4 phones' },
} satisfies Record<string, Pair>

const STEPS = {
  knock: { de: 'Jemand klopft an. Gehört das Handy zu euch?', en: 'Someone is knocking. Is it one of you?' },
  invite: { de: 'Schick den anderen die Einladung.', en: 'Send the others the invitation.' },
  connecting: { de: 'Ein Handy kommt gerade dazu …', en: 'A phone is just coming in …' },
  two: {
    de: 'Pet-Pong ist für zwei. Wählt ein anderes Spiel.',
    en: 'Pet Pong is for two. Pick another game.',
  },
  ready: { de: 'Tippe auf „Ich bin bereit“.', en: 'Tap “I’m ready”.' },
  start: { de: 'Alle sind bereit. Los geht’s!', en: 'Everyone is ready. Off you go!' },
} satisfies Record<string, Pair>

/**
 * Keyed by `RoomGame`, so a game added to the protocol doesn't compile until it has its rules
 * here.
 */
const RULES: Record<RoomGame, Pair> = {
  petpong: {
    de: 'Halte das Ei mit deiner Pfote im Spiel. Wer zuerst 7 Punkte hat, gewinnt.',
    en: 'Keep the egg in play with your paw. First to 7 points wins.',
  },
  cards: {
    de: 'Lege, was in Farbe oder Zeichen passt. Wer zuerst keine Karten mehr hat, gewinnt.',
    en: 'Play what matches in color or sign. First to run out of cards wins.',
  },
  bombengarten: {
    de: 'Lege Plüschbomben und geh in Deckung. Die letzte Pfote im Garten gewinnt.',
    en: 'Place plush bombs and find cover. The last paw in the garden wins.',
  },
  pfotenflitz: {
    de: 'Spring über Holz und duck dich unter Bögen. Wer zuerst im Ziel ist, gewinnt.',
    en: 'Jump over logs and duck under arches. First to the finish wins.',
  },
}

/** A button of the panel; `act` names a row of a table of acts, with a word for it behind a blank. */
export const button = (act: string, text: Pair, cls: string, more = ''): string =>
  `<button type="button" class="btn ${cls}" data-act="${esc(act)}"${more}>${tx(text)}</button>`

/**
 * The blank in front matters: `button` puts this text straight behind the closing quote of
 * `data-act`.
 */
const disabled = (is: boolean) => (is ? ' disabled' : '')

/** Asks for the seat that this phone had. */
export const reconnectButton = (cls = nearby.error ? 'ghost' : 'mint'): string =>
  button('reconnect', TEXTS.reconnect, cls, disabled(nearby.returning))

/** How to get into a room. */
export function entrance(): string {
  if (room.state === 'creating') return `<p class="waiting">${tx(TEXTS.creating)}</p>`
  if (room.state === 'joining') return `<p class="waiting">${tx(TEXTS.joining)}</p>`
  // Any state other than idle, creating or joining means that this phone is already in a room, so
  // there is no way in to offer.
  if (room.state !== 'idle') return ''
  const back = canReconnect() ? reconnectButton() : ''
  // The camera button appears only if something has filled `invitationTools` with a `scan`; the
  // slot's default has none.
  const scan = invitationTools().scan ? button('scan', TEXTS.scan, 'lilac') : ''
  // With a seat to go back to, opening a new room loses its highlight, so that reconnecting stands
  // out.
  return `${back}${button('create', TEXTS.create, back ? '' : 'mint')}
    <div class="invited"><label for="room007-invitation">${tx(TEXTS.invited)}</label>
      <div class="button-row"><input id="room007-invitation" autocomplete="off" spellcheck="false">${button('join', TEXTS.join, 'lilac')}</div>
      ${scan}</div>
    ${button('computer', TEXTS.computer, 'ghost')}`
}

/** What this phone's player, or somebody else, has to do next. */
export function nextStep(): string {
  // The first case that fits wins, so the order is the order of urgency: a knock comes before the
  // hint to invite, and missing profiles come before anything that needs names.
  const { players, host, game } = room
  if (room.state !== 'lobby') return ''
  const others = players.filter(({ id }) => id !== room.playerId)
  // A name can be undefined here while a phone is still coming in; the check for missing profiles
  // below returns before such a name could be shown.
  const late = others.filter(({ ready }) => !ready).map(({ profile }) => profile?.name)
  // In a full room nobody can be let in, so a knock then no longer hides the other steps.
  if (host && nearby.pending.length && !isFull()) return tx(STEPS.knock)
  if (host && !others.length) return tx(STEPS.invite)
  if (players.some(({ profile }) => !profile)) return tx(STEPS.connecting)
  if (game === 'petpong' && players.length > 2) return tx(STEPS.two)
  // If this phone has no seat in the list, the lookup gives undefined, which counts as not ready.
  if (!players[room.ownIndex()]?.ready) return tx(STEPS.ready)
  if (!late.length && host) return tx(STEPS.start)
  // Names come from other phones and go into HTML, hence `esc`. With Ben and Mia unready this
  // gives "Ben, Mia"; with nobody late, a guest reads the name from seat 0, the one who starts.
  const names = esc((late.length ? late : [players[0].profile?.name]).join(', '))
  return late.length
    ? tx({
        de: `Gleich geht’s los. Noch nicht bereit: ${names}`,
        en: `Nearly there. Not ready yet: ${names}`,
      })
    : tx({ de: `Alle sind bereit. ${names} startet gleich.`, en: `Everyone is ready. ${names} will start.` })
}

/** Phones that want to come in. */
export const knocking = (): string =>
  nearby.pending
    .map(
      peer => `<div><b>${tx(TEXTS.knocks)}</b>${isFull() ? `<small>${tx(TEXTS.full)}</small>` : ''}<div class="button-row">
        ${button(`let-in ${peer}`, TEXTS.letIn, 'mint', disabled(isFull()))}${button(`decline ${peer}`, TEXTS.decline, 'ghost')}</div></div>`,
    )
    .join('')

/** What brings the others in; only the host has it, and only while somebody may come. */
export function invite(): string {
  if (!room.host || !nearby.invitation || room.state !== 'lobby' || isFull()) return ''
  // While the host is alone, inviting is the main thing to do; from the second player on it steps
  // back.
  return button('invite', TEXTS.invite, room.players.length < 2 ? 'mint' : 'ghost')
}

/**
 * Shows the invitation as JSON text, the form that `readInvitation` parses on the other phone. The
 * picture is optional: without a `qr` tool, or when it returns null, the dialog gets an empty one.
 */
function showInvitation(): void {
  if (!nearby.invitation) return
  const text = JSON.stringify(nearby.invitation)
  const picture = invitationTools().qr?.(text) ?? ''
  codeDialog(tx(TEXTS.invitation), tx(TEXTS.howToCome), text, { picture })
}

/** Which game it will be, and where; the host chooses. */
export function choice(): string {
  const { game, variant, host } = room
  if (room.state !== 'lobby') return ''
  const rules = `<p>${tx(RULES[game])}</p>`
  // Games without courses get an empty list, and with it neither a place name nor tabs.
  const places = own(COURSES, game) ?? []
  // Guests get a plain `div` without `data-act`, since the choice is the host's; `variant` counts
  // into the list of courses.
  if (!host) {
    const place = places.length ? tx(places[variant]) : ''
    return `<div class="choice on">${gameIcon(game)}<span><b>${t(GAMES[game].n)}</b><small>${place}</small></span></div>${rules}`
  }
  // Starts inside an open `class` attribute and closes it, so the caller must leave out that
  // quote. For the chosen game the result reads `class="choice on" aria-pressed="true">`.
  const pressed = (is: boolean) => `${is ? ' on' : ''}" aria-pressed="${is}"`
  const tiles = ROOM_GAMES.map(
    id => `<button type="button" data-act="game ${id}" class="choice${pressed(id === game)}>${gameIcon(id)}
      <span><b>${t(GAMES[id].n)}</b><small>${tx(id === 'petpong' ? TEXTS.two : TEXTS.many)}</small></span></button>`,
  )
  // The act carries the index: the third tab has `place 2`, and the `place` row receives "2".
  const tabs = places.map(
    (name, i) =>
      `<button type="button" data-act="place ${i}" class="tab${pressed(i === variant)}>${tx(name)}</button>`,
  )
  return `<div class="games">${tiles.join('')}</div>${tabs.length ? `<nav class="tabs">${tabs.join('')}</nav>` : ''}${rules}`
}

/** Whether only hidden phones can still keep the match from starting. */
function canStart(): boolean {
  const { players, game } = room
  // Pet-Pong needs exactly two seats, the other games at least two. With three phones in the room,
  // Pet-Pong keeps the start button disabled until another game is chosen.
  const enough = game === 'petpong' ? players.length === 2 : players.length >= 2
  // This phone's own seat is checked like the others, so the host must be ready too.
  return enough && players.every(({ ready, connected, profile }) => ready && connected && profile)
}

/**
 * Alone in the room there is nobody to be ready for, so no buttons appear. Guests get only the
 * toggle; the host also sees the start button, disabled until `canStart` agrees.
 */
export function lobbyActs(): string {
  if (room.state !== 'lobby' || room.players.length < 2) return ''
  const isReady = room.players[room.ownIndex()]?.ready
  const toggle = isReady ? button('ready', TEXTS.notReady, 'ghost') : button('ready', TEXTS.ready, 'mint')
  const start = room.host ? button('start', TEXTS.start, 'mint', disabled(!canStart())) : ''
  return `<div class="button-row">${toggle}${start}</div>`
}

/**
 * Read when the button is pressed, as the text lives only in the input and not in `nearby`.
 */
const field = () => document.querySelector<HTMLInputElement>('#room007-invitation')?.value ?? ''

/**
 * The keys are the first words of the `data-act` texts written above; renaming one means renaming
 * both. Rows that need no word simply ignore it.
 */
export const NEARBY_ACTS: Readonly<Record<string, (word: string) => void>> = {
  create,
  reconnect,
  join: () => void join(field()),
  scan: () => invitationTools().scan?.(),
  // Leaves the room before the round against the computer begins. The game is still known then,
  // because clearing `nearby` leaves its `game` alone.
  computer() {
    const { game } = nearby
    closeRoom()
    launchGame(game, 'ai')
  },
  invite: showInvitation,
  'let-in': peer => approve(peer, true),
  decline: peer => approve(peer, false),
  game: id => void room.choose(id),
  // The word arrives as text, so "2" becomes 2; the game stays the one the room already has.
  place: variant => void room.choose(room.game, Number(variant)),
  // One row serves both labels of the toggle: it sends the opposite of what the own seat says now.
  ready: () => void room.ready(!room.players[room.ownIndex()]?.ready),
  // The button is enabled only when `canStart` holds, so a refusal here is put down to a phone
  // that has the page hidden, and the toast says so.
  start() {
    if (!room.start()) toast(tx(TEXTS.someoneAway), 'help')
  },
}
