import { type Family, veil } from '../build/plans'
import type { Picture } from '../kit'
import { crust, feathers, fur, hide, jelly, mist, scales, type Tones, wool } from './coats/coats'

const worn = (paint: (tones: Tones) => Picture, light: string, shade: string) =>
  veil(() => paint({ light, shade }))

/** What pets are made of: light, shade and strokes that lie over the drawn pet. Each has its own light and shade. */
export default {
  'coat-mopsi': worn(fur, '#fffaf0', '#c27f62'),
  'coat-flauschi': worn(wool, '#ffffff', '#9db4cf'),
  'coat-grummel': worn(hide, '#eef6cf', '#3f6f55'),
  'coat-zahni': worn(scales, '#e6fff0', '#2a7c88'),
  'coat-glibbi': worn(jelly, '#ffffff', '#d85f92'),
  'coat-wuschel': worn(fur, '#ffffff', '#8a6cc8'),
  'coat-boo': worn(mist, '#ffffff', '#7a67b4'),
  'coat-kraxx': worn(fur, '#ddd0fa', '#463272'),
  'coat-funki': worn(fur, '#fffaea', '#d9682f'),
  'coat-luni': worn(feathers, '#d6e2ff', '#37427f'),
  'coat-vulki': worn(crust, '#b9a7a6', '#1f1826'),
  'coat-prisma': worn(fur, '#ffffff', '#c08fd0'),
  'coat-nyx': worn(scales, '#b8a2ea', '#181030'),
  'coat-quarzi': worn(fur, '#d0bff8', '#281a58'),
  'coat-schlupfi': worn(fur, '#8f84d6', '#0c0a24'),
  'coat-donni': worn(fur, '#cfe4fa', '#1b3364'),
  'coat-traumi': worn(mist, '#fffdf2', '#a88fd8'),
  // Costumes
  'coat-skin_vogel': worn(feathers, '#f8ecd0', '#7a5526'),
  'coat-skin_wald': worn(hide, '#d5ecb0', '#234d26'),
  'coat-skin_welle': worn(jelly, '#ecffff', '#1f6f88'),
  'coat-skin_frost': worn(fur, '#ffffff', '#4b84b8'),
  'coat-skin_stern': worn(mist, '#f2e4ff', '#4f2f94'),
} satisfies Family
