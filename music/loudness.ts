/** Two filters that hear as an ear does: less of the depths, more of the heights. Written for 48,000 samples a second. */
const EAR = [
  { b: [1.53512485958697, -2.69169618940638, 1.19839281085285], a: [-1.69065929318241, 0.73248077421585] },
  { b: [1, -2, 1], a: [-1.99004745483398, 0.99007225036621] },
]

const BLOCK = 19_200
const HOP = 4_800

function asHeard(sound: Float32Array): Float64Array {
  let heard = Float64Array.from(sound)
  for (const { b, a } of EAR) {
    let [x1, x2, y1, y2] = [0, 0, 0, 0]
    heard = heard.map(x => {
      const y = b[0] * x + b[1] * x1 + b[2] * x2 - a[0] * y1 - a[1] * y2
      ;[x2, x1, y2, y1] = [x1, x, y1, y]
      return y
    })
  }
  return heard
}

const decibel = (power: number) => -0.691 + 10 * Math.log10(power)

/** How loud a sound is as a whole, in LUFS; pauses don't count. Short sounds count at their loudest. */
export function loudness(sides: Float32Array[]): number {
  const heard = sides.map(asHeard)
  const powers: number[] = []
  for (let from = 0; from === 0 || from + BLOCK <= heard[0].length; from += HOP) {
    let power = 0
    for (const side of heard) for (let i = from; i < from + BLOCK; i++) power += (side[i] ?? 0) ** 2 / BLOCK
    powers.push(power)
  }
  const mean = (list: number[]) => list.reduce((sum, power) => sum + power, 0) / (list.length || 1)
  const audible = powers.filter(power => decibel(power) > -70)
  const gate = decibel(mean(audible)) - 10
  return decibel(mean(audible.filter(power => decibel(power) > gate)))
}
