/*
 * Puts the front of each card from `baseDeck` into the page and measures how the drawn pet lies
 * inside it.
 */
import { expect, test } from 'vitest'
import { cardPicture } from './painting'
import { baseDeck } from './rules'

test('every baby sits whole between the value and the rim of its card', () => {
  for (const card of baseDeck()) {
    document.body.innerHTML = decodeURIComponent(cardPicture(card).split(',')[1])
    const around = document.querySelector('svg')!.getBoundingClientRect()
    const baby = document.querySelector('[id$="-rig"]')!.getBoundingClientRect()
    // The card draws 100 units on 200 pixels, so 64 pixels are the 32 units at which the pet's box
    // begins.
    const room = [baby.left - around.left, around.right - baby.right, baby.top - around.top - 64]
    expect([card, Math.min(...room) > 0]).toEqual([card, true])
  }
})
