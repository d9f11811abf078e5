/** What a hand on the pet does to it. */
export const TOUCH = {
  /** A finger that stays so many milliseconds tickles; some species feel it sooner. */
  tickleBaseMs: 650,
  tickleBond: 1.5,
  strokeBond: 0.6,
  strokeJoy: 0.8,
  /** A tap while the pet is afraid of a storm. */
  comfortBond: 1.4,
  boopBond: 0.3,
}
