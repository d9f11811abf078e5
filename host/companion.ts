import { saveBridge, saved, trouble } from './device'

/**
 * A stand-in for what the phone app offers the pet outside the game. Each page lies in a frame of `phone-outside.html`,
 * which is the phone's screen: the small window over other apps is that frame itself. Faults come as in `phone.html`:
 * `phone.fail('write', 'conflict')`, `phone.fail('context', 'throw')`; `phone.allow(false)` calls the pet back.
 */

const frame = window.frameElement as HTMLIFrameElement | null

let active = true

const tell = (deed: string) => parent.postMessage({ phone: deed }, location.origin)

/** The screen lies around the frame. */
function metrics(): string {
  const screen = frame?.parentElement
  const [w, h] = [screen?.clientWidth ?? innerWidth, screen?.clientHeight ?? innerHeight]
  const real = (side: number) => Math.round(side * devicePixelRatio)
  return JSON.stringify({ w: real(w), h: real(h), density: devicePixelRatio, bottom: real(24) })
}

const inPage = (pixels: number) => `${pixels / devicePixelRatio}px`

const common = {
  vibrate: (ms: number) => void navigator.vibrate?.(ms),
}

Object.assign(window, {
  phone: {
    ...trouble,
    allow(may: boolean): void {
      active = may
      dispatchEvent(new Event('pet-companion-visibility'))
    },
  },
  PetSaveBridge007: saveBridge(),
  PetCompanionNative: trouble.wrap({
    /** The pet comes out for the profile that is played. */
    context(): string {
      const found = saved.read()
      const whose = found.ok && { profileId: found.profileId, epoch: found.epoch }
      return JSON.stringify({ active, ...whose })
    },
  }),
  LockDroid: trouble.wrap({ ...common, close: () => tell('close'), toApp: () => tell('open') }),
  Droid: trouble.wrap({
    ...common,
    metrics,
    setPos: (x: number, y: number) =>
      void Object.assign(frame?.style ?? {}, { left: inPage(x), top: inPage(y) }),
    setSize: (w: number, h: number) =>
      void Object.assign(frame?.style ?? {}, { width: inPage(w), height: inPage(h) }),
    openApp: () => tell('open'),
    stop: () => tell('close'),
  }),
})
