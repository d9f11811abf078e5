/** What the phone app offers the page. A plain browser has none of it; each room declares what it uses. */
export interface Bridge {
  goHome?(): void
}

declare global {
  interface Window {
    PetBridge?: Bridge
    PetOnlineNative?: object
  }
}

export const bridge = (): Bridge | undefined => (typeof window === 'undefined' ? undefined : window.PetBridge)

/** Whether the game runs inside the phone app, where play mode stores it. */
export const onPhone = (): boolean => typeof window !== 'undefined' && Boolean(window.PetOnlineNative)

/** Calls one of the app's objects, as a member: it knows no other way. */
export const callHost = (host: object | undefined, call: string, ...given: unknown[]): unknown =>
  (host as Record<string, (...args: unknown[]) => unknown>)[call](...given)

/** Asks one of the app's objects; an answer in JSON is read. Throws when the app can't answer. */
export function ask(host: object | undefined, call: string, ...given: unknown[]): unknown {
  const answer = callHost(host, call, ...given)
  return typeof answer === 'string' ? JSON.parse(answer) : answer
}

/** The same for who does without an answer: nothing (undefined) when there is none. */
export function tryAsk(host: object | undefined, call: string, ...given: unknown[]): unknown {
  try {
    return ask(host, call, ...given)
  } catch {
    return undefined
  }
}
