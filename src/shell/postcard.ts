import { painting } from '../art/painted/pictures'

/**
 * What a tile of the class `postcard` shows: the painting of a place with a thing in it, and words below. Many cards
 * from one place leave the painting out and find it in `--view`.
 */
export const postcard = (thing: string, words: string, from = ''): string =>
  `<span class="view"${from && ` style="--view:${painting(from)}"`}>${thing}</span><span class="words">${words}</span>`

/** What a dialog is about, as large as a picture in a book: a thing or a pet that stands in its place. */
export const dialogPicture = (thing: string, from = 'background-meadow', snowy = false): string =>
  `<div class="dlg-picture" style="--view:${painting(from, snowy)}">${thing}</div>`

/** On the tabs, in the order in which they are painted. */
const TABS = ['solo', 'vs', 'koop', 'kapsel', 'food', 'care', 'seeds', 'toys', 'acc', 'deco', 'bg', 'eggs']

/** A tab with its small painting: who can't read yet finds the way, too. */
export const pictureTab = (id: string, name: string): string =>
  `<button type="button" class="tab" data-tab="${id}"><i style="--at:${TABS.indexOf(id)}"></i>${name}</button>`
