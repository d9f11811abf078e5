/*
 * Draws the two views in which a player makes up an invitation: one for a single friend with a
 * list of games, one for a group with a button per game. Both go through beginInvitation, which
 * puts up the page at once, waits for what the server offers and yields null if another view has
 * begun since. What is chosen lives in the controls and closures of one visit, so the next visit
 * starts afresh; sending reads it at the tap and hands it to sendInvitation. The views are reached
 * through the slots of screen.ts once install has filled them.
 */
import { h } from '../../core/dom'
import { own } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { GAMES } from '../../games/catalogue'
import { PetOnlineTransport } from '../channel'
import { company } from '../company'
import { paragraph } from '../controls'
import { gameName } from '../game-name'
import { GROUP_GAMES, MOST_GUESTS } from '../group-games'
import { OnlineFailure } from '../identity'
import { PetOnlineProgress } from '../match-options'
import { type FriendRelation, PetFriends } from './friends-client'
import { sendInvitation } from './invitations'
import { begin, button, type SocialView, shell, views } from './screen'

/**
 * Some of these texts name player numbers in plain words, such as " von 3" and "bis zu vier
 * Spieler". They don't follow MOST_GUESTS, so whoever changes that limit has to change them too.
 */
const TEXTS = {
  group: { de: 'Gruppe einladen', en: 'Invite group' },
  together: { de: 'Zusammen spielen', en: 'Play together' },
  back: { de: 'Zurück', en: 'Back' },
  game: { de: 'Spiel', en: 'Game' },
  cards: {
    de: 'Bei 3–4 Spielern wird um alle Plätze gespielt.',
    en: 'With 3–4 players every place is played out.',
  },
  choose: { de: 'Freunde wählen · ', en: 'Choose friends · ' },
  of: { de: ' von 3', en: ' of 3' },
  send: { de: 'Einladung senden', en: 'Send invitation' },
  players: { de: ' Spieler', en: ' players' },
  nobodyChosen: { de: 'Freunde auswählen', en: 'Choose friends' },
  noFriends: {
    de: 'Du hast noch keine Freunde. Füge zuerst Freunde über ihre Spieler-ID hinzu.',
    en: 'You have no friends yet. Add friends by their player ID first.',
  },
  nobodyOnline: {
    de: 'Gerade ist keiner deiner Freunde online. Einladungen gelten 60 Sekunden, solange die App geöffnet ist.',
    en: 'None of your friends is online right now. Invitations last 60 seconds while the app is open.',
  },
  more: { de: 'Weitere Freunde · bis zu vier Spieler', en: 'More friends · up to four players' },
} satisfies Record<string, Pair>

/**
 * A presence without an entry here is shown as AWAY. Having an entry doesn't mean that a friend
 * can be ticked: inviteGroup allows that for 'online' alone, not for 'playing'.
 */
const PRESENCE: Record<string, Pair> = {
  online: { de: 'Online', en: 'Online' },
  playing: { de: 'Im Spiel', en: 'In game' },
}
const AWAY: Pair = { de: 'Nicht online', en: 'Not online' }

const friends = () => PetFriends.rows.filter(({ state }) => state === 'accepted')

/**
 * The legend may start empty; inviteGroup finds it again by its tag and rewrites it with every
 * tick.
 */
function group(legend: string): HTMLElement {
  const element = h('fieldset', { cls: 'card social-group' })
  const title = h('legend')
  title.textContent = legend
  element.append(title)
  return element
}

/**
 * The box carries the public_id as its value, so the ticked boxes alone yield the list of guests.
 * The nickname goes in as textContent, which keeps markup in a name plain text.
 */
function tick(friend: FriendRelation, more = ''): { label: HTMLElement; box: HTMLInputElement } {
  const label = h('label', { cls: 'tick' })
  const box = h('input', { type: 'checkbox', value: friend.public_id }) as HTMLInputElement
  const name = h('span')
  name.textContent = friend.nickname
  label.append(box, name)
  if (more) {
    const small = h('small')
    small.textContent = more
    label.append(small)
  }
  return { label, box }
}

/** A view in which an invitation is made up; what the server offers comes first. */
async function beginInvitation(name: SocialView, title: Pair) {
  // begin has to come before the first await: it raises the generation that isShown compares with
  // later.
  const isShown = begin(name)
  const page = shell(tx(title))
  const waits = h('div', { cls: 'social-nobody' }, company('neutral'))
  page.append(
    button(tx(TEXTS.back), () => views.list(), 'ghost back'),
    waits,
  )
  const { modes } = await PetOnlineTransport.configure()
  await PetOnlineProgress.read()
  waits.remove()
  // A player who went elsewhere in the meantime gets null, and the caller stops before it builds
  // controls for a page that has been replaced.
  return isShown() ? { page, modes: modes.filter(mode => own(GAMES, mode)) } : null
}

