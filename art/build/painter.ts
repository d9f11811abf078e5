// One of several processes that draw and render; the build hands out the pictures.
import { createHash } from 'node:crypto'
import sharp from 'sharp'
import { readFamily } from './families'
import type { Product } from './plans'

export interface Order {
  family: string
  id: string
  /** Digest of the drawing that is already delivered. */
  known?: string
}

export interface Answer {
  source: string
  /** Absent when nothing changed. */
  product?: Product
  error?: string
}

/** Raise it when the same drawings must be rendered anew. */
const RENDERING = 1

async function paint({ family, id, known }: Order): Promise<Answer> {
  const plan = (await readFamily(family))[id]
  const pictures = plan.draws.map(draw => draw())
  const text = [RENDERING, JSON.stringify(plan.settings), ...pictures.map(String)].join('\n')
  const source = createHash('sha256').update(text).digest('hex').slice(0, 16)
  return source === known ? { source } : { source, product: await plan.make(id, pictures) }
}

sharp.concurrency(1)
process.on('message', async (order: Order) => {
  const failed = (error: Error): Answer => ({ source: '', error: error.stack ?? error.message })
  process.send!(await paint(order).catch(failed))
})
