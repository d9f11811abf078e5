import { SPECIES } from '../art/species'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { draw } from '../core/random'
import { pair, tx } from '../core/texts'
import { vibrate } from './box'
import { doing } from './modes'
import { buddy } from './shared-save'
import { say } from './speech'
import { buddyWeather } from './weather'

const PROUD = pair('HA! Das war ICH!', 'HA! That was ME!')
const SCARED = pair('Iiiiih! Donner!', 'Eeeek! Thunder!')

/** Now and then it thunders over a pet that sits in a storm. */
export function frightened(): void {
  if (document.hidden || doing.mode !== 'rain' || buddyWeather() !== 'storm' || draw() >= 0.5) return
  const flash = $('#flash')!
  flash.style.opacity = '0.7'
  setTimeout(() => {
    flash.style.opacity = '0'
  }, 120)
  say(tx(own(SPECIES, buddy()?.species)?.wild ? PROUD : SCARED), 2000)
  vibrate(40)
}
