/** How much of a picture may be unreadable: L 7 %, M 15 %, Q 25 %, H 30 %. */
export type QrLevel = 'L' | 'M' | 'Q' | 'H'

export interface QrSymbol {
  /** Rows of modules from the top, 1 for dark. */
  mat: number[][]
  size: number
  /** How hard the picture is to read; the mask with the least of it was taken. */
  score: number
}

const VERSIONS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10]
/** All codewords of a picture, by its version from 1 on. */
const QR_TOTAL_CW = [26, 44, 70, 100, 134, 172, 196, 242, 292, 346]
/** How many correcting codewords each block has, and how many blocks there are, by version. */
const QR_EC_INFO: Record<QrLevel, readonly string[]> = {
  L: '7×1 10×1 15×1 20×1 26×1 18×2 20×2 24×2 30×2 18×4'.split(' '),
  M: '10×1 16×1 26×1 18×2 24×2 16×4 18×4 22×4 22×5 26×5'.split(' '),
  Q: '13×1 22×1 18×2 26×2 18×4 24×4 18×6 22×6 20×8 24×8'.split(' '),
  H: '17×1 28×1 22×2 16×4 22×4 28×4 26×5 26×6 24×8 28×8'.split(' '),
}
const QR_EC_LEVEL_BITS: Record<QrLevel, number> = { L: 1, M: 0, Q: 3, H: 2 }

function powersOfTwo(): number[] {
  const powers = [1]
  while (powers.length < 512) {
    const next = 2 * powers[powers.length - 1]
    powers.push(next < 256 ? next : next ^ 0x11d)
  }
  return powers
}

/** Powers of 2 in the field of 256 numbers, twice over, so that two logarithms can be added as they are. */
const QR_GF_EXP = powersOfTwo()
const QR_GF_LOG = Array.from({ length: 256 }, (_, value) => QR_GF_EXP.indexOf(value))

const qrGfMul = (a: number, b: number) => (a && b ? QR_GF_EXP[QR_GF_LOG[a] + QR_GF_LOG[b]] : 0)

/** The correcting codewords of a block: what remains of it after a division. */
function qrRsEncode(data: readonly number[], length: number): number[] {
  let generator = [1]
  for (let i = 0; i < length; i++) {
    const shifted = [0, ...generator.map(factor => qrGfMul(factor, QR_GF_EXP[i]))]
    generator = shifted.map((factor, at) => factor ^ (generator[at] ?? 0))
  }
  const rest = [...data, ...Array<number>(length).fill(0)]
  data.forEach((_, at) => {
    const lead = rest[at]
    generator.forEach((factor, i) => {
      rest[at + i] ^= qrGfMul(factor, lead)
    })
  })
  return rest.slice(data.length)
}

/** How many data codewords each block holds; the longer blocks come last. */
function qrBlockSplit(version: number, level: QrLevel) {
  const [ecPerBlock, count] = QR_EC_INFO[level][version - 1].split('×').map(Number)
  const dataTotal = QR_TOTAL_CW[version - 1] - count * ecPerBlock
  const blocks = Array.from({ length: count }, (_, i) => Math.floor((dataTotal + i) / count))
  return { blocks, ecPerBlock, dataTotal }
}

const bitsOf = (value: number, length: number) =>
  Array.from({ length }, (_, i) => (value >> (length - 1 - i)) & 1)

/** How many bits say how long the text is. */
const countBits = (version: number) => (version < 10 ? 8 : 16)

const fits = (length: number, version: number, level: QrLevel) =>
  8 + countBits(version) + 8 * length <= 8 * qrBlockSplit(version, level).dataTotal

/** A text as the picture holds it: filled up, cut into blocks, corrected, and the blocks woven into each other. */
function qrEncodeData(bytes: Uint8Array, version: number, level: QrLevel): number[] {
  const { blocks, ecPerBlock, dataTotal } = qrBlockSplit(version, level)
  const text = [...bytes].flatMap(byte => bitsOf(byte, 8))
  const bits = [...[0, 1, 0, 0], ...bitsOf(bytes.length, countBits(version)), ...text, ...[0, 0, 0, 0]]
  const words = Array.from({ length: bits.length / 8 }, (_, i) =>
    Number.parseInt(bits.slice(8 * i, 8 * i + 8).join(''), 2),
  )
  for (let i = 0; words.length < dataTotal; i++) words.push(i % 2 ? 0x11 : 0xec)
  const data = blocks.map(length => words.splice(0, length))
  const woven = (parts: number[][]) =>
    parts[parts.length - 1].flatMap((_, i) => parts.flatMap(part => part[i] ?? []))
  return [...woven(data), ...woven(data.map(block => qrRsEncode(block, ecPerBlock)))]
}

