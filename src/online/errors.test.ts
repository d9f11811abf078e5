/*
 * Checks the way from a code to the German words a player reads, and what the two slots hear and
 * add.
 */
import { expect, test } from 'vitest'
import { errorCategory, errorMessage, errorText, maintenanceEnds, serviceFailed } from './errors'

// Mostly codes without a text of their own, so they pin the order of the patterns. "constructor"
// must not find what every object inherits.
test.each([
  ['CHALLENGE_LIMIT', 'zu oft hintereinander'],
  ['FRIEND_LIMIT', 'Freundesliste ist voll'],
  ['SERVER_BUSY', 'ausgelastet'],
  ['PLAYER_BUSY', 'bereits einer Partie'],
  ['MATCH_PET_CHANGED', 'hat sich inzwischen geändert'],
  ['MATCH_RECOVERY_PET', 'gewählte Tier'],
  ['MATCH_MODE_UNAVAILABLE', 'nicht mehr verfügbar'],
  ['ORIGINAL_RULES_REQUIRED', 'prüfe deine Eingaben'],
  ['LOCAL_WRITE_FAILED', 'nicht gespeichert'],
  ['ONLINE_DISABLED', 'diese Aktion gerade nicht'],
  ['RELAY_START_OVERFLOW', 'Übertragungsstörung'],
  ['SOCKET_BACKPRESSURE', 'prüfe die Verbindung'],
  ['constructor', 'prüfe die Verbindung'],
])('%s in words', (code, text) => {
  expect(errorText(new Error(code))).toContain(text)
})

test('connection problems are left to whoever has better words', () => {
  // One fits the connection row; the other two aren't shaped like codes.
  expect([errorMessage('REQUEST_TIMEOUT'), errorCategory('ab'), errorMessage('Failed to fetch')]).toEqual([
    null,
    null,
    null,
  ])
})

test('the status light hears of every failure and says when repairs end', () => {
  const heard: string[] = []
  serviceFailed.fill(code => heard.push(code))
  maintenanceEnds.fill(() => ({ de: 'voraussichtlich bis 14:30', en: 'expected until 14:30' }))
  // The time must land before the full stop, with the next sentence intact.
  expect(errorText('MAINTENANCE')).toContain('wird gerade gewartet (voraussichtlich bis 14:30). Versuche')
  expect(heard).toEqual(['MAINTENANCE'])
})
