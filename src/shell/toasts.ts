import { ic } from '../art/icons/interface'
import { $, h } from '../core/dom'
import { slot } from '../core/seams'
import { dockIsOpen, placeToasts } from './clearances'
import { dialogIsOpen } from './dialog'
import { sideways } from './layout'
import './toasts.css'

const SHOWN = 2400
const FADE = 400
const WATCH = 400
const REPLAY = 900

/** Whether a running game keeps notices back; the games fill it. */
export const toastsHeld = slot(() => false)

let waiting: [string, string?][] = []
let watcher = 0

function hold(message: string, icon?: string): void {
  waiting = [...waiting, [message, icon] as [string, string?]].slice(-3)
  watcher ||= window.setInterval(() => {
    if (toastsHeld()) return
    clearInterval(watcher)
    watcher = 0
    const due = waiting
    waiting = []
    due.forEach(([text, sign], i) => {
      setTimeout(() => toast(text, sign), i * REPLAY)
    })
  }, WATCH)
}

function fade(toast: HTMLElement): void {
  if (toast.dataset.fading) return
  toast.dataset.fading = '1'
  toast.classList.add('fading')
  setTimeout(() => toast.remove(), FADE)
}

function toastLimit(): number {
  const alone = sideways() || $('#game')?.classList.contains('on') || dockIsOpen()
  return alone ? 1 : 3
}

/** Upright, an open care dock must not be covered: the notices move up above it. */
function clearOfDock(area: HTMLElement): void {
  area.style.top = ''
  if (!dockIsOpen() || sideways()) return
  const free = ($('#dock')?.getBoundingClientRect().top ?? 0) - 4
  const { bottom, height } = area.getBoundingClientRect()
  if (bottom > free) area.style.top = `${Math.max(4, free - height)}px`
}

/** A short notice. The message is markup: escape names and other outside text. */
export function toast(message: string, icon?: string): void {
  // A dialog covers the game anyway, and what is said now may answer a tap in it
  if (toastsHeld() && !dialogIsOpen()) {
    hold(message, icon)
    return
  }
  const area = $('#toasts')
  if (!area) return
  placeToasts()
  const element = h('div', { cls: 'toast' }, `${icon ? ic(icon) : ''}<span>${message}</span>`)
  // Said again, it takes the place of what still stands there
  for (const same of [...area.children]) if (same.innerHTML === element.innerHTML) same.remove()
  area.append(element)
  setTimeout(fade, SHOWN, element)
  const shown = [...area.children] as HTMLElement[]
  for (const old of shown.slice(0, Math.max(0, shown.length - toastLimit()))) fade(old)
  clearOfDock(area)
}
