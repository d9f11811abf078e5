import { ic } from '../art/icons/interface'
import { backRow } from '../shell/pages/more'

/** The way back and the title, with which a page of the More menu begins. */
export const heading = (icon: string, title: string, below = '') =>
  `${backRow()}<h1 class="h1">${ic(icon, 'icx')} ${title}${below && `<small>${below}</small>`}</h1>`

/** Many pets on one page hold still: each that twinkles would have the whole page painted over and over. */
export const holdingStill = (drawing: string) =>
  drawing.replace(/<animate\w*\b[^>]*(?:\/>|>\s*<\/animate\w*>)/g, '')
