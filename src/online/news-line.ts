import { $, h } from '../core/dom'
import './news-line.css'

/** Where news from online stand: below the top bar, and on a lying phone over the middle of the scene. */
export function newsLine(): HTMLElement {
  const before = $('#online-news')
  if (before) return before
  const line = h('div', { id: 'online-news' })
  $('#topbar')?.append(line)
  return line
}
