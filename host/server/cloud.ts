/*
 * Stores numbered copies of saves for each player and hands them back, one by one or as a list
 * without the texts. An upload names the revision it expects to be newest in its line, so a phone
 * that missed a newer copy is refused. Older legacy saves can be read here but not written, and an
 * account can fetch the copies of any of its players.
 */
import { byteLength, isCount } from '../../src/core/numbers'
import { sha256 } from '../digest'
import type { Ground } from './ground'
import type { CloudCopy } from './records'
import { refuse, text } from './refusal'
import { account, player, type Room } from './routes'

/**
 * Counted per player over all lines together, so copies in one line can push out old ones in
 * another.
 */
const MOST_COPIES = 16
const BIGGEST = 2_097_152

const shown = ({ lineId, revision, hash, createdAt, deviceId, requestId }: CloudCopy) => ({
  lineId,
  revision,
  hash,
  createdAt,
  deviceId,
  requestId,
})

/**
 * filter makes a new list, so sorting leaves world.copies in its order.
 */
export const copiesOf = ({ world }: Ground, playerId: string): CloudCopy[] =>
  world.copies.filter(one => one.playerId === playerId).sort((a, b) => b.createdAt - a.createdAt)

/**
 * The revision comes from the path as text and is compared as text: "1" finds revision 1, "01"
 * does not.
 */
const find = (server: Ground, playerId: string, lineId: string, revision: string) =>
  copiesOf(server, playerId).find(one => one.lineId === lineId && String(one.revision) === revision) ??
  refuse('CLOUD_NOT_FOUND', 404)

export const cloud: Room = {
  'GET /v1/local04/cloud': player(({ server, me }) => ({ snapshots: copiesOf(server, me.id).map(shown) })),
  'GET /v1/local04/cloud/*/*': player(({ server, me, ids: [lineId, revision] }) => {
    const copy = find(server, me.id, lineId, revision)
    return { ...shown(copy), raw: copy.raw, bytes: byteLength(copy.raw) }
  }),
  // The same request again gives the same answer: the first one may have been lost
  'POST /v1/local04/cloud': player(({ server, me, body }) => {
    const lineId = text(body.lineId, 36)
    const requestId = text(body.requestId, 36)
    const raw = text(body.raw, BIGGEST, 'CLOUD_SIZE')
    if (!/^[0-9a-f-]{36}$/.test(lineId) || !requestId) refuse('CLOUD_INVALID')
    // Length and digest are worked out again from the text that arrived, so a cut or altered
    // upload is not stored.
    if (body.bytes !== byteLength(raw) || body.hash !== sha256(raw)) refuse('CLOUD_INTEGRITY')
    const line = copiesOf(server, me.id).filter(one => one.lineId === lineId)
    const sent = line.find(one => one.requestId === requestId)
    // This has to come before the revision check: a repeated request still expects the old
    // revision and would end in a conflict.
    if (sent) return shown(sent)
    // The 0 covers a line without copies, whose first upload therefore expects 0 and becomes
    // revision 1.
    const newest = Math.max(0, ...line.map(one => one.revision))
    if (body.expectedRevision !== newest) refuse('CLOUD_CONFLICT', 409)
    const copy: CloudCopy = {
      playerId: me.id,
      lineId,
      revision: newest + 1,
      requestId,
      deviceId: text(body.deviceId, 80),
      createdAt: server.now(),
      hash: String(body.hash),
      raw,
    }
    const kept = [copy, ...copiesOf(server, me.id)].slice(0, MOST_COPIES)
    // This player's copies are exchanged as a whole, which is how those beyond the limit
    // disappear; other players' copies are carried over.
    server.world.copies = [...server.world.copies.filter(one => one.playerId !== me.id), ...kept]
    return shown(copy)
  }),

  'GET /v1/local04/legacy': player(({ server, me }) => {
    const save = server.world.legacySaves.get(me.id)
    return save ? { available: true, playerId: me.id, revision: save.revision } : { available: false }
  }),
  'GET /v1/local04/legacy/*': player(({ server, me, ids: [revision] }) => {
    const save = server.world.legacySaves.get(me.id)
    // Only the revision that is stored now can be fetched; another number gets a 404.
    if (!save || !isCount(Number(revision)) || save.revision !== Number(revision))
      return refuse('CLOUD_NOT_FOUND', 404)
    const { raw } = save
    return { available: true, playerId: me.id, ...save, bytes: byteLength(raw), hash: sha256(raw) }
  }),

  'GET /v1/account/cloud/*/*/*': account(({ server, account: { id }, ids: [playerId, lineId, revision] }) => {
    // The player has to belong to the signed-in account; which player the session has chosen does
    // not matter here.
    if (server.world.players.get(playerId)?.accountId !== id) refuse('NOT_FOUND', 404)
    const { hash, raw } = find(server, playerId, lineId, revision)
    return { hash, raw }
  }),
}
