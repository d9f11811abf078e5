/*
 * Draws the one open conversation and sends what is typed. Opening, reading and sending change
 * PetChat, and renderMessages then brings the log in line with it while keeping rows and scroll
 * position. The text in the field has a client id in the draft, so sending it again after a
 * failure stays the same message; the draft is let go once that message is sent. Sending waits for
 * the conversation to be opened, and after a wait the view is checked before it is touched.
 */
import { $, h } from '../../core/dom'
import { uuid } from '../../core/ids'
import { type Pair, tx } from '../../core/texts'
import { company } from '../company'
import { paragraph } from '../controls'
import { type ChatMessage, type PendingMessage, PetChat } from './chat-client'
import { PetFriends } from './friends-client'
import { inboxClient } from './inbox-client'
import {
  begin,
  button,
  failureShown,
  friendsAreShown,
  run,
  shell,
  status,
  statusRevision,
  view,
  views,
  watchView,
} from './screen'

const TEXTS = {
  back: { de: 'Zurück zu Freunden', en: 'Back to friends' },
  older: { de: 'Ältere Nachrichten', en: 'Older messages' },
  message: { de: 'Nachricht', en: 'Message' },
  yours: { de: 'Deine Nachricht …', en: 'Your message …' },
  send: { de: 'Senden', en: 'Send' },
  note: {
    de: 'Privater Textchat · Beim nächsten Öffnen oder nach Verbindungsabbruch ist der Chat leer. Beide Freunde müssen online sein.',
    en: 'Private text chat · Reopening or losing the connection clears the chat. Both friends must be online.',
  },
  retry: { de: 'Erneut senden', en: 'Retry' },
} satisfies Record<string, Pair>

const DELIVERY: Record<string, Pair> = {
  accepted: { de: 'Gesendet', en: 'Sent' },
  sent: { de: 'Gesendet', en: 'Sent' },
  sending: { de: 'Wird gesendet …', en: 'Sending …' },
  failed: { de: 'Nicht gesendet', en: 'Not sent' },
}

/** So near to its end the log follows what comes. */
const NEAR = 60

/**
 * With a height of 1000, 400 of it visible and scrolled to 550, 50 remain and the log follows; at
 * 540 it is exactly 60 and it doesn't.
 */
const endsNear = ({ scrollHeight, scrollTop, clientHeight }: Element) =>
  scrollHeight - scrollTop - clientHeight < NEAR

const log = () => (view === 'chat' ? $('#scr-friends .social-messages') : null)
const writing = () => $<HTMLTextAreaElement>('#scr-friends .social-send textarea')

/** With whom this player writes. */
let friendId = ''

/**
 * What stands in the field outlives the line and the screen. Sent again it is still the same message: the other one
 * gets it once, whatever became of the first answer.
 */
let draft: { owner: string; friend: string; text: string; clientId: string } | null = null

/**
 * Gives the client id for this text. "Hi" sent twice keeps its id, while "Hi!" gets a new one, and
 * so does going back to "Hi", since only the latest draft is held.
 */
function keepDraft(text: string): string {
  const [owner, friend] = [PetFriends.key(), friendId]
  const isSame = draft?.owner === owner && draft.friend === friend && draft.text === text
  if (!draft || !isSame) draft = { owner, friend, text, clientId: uuid() }
  return draft.clientId
}

const draftFor = (friend: string): string =>
  draft?.owner === PetFriends.key() && draft.friend === friend ? draft.text : ''

/** A message has arrived: the same words again are another one. */
function forgetDraft(clientId: string): void {
  // Compared by id, because the player may have typed the next message while this one was on its
  // way.
  if (draft?.clientId === clientId) draft = null
}

/** The conversation is being opened; who is quicker than that waits. */
let opening: Promise<unknown> = Promise.resolve()

type Delivery = 'accepted' | PendingMessage['status']

