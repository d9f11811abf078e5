import { exact, type Family } from '../build/plans'
import { meadowHouse } from './buildings/meadow-house'

export default {
  'building-meadow-haus': exact(meadowHouse),
} satisfies Family
