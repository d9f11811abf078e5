import { type Family, veil } from '../build/plans'
import type { Picture } from '../kit'
import { crust, feathers, fur, hide, jelly, mist, scales, type Tones, wool } from './coats/coats'

type Coat = [paint: (tones: Tones) => Picture, light: string, shade: string]

const PETS: Record<string, Coat> = {
  mopsi: [fur, '#fffaf0', '#c27f62'],
  flauschi: [wool, '#ffffff', '#9db4cf'],
  grummel: [hide, '#eef6cf', '#3f6f55'],
  zahni: [scales, '#e6fff0', '#2a7c88'],
  glibbi: [jelly, '#ffffff', '#d85f92'],
  wuschel: [fur, '#ffffff', '#8a6cc8'],
  boo: [mist, '#ffffff', '#7a67b4'],
  kraxx: [fur, '#ddd0fa', '#463272'],
  funki: [fur, '#fffaea', '#d9682f'],
  luni: [feathers, '#d6e2ff', '#37427f'],
  vulki: [crust, '#b9a7a6', '#1f1826'],
  prisma: [fur, '#ffffff', '#c08fd0'],
  nyx: [scales, '#b8a2ea', '#181030'],
  quarzi: [fur, '#d0bff8', '#281a58'],
  schlupfi: [fur, '#8f84d6', '#0c0a24'],
  donni: [fur, '#cfe4fa', '#1b3364'],
  traumi: [mist, '#fffdf2', '#a88fd8'],
}

const COSTUMES: Record<string, Coat> = {
  skin_vogel: [feathers, '#f8ecd0', '#7a5526'],
  skin_wald: [hide, '#d5ecb0', '#234d26'],
  skin_welle: [jelly, '#ecffff', '#1f6f88'],
  skin_frost: [fur, '#ffffff', '#4b84b8'],
  skin_stern: [mist, '#f2e4ff', '#4f2f94'],
}

const worn = ([name, [paint, light, shade]]: [string, Coat]) =>
  [`coat-${name}`, veil(() => paint({ light, shade }))] as const

/** All golden pets of fur share one picture, all of scales another. */
const golden = ([name, [paint]]: [string, Coat]): [string, Coat] => [
  `${name}-gold`,
  [paint, '#fffde6', '#b8690c'],
]

/** What pets are made of: light, shade and strokes that lie over the drawn pet. Each has its own light and shade. */
export default Object.fromEntries([
  ...Object.entries(PETS).map(worn),
  ...Object.entries(PETS).map(golden).map(worn),
  ...Object.entries(COSTUMES).map(worn),
]) satisfies Family
