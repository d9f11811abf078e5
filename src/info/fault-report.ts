/*
 * Turns what the player typed into a mail letter and a mailto link, or into a refusal that names
 * the first problem. `buildReport` runs `validDraft` first and stops at its refusal; only then
 * does it add the app facts from `cleanMeta`, the device lines and the answers. Nothing is cut or
 * sent here: an overlong link is only flagged by `mailtoFits`. The functions keep no state, so
 * each call stands on its own.
 */
import { isPlainMap, own } from '../core/numbers'
import type { Language } from '../core/texts'
import { RECIPIENT, TEXT } from './fault-report-texts'

export const PRODUCT = 'zibbo'
export const NAME = 'Zibbo'

/** What the player writes, and how long it may be. */
export const LIMITS = { area: 80, title: 120, steps: 6000, expected: 3000, actual: 6000, frequency: 40 }
export const FREQUENCIES = ['once', 'sometimes', 'always', 'unknown'] as const

export type Field = keyof typeof LIMITS
type Draft = Record<Field, string>

interface Refusal {
  ok: false
  code: 'empty' | 'long' | 'invalid'
  field?: Field
}

export interface Report {
  ok: true
  recipient: string
  subject: string
  body: string
  /** The whole letter, as the player sees it before it leaves. */
  text: string
  uri: string
  mailtoFits: boolean
}

const LONGEST_LINK = 1800
/**
 * Control characters except tab, line breaks and U+0080 to U+009F; a bell character, U+0007, is
 * refused. There is no `g` flag, so `test` carries no position from one call to the next.
 */
const FORBIDDEN = /(?![\t\n\r\u0080-\u009f])\p{Cc}/u
const isField = (key: string): key is Field => Object.hasOwn(LIMITS, key)

const refuse = (code: Refusal['code'], field?: Field): Refusal => ({
  ok: false,
  code,
  ...(field && { field }),
})

export function validDraft(draft: unknown): { ok: true } | Refusal {
  if (!isPlainMap(draft) || !Object.keys(draft).every(isField)) return refuse('invalid')
  // Goes in the order of `LIMITS`, so the first bad field is the one reported.
  for (const field of Object.keys(LIMITS).filter(isField)) {
    const text = draft[field]
    if (typeof text !== 'string' || !text.trim()) return refuse('empty', field)
    // Only an unpaired half matches under the `u` flag; `encodeURIComponent` would throw on it
    // later.
    if (/\p{Surrogate}/u.test(text)) return refuse('invalid', field)
    if (text.length > LIMITS[field]) return refuse('long', field)
    if (FORBIDDEN.test(text)) return refuse('invalid', field)
  }
  const { title, frequency } = draft as Draft
  const isKnown = FREQUENCIES.some(word => word === frequency)
  // The title becomes the subject and has to stay on one line.
  return /[\r\n]/.test(title) || !isKnown ? refuse('invalid') : { ok: true }
}

const META = ['app', 'channel', 'versionName', 'versionCode', 'packageName'] as const

/** A short text of the app's own, on one line. */
const isLine = (text: unknown, most: number): text is string =>
  typeof text === 'string' && text.length <= most && !/\p{Cc}/u.test(text)

/** Only what the app says of this game counts. */
export function cleanMeta(meta: unknown, language?: unknown): Record<(typeof META)[number], string> {
  const unknown = TEXT.unverified[language === 'en' ? 'en' : 'de']
  const given = isPlainMap(meta) && meta.productId === PRODUCT ? meta : {}
  const fact = (key: (typeof META)[number], otherwise = unknown) => {
    const value = own(given, key)
    // 630 becomes '630'; 0 or a fraction falls through, is no string either and ends as the
    // fallback.
    if (key === 'versionCode' && Number.isSafeInteger(value) && (value as number) > 0) return String(value)
    return isLine(value, 120) ? value : otherwise
  }
  return {
    app: fact('app', NAME),
    channel: fact('channel'),
    versionName: fact('versionName'),
    versionCode: fact('versionCode'),
    packageName: fact('packageName'),
  }
}

const DEVICE = {
  manufacturer: 'Manufacturer',
  model: 'Model',
  android: 'Android/OS',
  webView: 'WebView/Browser',
}

/** The report as it would be sent; `device` only when the player wants it in. */
export function buildReport(
  draft: unknown,
  meta: unknown,
  device: unknown,
  language?: unknown,
): Report | Refusal {
  const checked = validDraft(draft)
  if (!checked.ok) return checked
  const lang: Language = language === 'en' ? 'en' : 'de'
  const say = (key: keyof typeof TEXT) => TEXT[key][lang]
  const written = draft as Draft
  const { app, channel, versionName, versionCode, packageName } = cleanMeta(meta, lang)
  // Only the four labelled keys are copied, so other device data cannot slip in. Without a map one
  // line says that nothing was added; a map without usable values adds no line.
  const facts = isPlainMap(device)
    ? Object.entries(DEVICE).flatMap(([key, label]) => {
        const value = own(device, key)
        return isLine(value, 512) ? `${label}: ${value}` : []
      })
    : [say('noDevice')]
  const answers = (['area', 'steps', 'expected', 'actual'] as const).flatMap(field => [
    '',
    `${say(field)}:`,
    written[field],
  ])
  const subject = `[${NAME}] ${written.title.trim()}`
  const body = [
    say('metadata'),
    `App: ${app}`,
    `Channel: ${channel}`,
    `Version: ${versionName} (${versionCode})`,
    `Package: ${packageName}`,
    ...facts,
    ...answers,
    ...['', `${say('frequency')}:`, say(written.frequency as (typeof FREQUENCIES)[number])],
  ].join('\n')
  const text = `${say('to')}: ${RECIPIENT}\n${say('subject')}: ${subject}\n\n${body}`
  // Encoding keeps line breaks and `&` from splitting the link; `mailtoFits` measures this encoded
  // form, where one line break counts as three characters (%0A).
  const uri = `mailto:${RECIPIENT}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`
  return {
    ok: true,
    recipient: RECIPIENT,
    subject,
    body,
    text,
    uri,
    mailtoFits: uri.length <= LONGEST_LINK,
  }
}
