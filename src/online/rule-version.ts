declare const __RULE_VERSION__: string

/** Names the rules that phones and server share; the build works it out from the rules themselves. */
export const RULE_VERSION = __RULE_VERSION__

declare const __CARE_RULE_VERSION__: string

/** Names the rules by which pets live, for whoever lets them live elsewhere. */
export const CARE_RULE_VERSION = __CARE_RULE_VERSION__

export const isRuleVersion = (value: unknown): value is string =>
  typeof value === 'string' && /^[0-9a-f]{64}$/.test(value)
