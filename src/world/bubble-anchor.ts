import { type Box, careButtons, seenBoxes } from '../care/home/boxes'
import { anchorBubble, headZone } from '../care/home/head-zone'
import { $, $$ } from '../core/dom'
import { atRest, homeDrawn } from '../shell/home-refresh'
import { sideways } from '../shell/layout'
import { type Area, bubbleSpot, type Size, type Spot, type Surroundings } from './bubble-spot'
import { petLeft } from './roaming'
import { isAccompanied, petPlaced } from './roaming-frame'
import './bubble-anchor.css'

const ROUND = '#photobtn, #expbtn, #nestbtn'
const PLACES = '#areachips > *'

let pet: Box | null = null

/** What lies around, as it was when something there last changed. */
let around: Omit<Surroundings, 'pet'> | null = null

/** Where the stage lies between the bars, and how far its lower edge is from the page's. */
const frame = { left: 0, bottom: 0, below: 0 }

const onStage = ({ left, right, top, bottom }: Box): Area => ({
  left: left - frame.left,
  right: right - frame.left,
  low: frame.bottom - bottom,
  high: frame.bottom - top,
})

const areasOf = (selector: string) => seenBoxes(selector).map(onStage)

const PADDING = 32

/** The bubble no wider than that, drawn close around its lines. */
function drawClose(bubble: HTMLElement, width?: number): Size {
  bubble.style.width = ''
  bubble.style.maxWidth = width ? `${width}px` : ''
  const words = new Range()
  words.selectNodeContents(bubble)
  const lines = [...words.getClientRects()].map(line => line.width)
  // It may just be growing: only the shares of its drawn width hold
  const share = Math.max(0, ...lines) / (bubble.getBoundingClientRect().width || 1)
  const close = lines.length > 1 ? share * bubble.offsetWidth + PADDING + 3 : bubble.offsetWidth + 1
  const w = Math.min(bubble.offsetWidth + 1, Math.ceil(close))
  return { w, h: bubble.offsetHeight }
}

/** How large the bubble is at a width; each is measured once as long as it says the same. */
function bubbleSizes(bubble: HTMLElement): (width?: number) => Size {
  const known = new Map<number | undefined, Size>()
  return asked => {
    const width = asked && Math.floor(asked / 8) * 8
    if (!known.has(width)) {
      const { width: before, maxWidth } = bubble.style
      known.set(width, drawClose(bubble, width))
      Object.assign(bubble.style, { width: before, maxWidth })
    }
    return known.get(width)!
  }
}

function look(): void {
  const bubble = $('#bubble')
  const answers = $('#qachips')
  const stage = $('#stage')?.getBoundingClientRect()
  around = null
  if (!answers) freeButtons()
  if (!stage?.width || !bubble || !(bubble.classList.contains('on') || answers)) return
  const [bar] = seenBoxes('#topbar')
  const [nav] = seenBoxes('#nav')
  const top = Math.max(stage.top, bar?.bottom ?? 0)
  frame.left = stage.left
  frame.bottom = nav && !sideways() ? Math.min(stage.bottom, nav.top) : stage.bottom
  frame.below = stage.bottom - frame.bottom
  around = {
    stage: { w: stage.width, h: frame.bottom - top },
    bubble: bubbleSizes(bubble),
    answers: answers && { w: answers.offsetWidth, h: answers.offsetHeight },
    bars: areasOf('#stats')[0] ?? null,
    nav: nav && sideways() ? onStage(nav) : null,
    sides: areasOf(ROUND),
    places: areasOf(PLACES),
    care: careButtons().map(onStage),
    roomy: innerWidth > 700,
  }
}

let written = ''

/** The buttons below the answers step back while the question lasts. */
function clearAnswers({ x, high }: NonNullable<Spot['answers']>, { w, h }: Size): void {
  let any = false
  for (const button of $$(`${PLACES}, ${ROUND}`)) {
    const { left, right, low, high: top } = onStage(button.getBoundingClientRect())
    const [mx, my] = [(left + right) / 2, (low + top) / 2]
    const covered = Math.abs(mx - x) < w / 2 && my < high && my > high - h
    button.classList.toggle('qaback061', covered)
    any ||= covered
  }
  $('#stage')!.classList.toggle('qa061', any)
}

/** No question is open: every button is back. */
function freeButtons(): void {
  $('#stage')?.classList.remove('qa061')
  $('#stage')?.style.removeProperty('--question-bottom')
  for (const button of $$('.qaback061')) button.classList.remove('qaback061')
}

const px = (value: number) => `${value.toFixed(1)}px`

function write(spot: Spot): void {
  const bubble = $('#bubble')!
  const { x, low, under, over, yields, besidePlaces, width, answers } = spot
  const middle = (pet!.left + pet!.right) / 2 - frame.left
  bubble.style.setProperty('--bubx', px(x))
  bubble.style.setProperty('--bubb', px(low + frame.below))
  const { w } = around!.bubble(width ?? undefined)
  const half = w / 2
  bubble.style.setProperty('--tail-x', px(Math.max(26 - half, Math.min(half - 26, middle - x))))
  const rest = JSON.stringify([under, over, yields, besidePlaces, w, width, answers])
  if (rest === written) return
  written = rest
  // Unlike `add`, it is no change, and no news to who watches the bubble, when it was there already
  bubble.classList.toggle('anchored', true)
  bubble.classList.toggle('under', under)
  bubble.classList.toggle('over061', over)
  bubble.classList.toggle('yield06', yields)
  bubble.style.width = px(w)
  bubble.style.maxWidth = width ? px(Math.floor(width / 8) * 8) : ''
  if (besidePlaces) bubble.dataset.chipsLeft063 = '1'
  else delete bubble.dataset.chipsLeft063
  const chips = $('#qachips')
  if (!answers || !chips || !around!.answers) {
    freeButtons()
    return
  }
  chips.style.left = px(answers.x)
  chips.style.bottom = px(answers.high - around!.answers.h + frame.below)
  $('#stage')!.style.setProperty('--question-bottom', px(low + frame.below))
  clearAnswers(answers, around!.answers)
}

function anchor(): void {
  if (pet && around) write(bubbleSpot({ ...around, pet: onStage(pet) }))
}

/** The pet is not there to point at: words stand at their usual place. */
function release(): void {
  pet = null
  written = ''
  const bubble = $('#bubble')
  if (!bubble) return
  bubble.classList.remove('anchored', 'over061', 'under', 'yield06')
  for (const name of ['--bubx', '--bubb', '--tail-x', 'width', 'max-width']) bubble.style.removeProperty(name)
  for (const side of ['left', 'bottom']) $('#qachips')?.style.removeProperty(side)
  freeButtons()
}

const OFTEN = 400
let zoned = 0

export function install(): void {
  anchorBubble.fill(() =>
    atRest(() => {
      look()
      anchor()
    }),
  )
  petPlaced.on(box => {
    pet = box
    if (!around) return
    anchor()
    // Other notices keep clear of the words, wherever the pet carries them
    if (performance.now() - zoned < OFTEN) return
    zoned = performance.now()
    headZone()
  })
  isAccompanied.layer(inner => () => around !== null || inner())
  homeDrawn.on(look)
  petLeft.on(release)
}
