import { Picture } from '../../kit'

export const SIZE = 192
const MARGIN = 4

/**
 * Paints a drawn icon over: crooked edges, broad strokes that follow one hand, light from the upper left and cool shade
 * at the lower right. `box` is the side of the square that the icon was drawn in, `shown` how much of it is seen.
 */
export const gouache = (icon: string, size: readonly [number, number], seed: number) => (): Picture => {
  const p = new Picture(SIZE, SIZE, seed)
  paintOver(p, icon, size, seed)
  return p
}

/** The same on a picture of that size, over what is painted there. */
export function paintOver(p: Picture, icon: string, [box, shown]: readonly [number, number], seed: number) {
  const rim = (dx: number, dy: number, colour: string, opacity: number, name: string) =>
    `<feOffset in="soft" dx="${dx}" dy="${dy}" result="${name}0"/><feComposite in="form" in2="${name}0" operator="out" result="${name}1"/>` +
    `<feColorMatrix in="${name}1" values="${colour} 0 0 0 ${opacity} 0" result="${name}"/>`
  p.add(
    `<filter id="gouache" x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB">
<feTurbulence type="fractalNoise" baseFrequency=".03" numOctaves="2" seed="${seed}"/>
<feDisplacementMap in="SourceGraphic" scale="4.5" xChannelSelector="R" yChannelSelector="G"/>
<feColorMatrix type="saturate" values=".93" result="form"/>
<feTurbulence type="fractalNoise" baseFrequency=".014 .07" numOctaves="3" seed="${seed + 5}"/>
<feColorMatrix values=".72 0 0 0 .17 .66 0 0 0 .19 .57 0 0 0 .23 0 0 0 0 1"/>
<feBlend in2="form" mode="soft-light"/><feComposite in2="form" operator="in" result="strokes"/>
<feGaussianBlur in="form" stdDeviation="7" result="soft"/>
${rim(-7, -9, '0 0 0 0 .24 0 0 0 0 .17 0 0 0 0 .36', 0.42, 'shade')}${rim(7, 9, '0 0 0 0 1 0 0 0 0 .95 0 0 0 0 .8', 0.36, 'light')}
<feMerge><feMergeNode in="strokes"/><feMergeNode in="shade"/><feMergeNode in="light"/></feMerge></filter>`,
  )
  // The strokes run aslant, the icon stands upright
  const half = SIZE / 2
  const scale = (SIZE - 2 * MARGIN) / shown
  const start = half - (box / 2) * scale
  p.add(
    `<g transform="rotate(-38 ${half} ${half})"><g filter="url(#gouache)"><g transform="rotate(38 ${half} ${half}) translate(${start} ${start}) scale(${scale})">${icon.replace(/#FFF(?:FFF)?\b/gi, '#FFF8E6')}</g></g></g>`,
  )
}