function drawRow(
  row: HTMLElement,
  text: string,
  own: boolean,
  delivery: Delivery,
  entry?: PendingMessage,
): void {
  row.classList.toggle('own', own)
  const mark = `${delivery} ${text}`
  // A retry turns the mark from "failed Hi" into "sending Hi", which rebuilds the row without its
  // button. An unchanged mark leaves the row's content alone.
  if (row.dataset.drawn === mark) return
  row.dataset.drawn = mark
  row.dataset.deliveryStatus = delivery
  row.replaceChildren(paragraph(text))
  if (!own) return
  const state = h('small')
  state.textContent = tx(DELIVERY[delivery])
  row.append(state)
  if (entry && delivery === 'failed') row.append(button(tx(TEXTS.retry), () => retryMessage(entry), 'ghost'))
}

/** Draws the log; rows stay, so that reading isn't disturbed. */
function renderMessages(follow = true): void {
  const place = log()
  if (!place) return
  // Measured before anything is added: afterwards a new message could have pushed the end out of
  // reach.
  const isAtEnd = endsNear(place)
  const rows = new Map(
    [...place.children].map(row => [(row as HTMLElement).dataset.message, row as HTMLElement]),
  )
  const drawn: HTMLElement[] = []
  const rowOf = (key: string) => {
    const row = rows.get(key) ?? h('article', { cls: 'social-message', 'data-message': key })
    drawn.push(row)
    return row
  }
  // An own message that the server has confirmed isn't drawn a second time from the pending ones.
  const sent = new Set<string>()
  for (const { id, client_id: clientId, body, own } of PetChat.messages as ChatMessage[]) {
    if (own) sent.add(clientId)
    drawRow(rowOf(`m${id}`), String(body), own === true, 'accepted')
  }
  for (const entry of PetChat.pending.values())
    if (!sent.has(entry.clientId)) drawRow(rowOf(`p${entry.clientId}`), entry.text, true, entry.status, entry)
  const { top } = place.getBoundingClientRect()
  // The first row that was there before and still reaches below the log's upper edge. If older
  // messages push it from 120 down to 620, the log is scrolled by 500 to make up for it.
  const read = drawn.find(row => row.isConnected && row.getBoundingClientRect().bottom > top)
  const readAt = read?.getBoundingClientRect().top ?? 0
  const isSame =
    drawn.length === place.childElementCount && drawn.every((row, i) => row === place.children[i])
  if (!isSame) place.replaceChildren(...drawn)
  $('#scr-friends .social-older')?.classList.toggle('hidden', !PetChat.before)
  if (follow && isAtEnd) place.scrollTop = place.scrollHeight
  // What is being read stays where it was, whatever comes and goes above it
  else if (read) place.scrollTop += read.getBoundingClientRect().top - readAt
  requestAnimationFrame(markVisibleMessages)
}

/** What the player has before the eyes counts as read. */
function markVisibleMessages(): void {
  const place = log()
  const { conversation } = PetChat
  if (!place || !conversation || !friendsAreShown() || document.hidden) return
  const { top, bottom, width, height } = place.getBoundingClientRect()
  if (!width || !height) return
  // Only the part of the log inside the window counts: from -40 to 700 in a window 600 high leaves
  // 0 to 600.
  const [from, to] = [Math.max(0, top), Math.min(innerHeight, bottom)]
  const seen = [...place.children].filter(row => {
    const box = row.getBoundingClientRect()
    return box.bottom > from && box.top < to
  })
  // The row key loses its leading letter here, so "m17" is reported as 17.
  inboxClient.read(
    conversation,
    seen.map(row => (row as HTMLElement).dataset.message!.slice(1)),
  )
}

async function send(): Promise<void> {
  const field = writing()
  const isShown = watchView()
  const text = field?.value ?? ''
  // This never throws, as openChat catches the failure for it. If opening failed, there is no
  // conversation and PetChat.send refuses.
  await opening
  if (!isShown()) return
  const clientId = keepDraft(text)
  const sending = PetChat.send(text, clientId)
  // PetChat.send enters the message as pending before its first wait, so the row already appears
  // as being sent.
  renderMessages()
  await sending
  // Comes before the check of the view: the message has arrived even if the player has left, and
  // mustn't come back into the field.
  forgetDraft(clientId)
  if (!isShown()) return
  if (field?.value === text) field.value = ''
  renderMessages()
  field?.form?.querySelector('button')?.scrollIntoView({ block: 'nearest' })
}

