import { type EmoteId, runEmote, stillEmotes } from '../../art/emotes'
import { SPECIES } from '../../art/species'
import { $ } from '../../core/dom'
import { now } from '../../core/time'
import { moment } from '../../shell/moment'
import { scr } from '../../shell/ui'
import { activePet, S } from '../../state/game-state'
import { petActivityRunning } from '../rules/energy'
import { isIll } from '../rules/illness'
import { mealEaten } from './feeding'

/** Emotes that are reactions: a quick pet is through with them sooner. */
const REACTIONS: readonly EmoteId[] = ['sprung', 'tanz']
const CHECK = 1500

/** What the pet showed while a game or the depths lay over it. */
let unseen: EmoteId | undefined

/** Plays a bought movement on the home pet. Ill pets keep still: then the answer is false. */
export function playEmote(id: EmoteId): boolean | undefined {
  const group = $<SVGGraphicsElement & HTMLElement>('#hm-emote')
  const pet = activePet()
  if (pet && isIll(pet)) return false
  if (!S?.anim?.[id] || !group) return
  const speed = (REACTIONS.includes(id) && pet && SPECIES[pet.species]?.anim.reactSpeed) || 1
  moment.emoteUntil = Math.max(moment.emoteUntil, now() + runEmote(group, id, speed))
  if (petActivityRunning()) unseen = id
}

/** Ends whatever plays, at once. */
function stopEmotes(): void {
  stillEmotes($('#hm-emote'))
  moment.emoteUntil = 0
}

let greeted = false
let slept = false

function watch(): void {
  const pet = activePet()
  if (pet && isIll(pet) && moment.emoteUntil > now()) stopEmotes()
  if (document.hidden || scr !== 'home' || !pet || !S.onboarded) return
  if (!greeted) {
    greeted = true
    setTimeout(playEmote, 600, 'gruss')
  }
  if (pet.sleeping && !slept) playEmote('traum')
  slept = pet.sleeping
  if (!unseen || petActivityRunning()) return
  if (!pet.sleeping) playEmote(unseen)
  unseen = undefined
}

export function install(): void {
  mealEaten.on(() => void playEmote('sprung'))
}

export function ready(): void {
  setInterval(watch, CHECK)
}
