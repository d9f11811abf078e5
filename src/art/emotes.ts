import './emotes.css'

/** The special movements that players buy for their pets, with their price in stars. */
export const EMOTES = { gruss: 6, sprung: 8, tanz: 18, pose: 22, traum: 30, wirbel: 60 } as const
export type EmoteId = keyof typeof EMOTES

/** How long each one lasts, in milliseconds. */
const EMOTE_MS: Readonly<Record<EmoteId, number>> = {
  gruss: 1200,
  sprung: 1100,
  tanz: 1600,
  pose: 1000,
  traum: 6000,
  wirbel: 1100,
}

let cleaning = 0

/** Takes every movement from a pet's emote group at once. */
export function stillEmotes(group: SVGElement | null): void {
  clearTimeout(cleaning)
  if (!group) return
  for (const id of Object.keys(EMOTES)) group.classList.remove(`em_${id}`)
  group.style.animationDuration = ''
}

/** Starts a movement from its beginning, even when it runs already. Answers when it is over, in milliseconds from now. */
export function runEmote(group: SVGGraphicsElement, id: EmoteId, speed: number): number {
  const length = Math.round(EMOTE_MS[id] * speed)
  group.classList.remove(`em_${id}`)
  group.getBBox()
  group.style.animationDuration = speed === 1 ? '' : `${length / 1000}s`
  group.classList.add(`em_${id}`)
  clearTimeout(cleaning)
  cleaning = window.setTimeout(stillEmotes, length + 100, group)
  return length + 100
}
