/*
 * Checks that the cuddle button leaves joy and bond of an ill pet exactly as they were.
 */
import { expect, test } from 'vitest'
import { S } from '../../state/game-state'
import { family } from '../rules/test-family'
import { strokeByButton } from './strokes'

test('an ill pet rests: no cuddle does it good', () => {
  family('standard', { joy: 40, bond: 5, sick: true })
  strokeByButton()
  expect(S.pets[0]).toMatchObject({ joy: 40, bond: 5 })
})
