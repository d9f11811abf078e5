// Seasons pay more, mornings bring gifts and nights put pets to bed: so every file of tests begins on the same day,
// whatever the machine's calendar says. Time runs on from there.

/** An afternoon in May: no pet's night, no meal time, no feast. */
const AFTERNOON = new Date(2026, 4, 12, 15).getTime()

const Real = Date
const shift = AFTERNOON - Real.now()
const now = () => Real.now() + shift

globalThis.Date = class extends Real {
  constructor(...given: unknown[]) {
    super(...((given.length ? given : [now()]) as [number]))
  }
  static override now = now
} as DateConstructor
