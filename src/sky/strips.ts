import { PetArt } from '../art/painted/pictures'
import { h } from '../core/dom'
import { BEAT } from '../core/motion'

/** A strip of small pictures behind a window as large as one of them. */
export interface Strip {
  window: HTMLElement
  strip: HTMLElement
  shown: string
  /** Where its window was put last, and how clearly it is seen. */
  place: string
  turning: Animation | null
}

export function hangStrip(name: string): Strip {
  const strip = h('b')
  const window = h('i', { 'data-ambient-part': name })
  window.append(strip)
  return { window, strip, shown: '', place: '', turning: null }
}

/** What nobody sees must not turn: the page would look after it in every picture. */
export function hideStrip(one: Strip): void {
  one.window.hidden = true
  one.turning?.cancel()
  Object.assign(one, { shown: '', turning: null })
}

/** Which pictures of a film are seen one after another, for so many beats each. */
export interface Turn {
  film: string
  frames: readonly number[]
  beats?: number
}

/** Shows one picture, or several in turn: then the browser changes them, and the page has nothing to do. */
export function showStrip(one: Strip, { film, frames, beats = 1 }: Turn, width: number): void {
  const shown = [film, frames, beats, width].join('|')
  const atlas = PetArt.record(film)?.atlas
  if (!atlas || shown === one.shown) return
  one.shown = shown
  one.window.style.width = one.window.style.height = `${width}px`
  const { style } = one.strip
  style.width = `${atlas.columns * width}px`
  style.backgroundImage = `url(${PetArt.url(film)})`
  const shifts = frames.map(frame => `translateX(${(-frame * width).toFixed(1)}px)`)
  style.transform = shifts[0]
  one.turning?.cancel()
  one.turning = null
  if (shifts.length === 1) return
  one.turning = one.strip.animate(
    { transform: [...shifts, shifts[0]], easing: 'steps(1)' },
    { duration: shifts.length * beats * BEAT, iterations: Number.POSITIVE_INFINITY },
  )
  // In step with all that moves slowly
  one.turning.startTime = 0
}
