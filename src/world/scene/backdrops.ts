import { $ } from '../../core/dom'
import { d2, own } from '../../core/numbers'
import { BGS } from '../../economy/backgrounds'
import { isWorld } from '../model/catalogue'
import { GEO } from '../model/geometry'
import { curA, curW, shownGardenWorld } from '../model/world-state'
import { asImages } from './direct-images'
import { nursery } from './nest-cave'
import { paintedLand } from './painted-layers'
import { backgroundProps } from './props'
import { szene } from './scene'

const view = () => `x="${d2(GEO.x0)}" y="${d2(GEO.y0)}" width="${d2(GEO.w)}" height="${d2(GEO.h)}"`

function stars(): string {
  return Array.from({ length: 26 }, (_, i) => {
    const low = 0.3 + 0.1 * (i % 4)
    return `<circle cx="${d2(GEO.x0 + ((73 * i) % GEO.w))}" cy="${30 + ((97 * i) % 320)}" r="${d2(1 + 0.7 * (i % 3))}" fill="#fff" opacity="${d2(0.4 + 0.12 * (i % 5))}"><animate attributeName="opacity" values="${d2(low)};0.9;${d2(low)}" dur="${2 + (i % 4)}s" repeatCount="indefinite"/></circle>`
  }).join('')
}

/** A background that is no home world: painted where there is a painting, else sky and ground of its row. */
function plainBackground(id: string, night: boolean): string {
  const row = own(BGS, id) ?? BGS.meadow
  const [skyTop, skyLow] = night ? row.night : row.sky
  const [groundTop, groundLow] = night ? [row.night[1], row.night[0]] : row.ground
  const key = `${id.replace(/[^\w-]/g, '')}${night ? 'n' : 'd'}`
  const gradient = (name: string, from: string, to: string) =>
    `<linearGradient id="${name}-${key}" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
  const painting = paintedLand(`background-${id}`)
  const line = d2(0.66 * GEO.CH)
  const [left, right] = [d2(GEO.x0), d2(GEO.x1)]
  const ground = `<path d="M${left} ${line}H0Q100 ${line - 26} 200 ${line - 8}Q300 ${line + 8} 400 ${line - 14}H${right}V${d2(GEO.y1)}H${left}Z" fill="url(#grg-${key})"/><ellipse cx="200" cy="${d2(0.79 * GEO.CH)}" rx="150" ry="34" fill="#fff" opacity="${night ? 0.05 : 0.16}"/>`
  const sky = `<rect ${view()} fill="url(#skyg-${key})"/>`
  const veil = night ? `<rect ${view()} fill="#101c30" opacity="0.3"/>` : ''
  const props = (row.dark ? stars() : '') + backgroundProps(row.props, night)
  return (
    `<svg viewBox="${GEO.vb()}" preserveAspectRatio="xMidYMid slice" xmlns="http://www.w3.org/2000/svg"><defs><radialGradient id="warmglow"><stop stop-color="#FFE9A8" stop-opacity="0.85"/><stop offset="0.55" stop-color="#FFD98A" stop-opacity="0.35"/><stop offset="1" stop-color="#FFD98A" stop-opacity="0"/></radialGradient><filter id="softglow" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="6"/></filter>${gradient('skyg', skyTop, skyLow)}${gradient('grg', groundTop, groundLow)}</defs>` +
    (painting ? painting + veil : sky) +
    props +
    `${painting ? '' : ground}</svg>`
  )
}

/** The world whose picture is shown. */
export const shownWorld = () => (curA() === 'garten' ? shownGardenWorld(curW()) : curW())

/** The picture behind everything: the nest, a place of the worlds, or an older background. */
export function bgSVG(id: string, night: boolean): string {
  if (id === 'brutplatz') return nursery()
  const area = curA()
  const shown = area === 'garten' ? shownWorld() : id
  if (!isWorld(shown) && area !== 'innen') return plainBackground(id, night)
  const scene = szene(shown, area)
  if (!night) return scene
  const [colour, opacity] =
    area === 'innen' ? [own(BGS, shown)?.night[0] ?? '#0B1830', 0.3] : ['#0B1830', 0.5]
  // Sleeping pets are pictures inside the picture: the veil belongs before the last end
  return scene.replace(
    /<\/svg>$/,
    `<rect ${view()} fill="${colour}" opacity="${opacity}" style="mix-blend-mode:multiply"/></svg>`,
  )
}

/** Moves the picture's groups of a class into a layer of their own, each with its place in the scene. */
function lift(layer: Element | null, picture: SVGSVGElement | null, name: string): void {
  if (!layer) return
  const groups = [...(picture?.querySelectorAll<SVGGElement>(`.${name}`) ?? [])]
  if (!groups.length) {
    layer.replaceChildren()
    return
  }
  layer.innerHTML = `<svg viewBox="${picture!.getAttribute('viewBox')}" preserveAspectRatio="xMidYMid slice"></svg>`
  for (const group of groups) {
    // What glows on a sleeping pet stands in a picture of its own, turned and small
    if (group.ownerSVGElement !== picture) {
      const scene = DOMMatrix.fromMatrix(picture!.getScreenCTM()!).inverse()
      const { a, b, c, d, e, f } = scene.multiply(group.getScreenCTM()!)
      group.setAttribute('transform', `matrix(${a} ${b} ${c} ${d} ${e} ${f})`)
    }
    group.classList.remove(name)
    layer.firstElementChild!.append(group)
  }
}

export const paintBg = (id: string) => {
  const background = $('#bgart')
  if (!background) return
  background.innerHTML = asImages(bgSVG(id, false))
  const picture = background.querySelector<SVGSVGElement>(':scope > svg')
  lift($('#fgart'), picture, 'w6vornq')
  lift($('#glowfx'), picture, 'nightglow')
}
