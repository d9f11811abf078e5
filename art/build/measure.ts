import sharp from 'sharp'

/** Zones of the scene (in its units) whose lightness decides whether pet and interface can be read. */
const ZONES = {
  interface: [25, 0, 375, 120],
  story: [25, 290, 375, 420],
  pet: [120, 380, 290, 540],
  left: [25, 380, 120, 690],
  right: [290, 380, 375, 690],
  navigation: [25, 690, 375, 760],
} as const

/** Lightness in percent and its spread in each zone of a backdrop, as `70 ±5`. */
export async function values(path: string): Promise<string[]> {
  const { data, info } = await sharp(path).greyscale().raw().toBuffer({ resolveWithObject: true })
  const k = info.height / 760
  return Object.entries(ZONES).map(([name, [u0, v0, u1, v1]]) => {
    let [count, sum, squares] = [0, 0, 0]
    for (let y = Math.round(v0 * k); y < v1 * k; y++)
      for (let x = Math.round(info.width / 2 + (u0 - 200) * k); x < info.width / 2 + (u1 - 200) * k; x++) {
        const value = data[(y * info.width + x) * info.channels] / 2.55
        count++
        sum += value
        squares += value * value
      }
    const mean = sum / count
    return `${name} ${Math.round(mean)} ±${Math.round(Math.sqrt(squares / count - mean * mean))}`
  })
}
