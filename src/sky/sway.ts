import { isBusyAround, petMoved } from '../care/home/pet-motion'
import { $$ } from '../core/dom'
import { inOneBeat, wantsLessMotion } from '../core/motion'
import { layerPainted } from '../world/scene/layer-painting'
import { seesSky } from './scene-clock'
import { type WeatherKind, weatherKind } from './weather'

/** How hard the wind blows; otherwise there is only a breath of it. */
const WIND: Partial<Record<WeatherKind, number>> = { storm: 1.4, wind: 1, rain: 0.35 }
const BREATH = 0.16

/** How far a tree leans in a wind, in degrees, and in how many milliseconds from one side to the other. */
const TREE = { most: 0.8, pace: 2856 }
const OTHERS = { most: 2.8, pace: 1745 }

/** In degrees: the top of a tree that leans less far moves by a third of a pixel, and the whole place is painted anew. */
const UNSEEN = 0.15

let hanging: { element: Element; written: string }[] = []
let movedAt = 0

/** Trees, swings and wind chimes move with the wind, seldom: each is painted together with all buildings around it. */
function move(time: number): void {
  if (!hanging.length || inOneBeat(time, movedAt) || wantsLessMotion() || !seesSky()) return
  movedAt = time
  const wind = WIND[weatherKind()] ?? BREATH
  hanging.forEach((one, i) => {
    const { worldSway, swayPivot } = (one.element as SVGGElement).dataset
    const { most, pace } = worldSway === 'tree' ? TREE : OTHERS
    const far = wind * most > UNSEEN ? wind * most : 0
    const angle = (far * Math.sin((Math.PI * (time + 700 * i)) / pace)).toFixed(1)
    if (angle === one.written) return
    one.written = angle
    one.element.setAttribute('transform', `rotate(${angle} ${swayPivot})`)
  })
}

const hang = () => {
  hanging = $$('#bauwsvg [data-world-sway]').map(element => ({ element, written: '' }))
}

export function install(): void {
  layerPainted.on(hang)
  petMoved.on(move)
  isBusyAround.layer(inner => () => weatherKind() in WIND || inner())
  hang()
}
