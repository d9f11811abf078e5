/*
 * Composes a small SVG picture of a dropping from two independent choices. The condition picks the
 * colour of the heap, a word and a sign, and the style picks the mark laid on the heap. Either id
 * may be missing or unknown; the drawing then falls back to a default entry, so a picture comes
 * out in every case. The ids themselves are written into data attributes, where a caller can read
 * which ones were asked for.
 */
import { esc } from '../core/dom'
import { own } from '../core/numbers'

/** The species' marks, drawn on a square of 50 units; `stroke` lines take the mark's colour. */
const MARKS: Record<string, string> = {
  'pebble-paws':
    '<ellipse cx="25" cy="32" rx="11" ry="9"/><circle cx="12" cy="20" r="5"/><circle cx="25" cy="14" r="5.6"/><circle cx="38" cy="20" r="5"/>',
  'fluffy-tuft':
    '<path d="M10 36q-8-10 4-14 2-12 13-9 12-4 14 9 11 4 3 14z"/><path d="M18 28q4-6 8 0M28 26q4-5 8 1" fill="none" stroke="#98704C" stroke-width="3"/>',
  'forest-crag':
    '<path d="M6 40 16 16l7 8 7-16 14 32z"/><path d="M14 34l6-6 5 5 6-8 5 7" fill="none" stroke="#98704C" stroke-width="3"/>',
  'dragon-horn':
    '<path d="M8 40q2-16 17-16t17 16z"/><path d="M13 26Q8 14 14 6q0 10 8 16zM37 26Q42 14 36 6q0 10-8 16z"/>',
  'lotl-drop':
    '<path d="M25 5q15 20 15 28a15 12 0 0 1-30 0Q10 25 25 5z"/><path d="M8 24 2 20M8 30l-7 1M42 24l6-4M42 30l7 1" fill="none" stroke="currentColor" stroke-width="4" stroke-linecap="round"/>',
  'wool-curl':
    '<path d="M7 38q-4-14 8-16Q20 9 30 15q14 0 12 12 5 4 1 11z"/><path d="M14 31q5-6 10 0t11 0" fill="none" stroke="#98704C" stroke-width="3"/>',
  'ghost-wisp':
    '<path d="M10 42V22a15 16 0 0 1 30 0v20l-7-5-8 5-8-5z"/><g fill="#98704C"><circle cx="20" cy="22" r="3"/><circle cx="31" cy="22" r="3"/></g>',
  'raven-feather':
    '<path d="M42 5Q45 32 16 42q-6-24 26-37z"/><path d="M36 12 10 46M30 20l-2-8M24 28l9 1" fill="none" stroke="#98704C" stroke-width="3"/>',
  'spark-burst': '<path d="M25 3l5 14 14-6-7 13 11 7-14 2 2 14-11-9-11 9 2-14-14-2 11-7-7-13 14 6z"/>',
  'moon-crescent': '<path d="M32 6a20 20 0 1 0 12 28A17 17 0 0 1 32 6z"/><circle cx="42" cy="12" r="4"/>',
  'ember-cone':
    '<path d="M26 3q-1 13 10 20a15 15 0 1 1-26 8q0-9 8-14l3 6q-1-11 5-20z"/><path d="M25 25q8 8 3 15h-7q-5-7 4-15z" fill="#98704C"/>',
  'prism-crystal':
    '<path d="M16 42 8 22l10-14 6 10 7-14 12 18-8 20z"/><path d="M18 8l2 34M31 4l-3 38" fill="none" stroke="#98704C" stroke-width="2.6"/>',
  'night-star': '<path d="M25 4l6.5 14 15 2-11 10 3 15-13.5-7.500L11.5 45l3-15-11-10 15-2z"/>',
  'quartz-cluster':
    '<path d="M7 42 5 24l7-7 7 7 2-14 7-7 7 8v14l7-3 5 7-4 13z"/><path d="M12 17v24M28 3v38" fill="none" stroke="#98704C" stroke-width="2.6"/>',
  'shell-coil':
    '<path d="M42 38H22a14 14 0 1 1 13-14 9 9 0 1 1-12-8" fill="none" stroke="currentColor" stroke-width="6.5" stroke-linecap="round"/>',
  'storm-cloud':
    '<path d="M12 28a8 8 0 0 1 0-15Q18 2 28 8q12-2 12 8a7 7 0 0 1 0 12z"/><path d="M15 34l-3 9M25 34l-3 9M35 34l-3 9" fill="none" stroke="currentColor" stroke-width="4" stroke-linecap="round"/>',
  'dream-swirl':
    '<path d="M6 40q1-20 19-20t19 20z"/><path d="M16 36q0-9 9-9t8 7-7 4" fill="none" stroke="#98704C" stroke-width="3"/>',
  'safe-generic': '<path d="M8 40q-2-8 6-9-1-8 6-9 0-7 7-10 0 8 5 10 6 2 5 9 8 2 5 9z"/>',
}

