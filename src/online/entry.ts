/*
 * Puts a button for Internet play into the hall and onto the family page whenever either is drawn.
 * install() has to run before the first drawing; both buttons come from way(), so they sound and
 * open alike and differ only in class and content.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { familyDrawn } from '../care/family'
import { h } from '../core/dom'
import { tx } from '../core/texts'
import { openMultiplayer } from '../games/duo/partner'
import { hallDrawn } from '../games/hall'
import { postcard } from '../shell/postcard'

const NAME = { de: 'Mehrspieler im Internet', en: 'Internet multiplayer' }

const FRIENDS = 'social-friends'

/** The way to those who play on the Internet, which stands wherever one looks for company. */
function way(cls: string, inside: string): HTMLElement {
  // The content is markup, so only fixed texts and drawings belong in it.
  const button = h('button', { type: 'button', cls, 'data-internet-multiplayer': '' }, inside)
  button.onclick = () => {
    sfx('pop')
    openMultiplayer()
  }
  return button
}

export function install(): void {
  hallDrawn.on(above =>
    above.append(way('tile postcard', postcard(ic(FRIENDS), `<b>${tx(NAME)}</b>`, 'hall-internet'))),
  )
  familyDrawn.on(page =>
    page.append(
      way('rowbtn', `${ic(FRIENDS)}<span>${tx(NAME)}</span><i class="arr" aria-hidden="true">›</i>`),
    ),
  )
}