type Place = readonly [row: number, column: number]

/** The middles of the small squares: on a grid, but for the corners where the large ones are. */
function qrAlignCenters(version: number): Place[] {
  const last = 4 * version + 10
  const lines = version < 2 ? [] : version < 7 ? [6, last] : [6, 2 * version + 8, last]
  const corners = ['6,6', `6,${last}`, `${last},6`]
  return lines
    .flatMap(row => lines.map((column): Place => [row, column]))
    .filter(place => !corners.includes(place.join()))
}

/** Both places of a bit of the format, 0 being the last one. */
function formatPlaces(bit: number, size: number): Place[] {
  const first: Place = bit < 8 ? [bit < 6 ? bit : bit + 1, 8] : [8, bit < 9 ? 7 : 14 - bit]
  return [first, bit < 8 ? [8, size - 1 - bit] : [size - 15 + bit, 8]]
}

function versionPlaces(bit: number, size: number): Place[] {
  const [row, column] = [Math.floor(bit / 3), size - 11 + (bit % 3)]
  return [
    [row, column],
    [column, row],
  ]
}

/** What a number leaves after a division without carries; it checks the format and the version. */
function remainder(value: number, divisor: number): number {
  let rest = value
  const length = 32 - Math.clz32(divisor)
  for (let at = 32 - length; at >= 0; at--) if ((rest >>> (at + length - 1)) & 1) rest ^= divisor << at
  return rest
}

const qrFormatBits = (level: number, mask: number) => {
  const data = ((level << 3) | mask) << 10
  return (data | remainder(data, 0x537)) ^ 0x5412
}

const versionBits = (version: number) => (version << 12) | remainder(version << 12, 0x1f25)

/** By their distance from the middle, which rings of a square are dark. */
const LARGE_SQUARE = [1, 1, 0, 1, 0]
const SMALL_SQUARE = [1, 0, 1]

/** The picture before it is masked, and which modules are no data. */
function qrBuildMatrix(version: number, data: readonly number[]) {
  const size = 17 + 4 * version
  const mat = Array.from({ length: size }, () => Array<number>(size).fill(0))
  const isFn = Array.from({ length: size }, () => Array<boolean>(size).fill(false))
  const set = ([row, column]: Place, value: number) => {
    if (row < 0 || column < 0 || row >= size || column >= size) return
    mat[row][column] = value
    isFn[row][column] = true
  }
  const square = ([row, column]: Place, rings: readonly number[]) => {
    const reach = rings.length - 1
    for (let y = -reach; y <= reach; y++)
      for (let x = -reach; x <= reach; x++)
        set([row + y, column + x], rings[Math.max(Math.abs(x), Math.abs(y))])
  }
  for (let i = 8; i < size - 8; i++) {
    set([6, i], 1 - (i % 2))
    set([i, 6], 1 - (i % 2))
  }
  square([3, 3], LARGE_SQUARE)
  square([3, size - 4], LARGE_SQUARE)
  square([size - 4, 3], LARGE_SQUARE)
  for (const middle of qrAlignCenters(version)) square(middle, SMALL_SQUARE)
  for (let bit = 0; bit < 15; bit++) for (const place of formatPlaces(bit, size)) set(place, 0)
  set([size - 8, 8], 1)
  // Smaller ones are known by their size
  if (version > 6) {
    const bits = versionBits(version)
    for (let bit = 0; bit < 18; bit++)
      for (const place of versionPlaces(bit, size)) set(place, (bits >> bit) & 1)
  }
  const bits = data.flatMap(word => bitsOf(word, 8))
  let next = 0
  for (const [row, column] of walk(size)) if (!isFn[row][column]) mat[row][column] = bits[next++] ?? 0
  return { mat, isFn, size }
}

