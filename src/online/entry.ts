import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { familyDrawn } from '../care/family'
import { h } from '../core/dom'
import { tx } from '../core/texts'
import { openMultiplayer } from '../games/duo/partner'
import { hallDrawn } from '../games/hall'

const NAME = { de: 'Mehrspieler im Internet', en: 'Internet multiplayer' }

/** The way to those who play on the Internet, which stands wherever one looks for company. */
function way(): HTMLElement {
  const button = h(
    'button',
    { type: 'button', cls: 'rowbtn', 'data-internet-multiplayer': '' },
    `${ic('social-friends')}<span>${tx(NAME)}</span><i class="arr" aria-hidden="true">›</i>`,
  )
  button.onclick = () => {
    sfx('pop')
    openMultiplayer()
  }
  return button
}

export function install(): void {
  hallDrawn.on(above => above.append(way()))
  familyDrawn.on(page => page.append(way()))
}
