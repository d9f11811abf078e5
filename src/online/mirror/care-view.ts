import type { PlainMap } from '../../core/numbers'
import { type Identity, need, OnlineFailure } from '../identity'
import { CareTransport, type CareValue } from './care-stream'

/** The page that shows pets whom the server looks after. */
export interface CareView {
  active?: boolean
  applyCareEvent(value: PlainMap): unknown
  applyState(value: PlainMap): unknown
  close(force?: boolean): unknown
}

/** Whoever can open such a page; this game brings none along. */
interface CareHost {
  open(options: PlainMap): Promise<CareView>
  close(): unknown
}

declare global {
  interface Window {
    PetOnlineOriginalContext?: CareHost
  }
}

interface CareOpening {
  identity: Identity
  guest: boolean
  /** Finishes a deed that was cut off; true when the player has to do it again. */
  recover(): Promise<boolean>
  /** Keeps what the server has told. */
  keep(value: CareValue): unknown
  /** The pets as they are known now. */
  value(): CareValue
  /** What the page needs beside the pets and the ways to and fro. */
  options(value: CareValue, view: () => CareView | null): PlainMap
  /** Before a line that has ended is opened anew; false: somebody else plays now, and all begins again. */
  reopen?(): Promise<boolean>
  /** The line, as soon as there is one. */
  opened(stream: CareTransport): void
}

/** What the player may see of an answer. */
export function publicValue({ checkpoint: _proof, ...value }: PlainMap): PlainMap {
  const { current } = value
  return current ? { ...value, current: publicValue(current as PlainMap) } : value
}

export function careHost(): CareHost {
  const host = window.PetOnlineOriginalContext
  // A sentence in place of a code: the player reads the general words, not to check what was typed
  if (!host) throw new Error('No page for it')
  return host
}

/** Opens the page of pets whom the server looks after, on a live line that is opened anew when it breaks. */
export async function openCareView(opening: CareOpening): Promise<CareView> {
  const { identity, guest, recover, keep, value: known, options, reopen, opened } = opening
  const context = identity.context
  let view: CareView | null = null
  let stream!: CareTransport
  let reopening: Promise<unknown> | null = null

  /** A new line; answers whether the last deed has to be done again. */
  const connect = async (): Promise<boolean> => {
    const isLate = await recover()
    stream = new CareTransport(identity, {
      guest,
      async onEvent(value) {
        await keep(value)
        need(view, 'CARE_CONTEXT_NOT_READY')
        await view.applyCareEvent(publicValue(value))
      },
      onError(error) {
        if (error.message === 'CARE_BACKGROUND') return
        view?.close(true)
        dispatchEvent(new Event('pet-original-care-failed'))
      },
    })
    opened(stream)
    await keep(await stream.open())
    return isLate
  }

  const show = (isLate: boolean) =>
    view!.applyState({ ...publicValue(known()), ...(isLate && { careRetryRequired: true }) })

  const comeBack = async () => {
    if (reopen && !(await reopen())) return
    await show(await connect())
    await stream.ready()
  }

  const careControl = async (action: string): Promise<void> => {
    need(identity.isCurrent(context), 'PROFILE_CHANGED')
    if (action === 'close') await stream.close()
    else if (action === 'hidden') {
      if (stream.active)
        await stream.visibility(false).catch(error => {
          if (!stream.backgrounded) throw error
        })
    } else if (stream.active) await stream.visibility(true)
    else {
      reopening ??= comeBack().finally(() => {
        reopening = null
      })
      await reopening
    }
  }

  try {
    const isLate = await connect()
    view = await careHost().open({
      kind: 'care',
      careStream: true,
      playMode: 'online',
      choiceKnown: true,
      ...options(known(), () => view),
      onCareControl: careControl,
      onCommandPresented: (requestId: string) => stream.presented(requestId),
    })
    if (isLate) await show(true)
    await stream.ready()
    return view
  } catch (error) {
    stream?.fail(error as Error)
    throw error
  }
}

/** The page is closed by the player. */
export function endCare(stream: CareTransport | null): void {
  if (stream?.active) stream.fail(new OnlineFailure('ORIGINAL_CONTEXT_CLOSED'))
}