/** Sends a message once more; it stays one message. */
async function retryMessage(entry: PendingMessage): Promise<void> {
  const [isShown, { conversation }, field] = [watchView(), PetChat, writing()]
  // This is the text in the field right now, and hides the module's draft inside this method.
  const draft = field?.value
  const said = statusRevision
  // Comparing the text isn't enough: words changed and typed again look the same but are a new
  // message, which must stay in the field.
  let isEdited = false
  const edited = () => {
    isEdited = true
  }
  const isSame = () => isShown() && PetChat.conversation === conversation && view === 'chat'
  field?.addEventListener('input', edited)
  try {
    const sending = PetChat.send(entry.text, entry.clientId)
    renderMessages()
    await sending
    forgetDraft(entry.clientId)
    if (!isSame()) return
    // The text that failed still stood in the field
    if (field?.isConnected && !isEdited && field.value === draft && draft?.trim() === entry.text)
      field.value = ''
    // Clears the old failure only if nothing else has been written to the status line since the
    // retry began.
    if (statusRevision === said) status('')
    renderMessages()
  } catch (failure) {
    if (isSame()) throw failure
  } finally {
    field?.removeEventListener('input', edited)
  }
}

async function readOlder(): Promise<void> {
  const isShown = watchView()
  await PetChat.read(true)
  if (isShown()) renderMessages(false)
}

/** Reads what is new; a friendship that has ended ends the chat. */
export async function readChat(isShown: () => boolean): Promise<void> {
  // Goes by the rows as last fetched, so the caller refreshes PetFriends first.
  const isFriend = PetFriends.rows.some(one => one.public_id === friendId && one.state === 'accepted')
  if (!isFriend) {
    PetChat.clear()
    await views.list()
    return
  }
  await PetChat.read()
  if (isShown()) renderMessages()
}

function sendForm(): HTMLElement {
  const form = h('form', { cls: 'social-send' })
  const field = h('textarea', {
    rows: 3,
    maxlength: 1000,
    'aria-label': tx(TEXTS.message),
    placeholder: tx(TEXTS.yours),
  }) as HTMLTextAreaElement
  const go = button(tx(TEXTS.send), send, 'mint')
  field.value = draftFor(friendId)
  field.oninput = () => keepDraft(field.value)
  field.onkeydown = event => {
    // Enter sends only where the main pointer can hover; on touch devices it starts a new line, as
    // Shift+Enter does everywhere. While an input method is composing, Enter belongs to that.
    if (event.key !== 'Enter' || event.shiftKey || event.isComposing || !matchMedia('(hover: hover)').matches)
      return
    event.preventDefault()
    go.click()
  }
  form.onsubmit = event => {
    event.preventDefault()
    go.click()
  }
  form.append(field, go)
  return form
}

async function openChat(friend: { public_id: string; nickname: string }): Promise<void> {
  const isShown = begin('chat')
  friendId = friend.public_id
  const page = shell(String(friend.nickname))
  page.classList.add('social-chat')
  const older = button(tx(TEXTS.older), readOlder, 'ghost social-older hidden')
  const messages = h('div', { cls: 'card social-messages', role: 'log', 'aria-live': 'polite', tabindex: 0 })
  // Remembered from the last scroll, because after the log has shrunk it is too late to measure:
  // from 400 to 150 high, 250 would already be missing at the end.
  let isAtEnd = true
  messages.onscroll = () => {
    isAtEnd = endsNear(messages)
    markVisibleMessages()
  }
  // The keyboard comes up: what was said last stays in sight
  new ResizeObserver(() => {
    if (isAtEnd) messages.scrollTop = messages.scrollHeight
  }).observe(messages)
  const back = button(tx(TEXTS.back), () => views.list(), 'ghost back')
  const quiet = h('div', { cls: 'card social-quiet' }, company('happy'))
  page.append(back, older, messages, quiet, sendForm(), paragraph(tx(TEXTS.note), 'social-note'))
  await run(async () => {
    const opened = PetChat.open(friend.public_id)
    // The caught copy is only for send to wait on; the original is awaited below, so that run
    // still learns of a failure.
    opening = opened.catch(() => {})
    await opened
    if (isShown()) renderMessages()
  })
}

export function install(): void {
  views.chat.fill(openChat)
  // A failed send leaves its method before the log is drawn again, so the row gets its failed
  // state and the retry button here.
  failureShown.on(() => renderMessages())
}
