/*
 * Answers what can be asked about an accessory's id: where it is worn, what that place is called
 * and how it is drawn. WORN and the milestone regions are merged into one table of slots, the
 * drawings of the sibling files into one table by id. accSVG asks three sources in turn and
 * returns SVG markup.
 */
import { own } from '../../core/numbers'
import type { Pair } from '../../core/texts'
import { paintedAccessory } from '../sources'
import type { Palette } from '../species'
import { BODY_DRAWINGS } from './body'
import { HAND_DRAWINGS } from './hand'
import { HEAD_DRAWINGS } from './head'
import { MILESTONE_REGIONS, milestoneAccessory } from './milestones'
import { SKIN_DRAWINGS } from './skins'
import type { AccessoryDrawing } from './types'

/**
 * Adding a slot here makes the compiler ask for its entries in WORN and REGN.
 */
export type Slot = 'kopf' | 'gesicht' | 'hals' | 'koerper' | 'ruecken' | 'hand' | 'voll'

/**
 * Ids are parted by exactly one space: a second one would put an empty id into ACCREG. An id
 * listed twice gets the later slot, and a milestone region wins over both.
 */
const WORN: Readonly<Record<Slot, string>> = {
  kopf: 'bow beanie flower crown pirate halo devil santahat strohhut imkerhut pilzhut geweih muschelkrone seestern zipfel eiskrone sternreif ritterhelm schattenkap regenband kochmuetze zylinder bandana blumenkranz',
  gesicht: 'glasses taucherbrille festmaske monokel sonnenbrille pflaster schnauzer',
  hals: 'chain halstuch moosschal winterschal fellkragen wolkenkr perlenkette gloeckchen',
  koerper: 'latzhose schwimmring weste kimono taucheranzug ritterbrust',
  ruecken: 'blattumhang federfl kometen rucksack kaeferfl sternumhang panzer',
  hand: 'mistgabel rankenstab dreizack laterne_h kescher zauberstab angel ballon',
  voll: 'skin_glut skin_kaktus skin_geist skin_vogel skin_wald skin_welle skin_frost skin_stern',
}

/** The slot of every accessory; one without an entry sits on the head. */
export const ACCREG: Readonly<Record<string, Slot>> = {
  ...Object.fromEntries(
    Object.entries(WORN).flatMap(([slot, ids]) => ids.split(' ').map(id => [id, slot as Slot])),
  ),
  ...MILESTONE_REGIONS,
}

export const REGN: Readonly<Record<Slot, Pair>> = {
  kopf: { de: 'Kopf', en: 'head' },
  gesicht: { de: 'Gesicht', en: 'face' },
  hals: { de: 'Hals', en: 'neck' },
  koerper: { de: 'Körper', en: 'body' },
  ruecken: { de: 'Rücken', en: 'back' },
  hand: { de: 'Hand', en: 'hand' },
  voll: { de: 'ganze Figur', en: 'whole body' },
}

/** Costumes that recolour the whole pet. */
export const SKINPAL: Readonly<Record<string, Omit<Palette, 'accent'>>> = {
  skin_vogel: { base: '#C9A45E', light: '#E0C286', dark: '#8A6A38', belly: '#EFDCB4', blush: '#D9A45E' },
  skin_wald: { base: '#4F8542', light: '#7FB05E', dark: '#2E5C2E', belly: '#C8E8A8', blush: '#8FBE62' },
  skin_welle: { base: '#4EC0C8', light: '#9EE8E8', dark: '#2C8296', belly: '#D8F4F4', blush: '#7FD6DE' },
  skin_frost: { base: '#B6E2FA', light: '#E4F2FC', dark: '#5E93BE', belly: '#F4FAFF', blush: '#9EC6E8' },
  skin_stern: { base: '#8A6BD8', light: '#C4A8F0', dark: '#5E3E9E', belly: '#E8DCFA', blush: '#B49AE8' },
}

/**
 * The later table wins when two of them share an id.
 */
const DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  ...HEAD_DRAWINGS,
  ...BODY_DRAWINGS,
  ...HAND_DRAWINGS,
  ...SKIN_DRAWINGS,
}

/** One accessory for a head of radius `hR` at height `hY`; '' for an id that nobody draws. */
export function accSVG(id: string, hR: number, hY: number, ghost = false): string {
  // An empty string counts as no answer, so the next source is asked: painted, then milestone,
  // then the table. With hR 50 and hY 80 a drawing gets topY 33, just below the head's top at 30.
  return (
    paintedAccessory(id, hR, hY) ||
    milestoneAccessory(id, hR, hY, ghost) ||
    (own(DRAWINGS, id)?.({ hR, hY, topY: hY - 0.94 * hR }) ?? '')
  )
}
