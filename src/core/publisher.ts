/**
 * Everything that only the publisher of the game knows, and nothing else. What stands in [brackets] is still missing;
 * `npm run build` names it.
 */

/** Who answers for the game, as the imprint shows it. */
export const ZIBBO_PROVIDER = {
  brand: 'Vortel Studio',
  name: '[Name des Anbieters]',
  careOf: '[c/o]',
  street: '[Straße und Hausnummer]',
  postalCode: '[PLZ]',
  city: '[Ort]',
  country: '[Land]',
  /** For everything, and for trouble with the game. */
  contactEmail: '[E-Mail für Fragen]',
  reportEmail: '[E-Mail für Fehler]',
}

/** The server from which updates and the server's state come. */
export const DOWNLOAD_HOST = '[downloads.example]'

/** The published editions: application id, and the name under which the phone shows it. */
export const EDITIONS = {
  'studio.vortel.zibbo.tester': { line: 'tester', label: 'Zibbo Tester' },
  'studio.vortel.zibbo.velmo': { line: 'velmo', label: 'Zibbo Velmo' },
  'studio.vortel.zibbo': { line: 'live', label: 'Zibbo' },
} as const

/** The ids above are examples until the editions have been registered under them; then this becomes true. */
const EDITIONS_ARE_REGISTERED: boolean = false

/** Libraries in the phone app around the game, all under the MIT License. */
export const APP_LIBRARIES = [
  {
    name: '[WebSocket-Bibliothek]',
    version: '1.6.0',
    source: '[Adresse der Lizenzdatei]',
    copyright: '[Copyright-Zeile]',
  },
  {
    name: '[Logging-Schnittstelle]',
    version: '2.0.13',
    source: '[Adresse der Lizenzdatei]',
    copyright: '[Copyright-Zeile]',
  },
]

export const isMissing = (text: string): boolean => /^\[.*\]$/.test(text)

/** What the publisher has yet to fill in. */
export function missing(): string[] {
  const gaps = (name: string, facts: Record<string, string>) =>
    Object.keys(facts)
      .filter(key => isMissing(facts[key]))
      .map(key => `${name}.${key}`)
  return [
    ...gaps('ZIBBO_PROVIDER', ZIBBO_PROVIDER),
    ...(isMissing(DOWNLOAD_HOST) ? ['DOWNLOAD_HOST'] : []),
    ...(EDITIONS_ARE_REGISTERED ? [] : ['EDITIONS']),
    ...APP_LIBRARIES.flatMap((library, i) => gaps(`APP_LIBRARIES[${i}]`, library)),
  ]
}
