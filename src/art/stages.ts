import { own } from '../core/numbers'
import type { Stage } from '../state/records'

/** The measures of one life stage, in units of the 200 × 215 pet picture. */
export interface StageShape {
  headR: number
  headY: number
  bodyW: number
  bodyH: number
  /** The level at which the body is widest. */
  bodyY: number
  eyeS: number
  earS: number
  /** Scales the tail. */
  partS: number
  feet: number
  /** How large the whole picture is shown. */
  size: number
}

const shape = (
  headR: number,
  headY: number,
  bodyW: number,
  bodyH: number,
  bodyY: number,
  eyeS: number,
  earS: number,
  partS: number,
  feet: number,
  size: number,
): StageShape => ({ headR, headY, bodyW, bodyH, bodyY, eyeS, earS, partS, feet, size })

/** In order of life. */
export const STAGEP: Readonly<Record<Stage, StageShape>> = {
  baby: shape(46, 112, 62, 50, 170, 1.18, 0.7, 0.6, 0.7, 0.55),
  kid: shape(50, 102, 74, 62, 161, 1.08, 0.85, 0.78, 0.85, 0.7),
  teen: shape(52, 96, 84, 72, 155, 1, 0.95, 0.92, 0.95, 0.85),
  adult: shape(55, 90, 94, 80, 151, 1, 1, 1, 1, 1),
  mature: shape(55, 91, 98, 82, 150, 0.98, 1, 1, 1, 1.04),
  senior: shape(53, 96, 97, 74, 153, 0.94, 0.96, 1, 1, 0.96),
}

/** Arm length, leg width and limb thickness. */
export interface Build {
  armS: number
  legS: number
  thick: number
}

const BUILDD: Readonly<Build> = { armS: 1, legS: 1, thick: 1 }

const BUILD: Readonly<Record<string, Partial<Build>>> = {
  flauschi: { armS: 0.82, legS: 0.82, thick: 1.15 },
  wuschel: { armS: 0.9, legS: 1.2 },
  grummel: { armS: 1.12, thick: 1.25 },
  zahni: { armS: 1.08, legS: 1.05, thick: 1.12 },
  glibbi: { armS: 0.78, legS: 0.8, thick: 1.1 },
  kraxx: { armS: 0.92, thick: 0.9 },
  nyx: { armS: 0.92, thick: 0.9 },
  traumi: { armS: 0.9, legS: 0.95, thick: 0.85 },
  prisma: { armS: 0.95, thick: 0.9 },
  donni: { armS: 1.1, legS: 1.05, thick: 1.15 },
  quarzi: { legS: 1.1, thick: 0.95 },
  luni: { armS: 0.88, thick: 1.08 },
  boo: { armS: 0.9, thick: 0.9 },
}

export const BUILDOF = (species: string): Build => ({ ...BUILDD, ...own(BUILD, species) })
