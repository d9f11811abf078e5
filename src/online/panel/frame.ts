import { ic } from '../../art/icons/interface'
import { esc, h, plain } from '../../core/dom'
import { event, slot } from '../../core/seams'
import { LANG, type Pair, t, tx } from '../../core/texts'
import { cover, uncover } from '../../shell/cover'
import { company } from '../company'
import { buttonMaker, paragraph, runOnce } from '../controls'
import { errorText } from '../errors'
import { PetOnlineIdentity } from '../identity'
import type { OnlineProgress } from '../match-options'
import { copyPlayerId } from '../player-id'
import './panel.css'

/** Under this name the panel covers the game. */
const NAME = 'online panel'

const TEXTS = {
  close: { de: 'Schließen', en: 'Close' },
  id: { de: 'Deine Spieler-ID: ', en: 'Your player ID: ' },
  noId: { de: 'Dein Profil · getrennte Online-Identität', en: 'Your profile · separate online identity' },
  copy: { de: 'ID kopieren', en: 'Copy ID' },
  copied: { de: 'Spieler-ID kopiert.', en: 'Player ID copied.' },
  again: { de: 'Noch einmal versuchen', en: 'Try again' },
} satisfies Record<string, Pair>

/** Where the views lead to each other; each is filled by the file that draws it. */
export const views = {
  /** Asks anew who is signed in, and goes on from there. */
  entry: slot(async (): Promise<void> => {}),
  play: slot(async (_known?: OnlineProgress, _game?: string): Promise<void> => {}),
  friends: slot(async (): Promise<void> => {}),
  backup: slot(async (): Promise<void> => {}),
  account: slot(async (): Promise<void> => {}),
  players: slot(async (): Promise<void> => {}),
  match: slot(async (_matchId: string): Promise<void> => {}),
}

type Tab = 'play' | 'friends' | 'backup' | 'account'

const TABS: [Tab, icon: string, name: Pair][] = [
  ['play', 'gamepad', { de: 'Spielen', en: 'Play' }],
  ['friends', 'social-friends', { de: 'Freunde', en: 'Friends' }],
  ['backup', 'download', { de: 'Sicherung', en: 'Backup' }],
  ['account', 'lock', { de: 'Konto', en: 'Account' }],
]

const NOTICE_LASTS = 15_000

interface Panel {
  root: HTMLElement
  identity: HTMLElement
  status: HTMLElement
  body: HTMLElement
  /** What stands there while no view does. */
  still: HTMLElement
}

export let panel: Panel | null = null

/** Counts the views. */
let view = 0

/** Whoever waits for an answer asks afterwards whether the player still looks at the same view. */
export function watchView(): () => boolean {
  const shown = view
  return () => panel !== null && view === shown
}

let notice = { text: '', until: 0 }

/** Another view takes the place of the one before, or the panel closes. */
export const viewLeft = event()

export const message = (text: string): void => {
  if (panel) panel.status.textContent = text
}

/** Says something that a change of view mustn't wipe away. */
export function tellNotice(text: string): void {
  notice = { text, until: Date.now() + NOTICE_LASTS }
  message(text)
}

/** Whatever goes wrong stands in the status line afterwards; when the sign-in ended meanwhile, only that matters. */
export function run(action: () => unknown, control?: HTMLButtonElement | HTMLSelectElement): Promise<void> {
  const wasIn = PetOnlineIdentity.isIn
  return runOnce(action, control, async failure => {
    if (wasIn && PetOnlineIdentity.hasLostSignIn) await views.entry()
    else message(errorText(failure))
  })
}

export const button = buttonMaker(run)

/** A card of the view, with words that may come from anybody. */
export function section(title: string, text = ''): HTMLElement {
  const element = h('section', { cls: 'card' })
  const heading = h('h2', { tabindex: -1 })
  heading.textContent = title
  element.append(heading)
  if (text) element.append(paragraph(text))
  panel?.body.append(element)
  return element
}

function labelled<E extends HTMLElement>(label: string, control: E): { label: HTMLElement; control: E } {
  const element = h('label')
  const words = h('span')
  words.textContent = label
  element.append(words, control)
  return { label: element, control }
}

const EYES = [
  { text: { de: 'Anzeigen', en: 'Show' }, name: { de: 'Passwort anzeigen', en: 'Show password' }, line: '' },
  {
    text: { de: 'Verbergen', en: 'Hide' },
    name: { de: 'Passwort verbergen', en: 'Hide password' },
    line: '<path d="M4 20 20 4"/>',
  },
] satisfies { text: Pair; name: Pair; line: string }[]

/** Lets the player see what was typed. */
function eyeFor(input: HTMLInputElement): HTMLElement {
  const eye = h('button', { type: 'button', cls: 'btn ghost eye' })
  const draw = () => {
    const isShown = input.type === 'text'
    const { text, name, line } = EYES[Number(isShown)]
    eye.innerHTML = `<svg viewBox="0 0 24 24"><path d="M2 12c5-8 15-8 20 0-5 8-15 8-20 0Z"/><circle cx="12" cy="12" r="3.4"/>${line}</svg><span>${tx(text)}</span>`
    eye.setAttribute('aria-pressed', String(isShown))
    eye.setAttribute('aria-label', tx(name))
  }
  eye.onclick = () => {
    input.type = input.type === 'text' ? 'password' : 'text'
    draw()
    input.focus()
  }
  draw()
  return eye
}

