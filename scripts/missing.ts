/*
 * Prints what `missing()` lists, and nothing when the list is empty.
 */
import { missing } from '../src/core/publisher'

const gaps = missing()
if (gaps.length) {
  console.log('\nNot ready for publishing: src/core/publisher.ts still lacks')
  for (const gap of gaps) console.log(`  ${gap}`)
}
