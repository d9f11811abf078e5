import { type Family, prop } from '../build/plans'
import { bench } from './decorations/bench'

export default {
  'deco-bank': prop(bench, 58, 36),
} satisfies Family