/** What a dropping tells about the pet's life: the colour of its heap, and a sign on it. */
const CONDITIONS: Record<string, { word: string; heap: string; sign: string }> = {
  'fiber-leaf': {
    word: 'fiber',
    heap: '#806640',
    sign: '<path d="M33 15q3-8 10-6-1 8-10 6zM14 22q-8-1-8-8 8 0 8 8z" fill="#8FA66A"/>',
  },
  'sugar-swirl': {
    word: 'sugar',
    heap: '#A66D55',
    sign: '<path d="M12 33q5-4 10 0M31 27q4-4 8 0" fill="none" stroke="#E0B273" stroke-width="2" stroke-linecap="round"/><circle cx="37" cy="33" r="1.6" fill="#F2CF86"/>',
  },
  'sick-soft': {
    word: 'sick',
    heap: '#85805A',
    sign: '<ellipse cx="26" cy="38" rx="22" ry="4" fill="#716A43" opacity=".46"/><path d="M14 26q4-4 8 0t8 0 8 0" fill="none" stroke="#D0C37D" stroke-width="2" stroke-linecap="round"/>',
  },
  'classic-stack': {
    word: 'normal',
    heap: '#98704C',
    sign: '<ellipse cx="20" cy="22" rx="3.5" ry="1.8" fill="#C9A174" opacity=".75"/>',
  },
}

/**
 * One outline serves every condition and only its fill changes. Its flat base lies at y = 39, the
 * middle of the shadow ellipse, so the lower half of the shadow shows beneath it.
 */
const HEAP = 'M6 36q-2-8 6-9-2-8 6-9.500Q18 9 27 5q0 7 5 8.5 6 2 4 9 9 1 8 8 4 8-6 8.500H12Q7 39 6 36z'

/** A dropping: its colour tells how the pet lives, its mark whose it is. */
export function poopSVG({ styleId, conditionId }: { styleId?: string; conditionId?: string }): string {
  // `||` also replaces an empty string, which `??` would keep and write into the attributes as an
  // empty name.
  const style = styleId || 'safe-generic'
  const condition = conditionId || 'classic-stack'
  // An unknown id takes the drawing of the classic entry but keeps its own name in `condition`.
  // For 'toString' the outer attribute says toString and the inner one normal. The lookup goes
  // through `own` because a plain index would find inherited members of the object and skip the
  // fallback.
  const { word, heap, sign } = own(CONDITIONS, condition) ?? CONDITIONS['classic-stack']
  const mark = own(MARKS, style) ?? MARKS['safe-generic']
  // Order matters here: shadow, heap, ridges, mark, sign, each over the one before. The mark's
  // square of 50 units shrinks to 22.5 and covers 14 to 36.5 across and 13 to 35.5 down. Its group
  // sets `fill` for plain shapes and `color` for the lines drawn in currentColor, so both have to
  // change together. The ids pass through `esc` because they come from the caller, while mark and
  // sign are markup from the tables above and must go in unescaped.
  return `<svg viewBox="0 0 52 44" data-poop-style="${esc(style)}" data-poop-condition="${esc(condition)}" aria-hidden="true"><ellipse cx="26" cy="39" rx="20" ry="3" fill="#2A1E18" opacity=".16"/><path d="${HEAP}" fill="${heap}" stroke="#664D3B" stroke-opacity=".38" stroke-width="1.2"/><path d="M14 29q9 5 22-1M19 20q7 4 15-1" fill="none" stroke="#E2BB8B" stroke-width="1.6" stroke-linecap="round" opacity=".5"/><g data-poop-species-mark="${esc(style)}" transform="translate(14 13) scale(.45)" fill="#F0CEA0" color="#F0CEA0" opacity=".82">${mark}</g><g data-poop-condition="${word}">${sign}</g></svg>`
}
