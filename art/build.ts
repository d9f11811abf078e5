// npm run art            renders every drawing that changed
// npm run art -- NAME …  only pictures whose id holds NAME, or the family of that name
import { fork } from 'node:child_process'
import { availableParallelism } from 'node:os'
import { deliver, type FamilyRecord, type News, readDelivered } from './build/delivery'
import { familyNames, isMeant, readFamily } from './build/families'
import type { Answer, Order } from './build/painter'
import type { ImageFile } from './build/raster'

const words = process.argv.slice(2)
const families = familyNames()
const news: Array<News & { rendered: FamilyRecord; files: ImageFile[] }> = []
const orders: Order[] = []
let failures = 0

for (const family of families)
  try {
    const plans = await readFamily(family)
    const delivered = readDelivered(family)
    const gone = Object.keys(delivered).filter(id => !Object.hasOwn(plans, id))
    // Pushed even when nothing will be rendered, so that deliver still drops the ids in gone. It
    // also comes before the family's orders, which is why the lookup by family in painter finds an
    // entry.
    news.push({ family, rendered: {}, files: [], gone })
    for (const [id, plan] of Object.entries(plans))
      if (isMeant(family, id, plan.ids, words)) orders.push({ family, id, known: delivered[id]?.source })
  } catch (error) {
    // Somebody may be in the middle of it: its delivered pictures stay as they are
    console.error(`${family}: ${(error as Error).message}`)
    if (!words.length || words.includes(family)) failures++
  }

const queue = [...orders]
let rendered = 0

async function painter(): Promise<void> {
  const worker = fork(new URL('./build/painter.ts', import.meta.url), { serialization: 'advanced' })
  // A worker has one order open at a time, so its next message is the answer. The exit listener
  // turns a crash into an error answer instead of a promise that never settles, and comes off
  // after an answer so that listeners don't pile up.
  const ask = (order: Order) =>
    new Promise<Answer>(resolve => {
      const ended = () => resolve({ source: '', error: 'the painter process ended' })
      worker.once('exit', ended)
      worker.once('message', answer => {
        worker.off('exit', ended)
        resolve(answer as Answer)
      })
      worker.send(order)
    })
  // All painters share one queue; shift runs without an await in between, so no order goes out
  // twice.
  for (let order = queue.shift(); order; order = queue.shift()) {
    const { source, product, error } = await ask(order)
    if (error) {
      console.error(`${order.id}: ${error}`)
      failures++
    }
    // No product means unchanged or failed; either way the delivered row stays, as deliver merges
    // new rows over it.
    if (!product) continue
    const own = news.find(({ family }) => family === order.family)!
    own.rendered[order.id] = { source, rows: product.rows, skyline: product.skyline }
    own.files.push(...product.files)
    rendered++
    const size = product.files.reduce((sum, file) => sum + file.bytes.length, 0)
    console.log(`${order.id}  ${Math.round(size / 1024)} KB`)
  }
  worker.disconnect()
}

/**
 * At least two painters, but no more than there are orders: 8 threads and 20 orders give 6, 3
 * orders give 3, none give 0 and deliver still runs.
 */
const painters = Math.min(orders.length, Math.max(2, availableParallelism() - 2))
await Promise.all(Array.from({ length: painters }, painter))
await deliver(news, families)
console.log(`${rendered} of ${orders.length} pictures rendered`)
if (!orders.length) console.error(`No picture is called ${words.join(' or ')}`)
process.exitCode = failures || !orders.length ? 1 : 0