/** A field with its name above it. */
export function field(label: string, type = 'text', more: Record<string, string | number> = {}) {
  const isSecret = type === 'password'
  const input = h('input', { type, maxlength: isSecret ? 128 : 254, autocomplete: 'off', ...more })
  const found = labelled(label, input as HTMLInputElement)
  if (!isSecret) return found
  const row = h('div', { cls: 'secret' })
  row.append(found.label, eyeFor(found.control))
  return { label: row, control: found.control }
}

export function select(label: string, items: readonly (readonly [value: string, name: string])[]) {
  const element = document.createElement('select')
  element.append(...items.map(([value, name]) => new Option(name, value)))
  return labelled(label, element)
}

/** A line with words on the left and what can be done with them on the right. */
export function row(text: string, ...controls: HTMLElement[]): HTMLElement {
  const element = h('div', { cls: controls.length > 1 ? 'online-row answers' : 'online-row' })
  const words = h('span')
  words.textContent = text
  element.append(words, ...controls)
  return element
}

/** Where a list would be, if there were something in it. */
export function empty(text: string): HTMLElement {
  const element = h('div', { cls: 'online-empty' }, company('sleepy'))
  element.append(paragraph(text))
  return element
}

/** Fills the place of a view that isn't there: while it is being fetched, and when that failed. */
export function standStill(retry: (() => unknown) | null, isWaiting = false): void {
  if (!panel) return
  panel.still.innerHTML = company(isWaiting ? 'neutral' : 'sad')
  panel.still.classList.toggle('is-waiting', isWaiting)
  if (retry) panel.still.append(button(tx(TEXTS.again), retry, 'mint'))
}

/** Begins a view: what stood there is gone, and nothing that was on its way may come back to it. */
export function reset(): () => boolean {
  const hadFocus = panel?.body.contains(document.activeElement)
  viewLeft()
  view++
  panel?.root.classList.remove('is-match')
  panel?.body.replaceChildren()
  message(Date.now() < notice.until ? notice.text : '')
  // Whoever walks by keyboard or listens goes on at the top of the new view
  if (hadFocus) queueMicrotask(() => panel?.body.querySelector('h2')?.focus({ preventScroll: true }))
  panel?.root.scrollTo(0, 0)
  return watchView()
}

async function copyId(publicId: string): Promise<void> {
  try {
    await copyPlayerId(publicId)
    message(tx(TEXTS.copied))
  } catch {
    const id = panel?.identity.querySelector('b')
    if (id) getSelection()?.selectAllChildren(id)
    message(plain(t('copy_manual')))
  }
}

/** Whoever wants to be found tells this to friends. */
export function drawIdentity(): void {
  if (!panel) return
  const { publicId } = PetOnlineIdentity.identity
  const words = h('span')
  words.textContent = publicId ? tx(TEXTS.id) : tx(TEXTS.noId)
  panel.identity.replaceChildren(words)
  if (!publicId) return
  const id = h('b')
  id.textContent = publicId
  words.append(id)
  panel.identity.append(button(tx(TEXTS.copy), () => copyId(publicId), 'ghost'))
}

/** Marks the tab whose view is shown. */
export function markTab(name: Tab | null): void {
  for (const tab of panel?.root.querySelectorAll<HTMLElement>('nav button') ?? []) {
    if (tab.dataset.onlineView === name) tab.setAttribute('aria-current', 'page')
    else tab.removeAttribute('aria-current')
  }
}

export function buildPanel(close: () => unknown): void {
  const root = h('div', {
    id: 'pet-online011',
    role: 'dialog',
    'aria-modal': 'true',
    'aria-label': 'Zibbo Online',
    tabindex: -1,
    lang: LANG,
  })
  const header = h('header', {}, `<h1>${ic('globe')}Zibbo Online</h1>`)
  header.append(button(tx(TEXTS.close), close, 'ghost'))
  const identity = h('p', { cls: 'online-player-id' })
  const nav = h('nav')
  nav.append(
    ...TABS.map(([name, icon, label]) => {
      const tab = button('', () => views[name](), 'tab')
      tab.dataset.onlineView = name
      tab.innerHTML = `${ic(icon)}<span>${esc(tx(label))}</span>`
      return tab
    }),
  )
  const status = h('p', { cls: 'online-status', role: 'status', 'aria-live': 'polite' })
  const body = h('div', { cls: 'online-body' })
  const still = h('div', { cls: 'online-still' })
  const column = h('div', { cls: 'online-column' })
  column.append(header, identity, nav, status, body, still)
  root.append(column)
  document.body.append(root)
  panel = { root, identity, status, body, still }
  cover(NAME)
  drawIdentity()
}

export function removePanel(): void {
  panel?.root.remove()
  panel = null
  uncover(NAME)
}

/** Hides the panel while the player answers a question of the game below it; answers how to come back. */
export function stepAside(): () => void {
  const root = panel?.root
  if (root) root.hidden = true
  uncover(NAME)
  return () => {
    if (root) root.hidden = false
    if (root?.isConnected) cover(NAME)
    root?.focus({ preventScroll: true })
  }
}
