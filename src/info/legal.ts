import { slot } from '../core/seams'
import type { Pair } from '../core/texts'

/** Stands wherever one can begin to play with others. */
export const ZIBBO_MINOR_NOTICE: Pair = {
  de: 'Wenn du minderjährig bist, besprich die Online-Nutzung vor dem Spielen oder Registrieren mit deinen Eltern oder Sorgeberechtigten und hole eine erforderliche Zustimmung ein.',
  en: 'If you are a minor, discuss online use with your parents or legal guardians before playing or registering and obtain any required approval.',
}

/** The card with imprint and privacy, with or without the way to the contact form; the legal pages fill it. */
export const privacyInformation = slot((_withContact = true): HTMLElement | null => null)
