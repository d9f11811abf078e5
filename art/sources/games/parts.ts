import { lerp, Picture, type Ramp, stroke } from '../../kit'

/**
 * A phone shows the middle of these: of `field`, 690 pixels across when it stands and 520 down when it lies; of
 * `upright`, 740 across; of `lying`, 620 down. What tells the story stands in both, around a calm middle.
 */
export const field = (seed: number) => new Picture(1152, 1440, seed)
export const upright = (seed: number) => new Picture(1024, 1536, seed)
export const lying = (seed: number) => new Picture(1600, 760, seed)

/** Shafts of light from above, leaning like the sun. */
export function rays(p: Picture, x: number, y: number, length: number, colour: string, opacity = 0.2): void {
  for (let i = 0; i < 7; i++) {
    const left = x + (i - 3) * length * 0.15 + p.random.wobble(30)
    const wide = p.random.between(0.03, 0.09) * length
    const lean = length * 0.22 + (i - 3) * length * 0.05
    const shape = `M${left} ${y}h${wide}l${lean + wide} ${length}h${-wide * 2.6}Z`
    p.fill(
      shape,
      p.linear(
        [
          [0, colour, opacity],
          [1, colour, 0],
        ],
        [0, y],
        [0, y + length],
      ),
      { blur: 8 },
    )
  }
}

/** Level boards of a floor that come nearer: each row is higher than the one behind it. */
export function planks(p: Picture, top: number, colours: Ramp, rows = 7, tone = 0.56): void {
  const deep = p.height - top
  const rowAt = (i: number) => top + deep * (i / rows) ** 1.5
  for (let i = 0; i < rows; i++) {
    const [y, end] = [rowAt(i), rowAt(i + 1)]
    const own = tone + p.random.wobble(0.05) + i * 0.012
    p.fill(`M0 ${y}H${p.width}V${end + 1}H0Z`, colours(own))
    p.touches(
      t => {
        for (let k = 0; k < 60; k++) {
          const v = t.random()
          t.add(
            0,
            colours(own + t.random.wobble(0.13)),
            stroke(
              t.random() * p.width,
              lerp(y + 2, end - 2, v),
              t.random.wobble(0.01),
              40 + i * 26,
              1 + i * 0.7,
            ),
          )
        }
      },
      { opacity: 0.5 },
    )
    p.line(`M0 ${y}H${p.width}`, colours(0.08), 1.5 + i * 0.6, { opacity: 0.55 })
    p.line(`M0 ${y + 2 + i * 0.6}H${p.width}`, colours(0.98), 1 + i * 0.4, { opacity: 0.4 })
    for (let x = p.random.between(0, 300); x < p.width; x += p.random.between(260, 460))
      p.line(`M${x} ${y}V${end}`, colours(0.1), 1.5 + i * 0.4, { opacity: 0.45 })
  }
}
