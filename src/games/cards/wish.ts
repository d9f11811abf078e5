import { ic } from '../../art/icons/interface'
import { h } from '../../core/dom'
import { t } from '../../core/texts'
import { colourName, signHTML } from './face'
import { COLOURS, type Colour } from './rules'

/** Lays the four colours over the table; there is no way past them but to choose. */
export function chooseColour(
  table: HTMLElement,
  turnId: number,
  choose: (colour: Colour) => void,
): HTMLElement {
  closeChooser(table)
  const colours = COLOURS.map(
    colour =>
      `<button type="button" data-wc="${colour}" aria-label="${colourName(colour)}">${signHTML(colour)}<span>${ic('star', 'icx')} ${colourName(colour)}</span></button>`,
  )
  const chooser = h(
    'div',
    { cls: 'passcard', role: 'group', 'aria-label': t('uno_wish'), 'data-turn': turnId },
    `<h2>${t('uno_wish')}</h2><div>${colours.join('')}</div>`,
  )
  // The finger that has played the card still sends its click, and may lie on a colour by now
  let touched = false
  chooser.onpointerdown = () => {
    touched = true
  }
  for (const button of chooser.querySelectorAll<HTMLElement>('[data-wc]')) {
    button.onclick = ({ detail }) => {
      if (touched || !detail) choose(button.dataset.wc as Colour)
    }
  }
  table.append(chooser)
  chooser.querySelector('button')!.focus({ preventScroll: true })
  return chooser
}

/** Takes the colours away, unless they belong to the turn `but`. */
export function closeChooser(table: HTMLElement, but?: number): void {
  const chooser = table.querySelector<HTMLElement>('.passcard')
  if (chooser && chooser.dataset.turn !== String(but)) chooser.remove()
}
