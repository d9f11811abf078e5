import { voice } from '../audio/sound'
import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { screenShown } from '../shell/screens'
import { squish } from '../shell/speech-bubble'
import { activePet } from '../state/game-state'

const TIME = 800

let arrived = false

/** The first time one comes home, the pet runs in from the side. Only its figure moves, not the place it stands on. */
export function install(): void {
  screenShown.on(name => {
    const figure = $('#petwrap > svg')
    if (name !== 'home' || arrived || !activePet() || !figure) return
    arrived = true
    if (wantsLessMotion()) return
    const run = figure.animate([{ translate: '-120vw' }, { translate: '0' }], {
      duration: TIME,
      easing: 'cubic-bezier(0.3, 1.3, 0.5, 1)',
    })
    run.onfinish = () => {
      squish()
      const pet = activePet()
      if (pet) voice(pet.species, 'happy')
    }
  })
}
