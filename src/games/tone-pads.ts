import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/sound'
import { $$ } from '../core/dom'
import { type Pair, tx } from '../core/texts'
import { closePortrait } from '../shell/portrait-frame'
import { activePet } from '../state/game-state'

const PAD = { de: 'Ton', en: 'Tone' } satisfies Pair

export const PAD_COLOURS = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC']
const TONES = ['pad0', 'pad1', 'pad2', 'pad3'] as const

export const playTone = (pad: number) => void sfx(TONES[pad])

/** Four keys, each with its colour and its tone. */
export function tonePads(inside = ''): string {
  const pads = PAD_COLOURS.map(
    (colour, i) =>
      `<button type="button" data-p="${i}" aria-label="${tx(PAD)} ${i + 1}" style="--pad:${colour}">${inside}</button>`,
  )
  return `<div class="pads">${pads.join('')}</div>`
}

/** They sound as soon as a finger is down. */
export function onPad(press: (pad: number) => void): void {
  for (const pad of $$('#gamedom [data-p]')) {
    const act = () => press(Number(pad.dataset.p))
    pad.onpointerdown = act
    pad.onclick = event => {
      if (!event.detail) act()
    }
  }
}

const LIT = { opacity: 1, scale: 1.07, filter: 'brightness(1.12) drop-shadow(0 0 18px var(--pad))' }

/** A pad lights up and sounds; the same one twice is seen twice. */
export function glowPad(root: HTMLElement, pad: number, ms: number): void {
  root.querySelector(`[data-p="${pad}"]`)?.animate([LIT, { ...LIT, offset: 0.75 }], { duration: ms * 1.33 })
  playTone(pad)
}

/** The pet as a baby that listens. */
export function babyFace(place: HTMLElement | null, emotion: string): void {
  if (!place) return
  const species = activePet()?.species ?? 'mopsi'
  place.innerHTML = petSVG({ species, stage: 'baby', emotion, uid: 'listener' })
  closePortrait(place.firstElementChild as SVGSVGElement)
  place.dataset.mood = emotion
}