async function inviteGroup(): Promise<void> {
  const begun = await beginInvitation('invite-group', TEXTS.group)
  if (!begun) return
  const { page, modes } = begun
  // The order of the buttons is that of GROUP_GAMES, not that of the server's answer, and the
  // first one left is chosen to begin with.
  const games = GROUP_GAMES.filter(mode => modes.includes(mode))
  let chosen = games[0] ?? 'cards'

  const gameGroup = group(tx(TEXTS.game))
  const hint = paragraph('', 'social-note')
  const choices = games.map(mode => {
    const choice = button('', () => choose(mode))
    choice.dataset.mode = mode
    return choice
  })
  // The buttons are made without a caption and get it here, so choose has to run once before the
  // page is shown. Each call redraws all of them: the chosen one gets the tick mark and
  // aria-pressed, the others turn into ghosts.
  const choose = (mode: string) => {
    chosen = mode
    for (const choice of choices) {
      const isOn = choice.dataset.mode === mode
      choice.setAttribute('aria-pressed', String(isOn))
      choice.classList.toggle('ghost', !isOn)
      choice.textContent = (isOn ? '✓ ' : '') + gameName(choice.dataset.mode)
    }
    hint.textContent = mode === 'cards' ? tx(TEXTS.cards) : ''
  }
  const row = h('div', { cls: 'button-row' })
  row.append(...choices)
  gameGroup.append(row, hint)
  choose(chosen)

  const all = friends()
  const friendGroup = group('')
  const ticks = all.map(friend => {
    const made = tick(friend, tx(PRESENCE[friend.presence] ?? AWAY))
    made.label.classList.toggle('is-away', friend.presence !== 'online')
    // count sets this again later, but the check for "nobody online" below reads the boxes before
    // count has run for the first time.
    made.box.disabled = friend.presence !== 'online'
    return { ...made, friend }
  })
  friendGroup.append(...ticks.map(({ label }) => label))
  if (!all.length) friendGroup.append(paragraph(tx(TEXTS.noFriends)))
  else if (ticks.every(({ box }) => box.disabled)) friendGroup.append(paragraph(tx(TEXTS.nobodyOnline)))

  const ticked = () => ticks.filter(({ box }) => box.checked)
  const send = button(
    '',
    () =>
      sendInvitation(
        chosen,
        ticked().map(({ box }) => box.value),
      ),
    'mint',
  )
  const count = () => {
    const number = ticked().length
    friendGroup.querySelector('legend')!.textContent = `${tx(TEXTS.choose)}${number}${tx(TEXTS.of)}`
    // At the limit the boxes still empty are locked, while ticked ones stay open so that a guest
    // can be exchanged for another.
    for (const { box, friend } of ticks)
      box.disabled = friend.presence !== 'online' || (number >= MOST_GUESTS && !box.checked)
    send.disabled = !number
    // The player counts too: two ticked friends make "Einladung senden · 3 Spieler".
    send.textContent = number
      ? `${tx(TEXTS.send)} · ${number + 1}${tx(TEXTS.players)}`
      : tx(TEXTS.nobodyChosen)
  }
  for (const { box } of ticks) box.onchange = count
  // Fills the empty legend and the caption of the button, and locks sending while nobody is
  // ticked.
  count()
  page.append(gameGroup, friendGroup, send)
}

async function invite(friend: FriendRelation): Promise<void> {
  const begun = await beginInvitation('invite', TEXTS.together)
  if (!begun) return
  const { page, modes } = begun
  const label = h('label', { cls: 'card social-game' })
  const list = document.createElement('select')
  list.append(...modes.map(mode => new Option(gameName(mode), mode)))
  const title = h('span')
  title.textContent = tx(TEXTS.game)
  label.append(title, list)

  const others = group(tx(TEXTS.more)) as HTMLFieldSetElement
  const ticks = friends()
    .filter(one => one.public_id !== friend.public_id)
    .map(one => tick(one))
  others.append(...ticks.map(one => one.label))
  // Only group games take more than one friend. Ticks are removed when another game is chosen,
  // because send reads the boxes whether they are hidden or not and would otherwise invite friends
  // nobody sees any more.
  const apply = () => {
    const isGroup = GROUP_GAMES.includes(list.value)
    others.hidden = !isGroup || !ticks.length
    others.disabled = !isGroup
    if (!isGroup) for (const { box } of ticks) box.checked = false
  }
  list.onchange = apply
  // Setting up the list fires no change event, so the first game in it needs this call.
  apply()

  const send = async () => {
    const more = ticks.filter(({ box }) => box.checked).map(({ box }) => box.value)
    // The friend for whom the view was opened already takes one of the guests' places, hence >=
    // and not >. With a limit of 3, two more may be ticked and a third one fails. The boxes aren't
    // locked here as in inviteGroup, so the failure is what tells the player, by way of the
    // button's run.
    if (more.length >= MOST_GUESTS) throw new OnlineFailure('PLAYER_COUNT')
    await sendInvitation(list.value, [friend.public_id, ...more])
  }
  page.append(paragraph(friend.nickname, 'social-with'), label, others, button(tx(TEXTS.send), send, 'mint'))
}

export function install(): void {
  views.invite.fill(invite)
  views.inviteGroup.fill(inviteGroup)
}