/** The way of the data: up and down in pairs of columns from the right, past the dotted one. */
function* walk(size: number): Generator<Place> {
  let up = true
  for (let right = size - 1; right > 0; right -= 2) {
    if (right === 6) right--
    for (let i = 0; i < size; i++) {
      const row = up ? size - 1 - i : i
      yield [row, right]
      yield [row, right - 1]
    }
    up = !up
  }
}

/** Where each mask turns dark into light. */
const MASKS: readonly ((i: number, j: number) => boolean)[] = [
  (i, j) => (i + j) % 2 === 0,
  i => i % 2 === 0,
  (_, j) => j % 3 === 0,
  (i, j) => (i + j) % 3 === 0,
  (i, j) => (Math.floor(i / 2) + Math.floor(j / 3)) % 2 === 0,
  (i, j) => ((i * j) % 2) + ((i * j) % 3) === 0,
  (i, j) => (((i * j) % 2) + ((i * j) % 3)) % 2 === 0,
  (i, j) => (((i + j) % 2) + ((i * j) % 3)) % 2 === 0,
]

const RUNS = /0{5,}|1{5,}/g
const LIKE_A_CORNER = /(?=10111010000|00001011101)/g

/** How easily a camera could be misled: by long stripes, blocks, false corners, too much dark or light. */
function qrPenalty(mat: readonly (readonly number[])[], size: number): number {
  const rows = mat.map(row => row.join(''))
  const columns = mat.map((_, column) => mat.map(row => row[column]).join(''))
  let score = 0
  for (const line of [...rows, ...columns]) {
    for (const [run] of line.matchAll(RUNS)) score += run.length - 2
    score += 40 * [...line.matchAll(LIKE_A_CORNER)].length
  }
  for (let i = 1; i < size; i++)
    for (let j = 1; j < size; j++) {
      const dark = mat[i][j] + mat[i - 1][j] + mat[i][j - 1] + mat[i - 1][j - 1]
      if (dark % 4 === 0) score += 3
    }
  const dark = rows.join('').replaceAll('0', '').length
  const share = Math.floor((dark * 20) / size ** 2)
  return score + 10 * Math.min(Math.abs(share - 10), Math.abs(share - 9))
}

/** The picture of a text, or nothing when it is too long for one of this level. */
export function qrEncode(text: string, level: QrLevel): QrSymbol | null {
  const bytes = new TextEncoder().encode(text)
  const version = VERSIONS.find(one => fits(bytes.length, one, level))
  if (!version) return null
  const { mat, isFn, size } = qrBuildMatrix(version, qrEncodeData(bytes, version, level))
  const candidates = MASKS.map((turns, mask) => {
    const masked = mat.map((row, i) =>
      row.map((value, j) => (!isFn[i][j] && turns(i, j) ? 1 - value : value)),
    )
    const format = qrFormatBits(QR_EC_LEVEL_BITS[level], mask)
    for (let bit = 0; bit < 15; bit++)
      for (const [row, column] of formatPlaces(bit, size)) masked[row][column] = (format >> bit) & 1
    return { mat: masked, size, score: qrPenalty(masked, size) }
  })
  return candidates.reduce((best, one) => (one.score < best.score ? one : best))
}

/** The side of a module in a drawing. */
export const QR_MODULE = 6
/** Modules of white around the picture, without which no camera finds it. */
export const QR_MARGIN = 4

/** Draws a symbol; `look` is the drawing's style, `marks` are attributes of it. */
export function qrMarkup({ mat, size }: QrSymbol, look: string, marks = ''): string {
  const side = (size + 2 * QR_MARGIN) * QR_MODULE
  const at = (i: number) => (i + QR_MARGIN) * QR_MODULE
  const dark = mat.flatMap((row, i) =>
    row.map((value, j) =>
      value ? `<rect x="${at(j)}" y="${at(i)}" width="${QR_MODULE}" height="${QR_MODULE}"/>` : '',
    ),
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${side} ${side}" width="${side}" height="${side}" shape-rendering="crispEdges" style="${look};background:#fff" ${marks}><rect width="${side}" height="${side}" fill="#fff"/><g fill="#000">${dark.join('')}</g></svg>`
}

/** A text as a picture that other phones' cameras can read; nothing when it is too long for one. */
export function qrSVG(text: string): string | null {
  const symbol = qrEncode(text, 'Q') ?? qrEncode(text, 'M') ?? qrEncode(text, 'L')
  return symbol && qrMarkup(symbol, 'width:100%;max-width:220px;height:auto')
}
