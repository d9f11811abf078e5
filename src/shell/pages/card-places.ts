import { ic } from '../../art/icons/interface'
import { paintedIcon } from '../../art/sources'
import { sfx } from '../../audio/sound'
import { type Pair, tx } from '../../core/texts'

/** Something on a page that a room brings along: its markup, and what makes it work. */
export interface PageCard {
  html(): string
  bind?(root: HTMLElement): void
}

/** A page to which many rooms add theirs, in the order of its places. */
export function cardPlaces<Place extends string>(places: readonly Place[]) {
  const cards = new Map<Place, PageCard>()
  const all = () => places.flatMap(place => cards.get(place) ?? [])
  return {
    add: (place: Place, card: PageCard) => void cards.set(place, card),
    html: () =>
      all()
        .map(card => card.html())
        .join(''),
    bind(root: HTMLElement): void {
      for (const card of all()) card.bind?.(root)
    },
  }
}

/** The small painting of a row of the More menu, by the name of its place; its icon where there is none. */
export const rowPicture = (place: string, icon: string) =>
  paintedIcon(`menu-${place}`, 'row-picture') || ic(icon)

export interface Way {
  id: string
  /** Its place in the More menu, where it has one. */
  place?: string
  icon: string
  name: Pair
  hint?: Pair
  open(): void
}

/** A row that leads somewhere else. */
export const wayRow = ({ id, place = '', icon, name, hint, open }: Way): PageCard => ({
  html: () =>
    `<button type="button" id="${id}" class="rowbtn">${rowPicture(place, icon)}<span>${tx(name)}${hint ? `<small>${tx(hint)}</small>` : ''}</span><i class="arr" aria-hidden="true">›</i></button>`,
  bind(root) {
    root.querySelector<HTMLElement>(`#${id}`)!.onclick = () => {
      sfx('click')
      open()
    }
  },
})
