import { SPECIES } from '../art/species'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { draw } from '../core/random'
import { pair, tx } from '../core/texts'
import { vibrate } from './box'
import { doing } from './modes'
import { BUDDY_MOTION } from './reduced-motion'
import { buddy } from './shared-save'
import { say } from './speech'
import { buddyWeather } from './weather'

const PROUD = pair('HA! Das war ICH!', 'HA! That was ME!')
const SCARED = pair('Iiiiih! Donner!', 'Eeeek! Thunder!')

/** Now and then it thunders over a pet that sits in a storm. */
export function frightened(): void {
  if (document.hidden || doing.mode !== 'rain' || buddyWeather() !== 'storm' || draw() >= 0.5) return
  // A soft glow that comes and goes, and none for whoever wants less motion
  if (!BUDDY_MOTION.isReduced()) $('#flash')!.animate({ opacity: [0, 0.3, 0], offset: [0, 0.2] }, 900)
  say(tx(own(SPECIES, buddy()?.species)?.wild ? PROUD : SCARED), 2000)
  vibrate(40)
}
