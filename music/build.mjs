import { createHash } from 'node:crypto'
import { mkdirSync, writeFileSync } from 'node:fs'
import { createOggEncoder } from 'wasm-media-encoders'
import * as drive from './combat-drive'
import * as warm from './combat-warm'
import { loudness } from './loudness'
import { RATE } from './studio'

// Plays the two recorded pieces and packs them for the game, with their record.

/** As long as the game fades from one pass into the next. */
const OVERLAP = 0.6
const QUALITY = 4
const TO = 'src/audio/recorded'

/** As loud as the music that the game plays from notes. */
const LOUDNESS = -33

const pieces = { combat_drive: drive, combat_warm: warm }

// The encoder numbers each file by chance; the same music shall give the same file
Math.random = () => 0.5

const encoder = await createOggEncoder()
const records = {}
mkdirSync(TO, { recursive: true })

for (const [id, { title, record }] of Object.entries(pieces)) {
  const sides = record().loop(OVERLAP)
  const gain = 10 ** ((LOUDNESS - loudness(sides)) / 20)
  for (const side of sides) for (let i = 0; i < side.length; i++) side[i] *= gain

  encoder.configure({ channels: 2, sampleRate: RATE, vbrQuality: QUALITY })
  const parts = []
  for (let from = 0; from < sides[0].length; from += RATE) {
    parts.push(Buffer.from(encoder.encode(sides.map(side => side.subarray(from, from + RATE)))))
  }
  parts.push(Buffer.from(encoder.finalize()))
  const file = Buffer.concat(parts)

  writeFileSync(`${TO}/${id}.ogg`, file)
  records[id] = {
    mime: 'audio/ogg',
    filename: `${id}.ogg`,
    bytes: file.length,
    sha256: createHash('sha256').update(file).digest('hex').toUpperCase(),
    durationSeconds: Number((sides[0].length / RATE).toFixed(2)),
    title,
  }
  console.log(
    `${id}: ${(file.length / 1e6).toFixed(2)} MB, ${(sides[0].length / RATE).toFixed(2)} s, ${LOUDNESS} LUFS`,
  )
}
writeFileSync(`${TO}/records.json`, `${JSON.stringify(records, null, 2)}\n`)
