/*
 * Checks that a walk to bed reaches its goal during a pose that would otherwise halt the pet.
 */
import { expect, test, vi } from 'vitest'
import { pictureBegins } from '../care/home/pet-motion'
import { family } from '../care/rules/test-family'
import { now } from '../core/time'
import { moment } from '../shell/moment'
import { install, moveTo, roam, walksToBed } from './roaming'

test('a pet that dreams already on its way to bed gets there', () => {
  family('standard', { sleeping: true })
  install()
  walksToBed.fill(() => true)
  moveTo({ x: 300, y: 600 }, 1000, 'bed-rest')
  moment.emoteUntil = now() + 6000
  // Eleven steps make 1100 ms: past the 1000 ms walk, still within the 6000 ms pose.
  for (let i = 0; i < 11; i++) {
    vi.advanceTimersByTime(100)
    pictureBegins(0)
  }
  expect(roam).toMatchObject({ kx: 300, ky: 600 })
})
