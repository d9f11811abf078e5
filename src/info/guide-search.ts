const lower = (text: string) => text.toLocaleLowerCase()

interface Entry {
  element: HTMLDetailsElement
  text: string
}

interface Chapter extends Entry {
  /** What it says of itself, without its games. */
  own: string
  games: Entry[]
}

const OWN = ':scope > summary, :scope > .body > :not([data-guide-game-count])'

/** All that can be found, read once for each list: typing must feel light on an old phone. */
let index: Chapter[] = []

const entry = (element: HTMLDetailsElement): Entry => ({ element, text: lower(element.textContent) })

export function readGuide(list: HTMLElement): void {
  index = [...list.querySelectorAll<HTMLDetailsElement>('[data-guide-chapter]')].map(element => {
    const games = [...element.querySelectorAll<HTMLDetailsElement>('[data-guide-game]')].map(entry)
    const own = [...element.querySelectorAll(OWN)].map(part => part.textContent).join(' ')
    return { ...entry(element), own: lower(own), games }
  })
}

/** Leaves the games that were asked for; all of them when the chapter itself was. */
function narrow({ own, games, element }: Chapter, needle: string): void {
  const isAll = own.includes(needle)
  for (const game of games) {
    const isHit = isAll || game.text.includes(needle)
    game.element.hidden = !isHit
    if (isHit && !isAll) game.element.open = true
  }
  for (const group of element.querySelectorAll<HTMLElement>('[data-guide-category]'))
    group.hidden = !group.querySelector('[data-guide-game]:not([hidden])')
}

/** The game to look at first, when its chapter is found only for its games. */
export function firstGame(text: string): HTMLElement | undefined {
  const chapter = index.find(({ element }) => !element.hidden)
  if (!chapter || chapter.own.includes(lower(text.trim()))) return
  return chapter.games.find(({ element }) => !element.hidden)?.element
}

/** Leaves the chapters in which a text stands, and opens them; answers their ids. */
export function searchGuide(text: string): string[] {
  const needle = lower(text.trim())
  return index.flatMap(chapter => {
    const { element } = chapter
    const isHit = chapter.text.includes(needle)
    element.hidden = !isHit
    if (needle && isHit) element.open = true
    if (chapter.games.length) narrow(chapter, needle)
    return isHit ? [element.dataset.guideChapter!] : []
  })
}
