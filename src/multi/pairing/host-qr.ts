import { QR_MARGIN, QR_MODULE, type QrLevel, qrEncode, qrMarkup } from '../../shell/qr'

/** So wide the picture may be on the page. */
const WIDEST = 144

/** Each module covers whole pixels of the screen, at least two, or a camera sees them blurred. */
function sizes(modules: number, width: number) {
  const ratio = Math.max(1, devicePixelRatio)
  const pixels = Math.max(2, Math.floor((width * ratio) / modules))
  return { pixels, side: (modules * pixels) / ratio }
}

/** A code as a picture of exactly this level; nothing when it is too long for one. */
export function qrSVGAtLevel(text: string, level: QrLevel): string | null {
  const symbol = qrEncode(text, level)
  if (!symbol) return null
  const { pixels, side } = sizes(symbol.size + 2 * QR_MARGIN, WIDEST)
  const marks = `data-live-qr-svg="compact-007" data-module-pixels="${pixels}" data-quiet-modules="${QR_MARGIN}"`
  return qrMarkup(symbol, `width:${side}px;height:${side}px;flex:none`, marks)
}

/** Fits the picture into its place again, as after the phone was turned. */
export function fitHostQR(place: HTMLElement): void {
  const picture = place.querySelector('svg')
  if (!picture) return
  const modules = picture.viewBox.baseVal.width / QR_MODULE
  const { pixels, side } = sizes(modules, Math.min(WIDEST, place.clientWidth))
  Object.assign(picture.style, { width: `${side}px`, height: `${side}px` })
  Object.assign(picture.dataset, { modulePixels: pixels, quietModules: QR_MARGIN })
}
