import { uuid } from '../../core/ids'
import { need } from '../identity'
import { CARE_RULE_VERSION } from '../rule-version'
import type { CareCommand, CareFailure } from './care-stream'

/** After these the server may have done it all the same. */
const UNCERTAIN = ['REQUEST_TIMEOUT', 'NATIVE_ERROR', 'CONNECTION_LOST', 'CONNECTION_FAILED']

const isUncertain = (error: unknown) =>
  (error as CareFailure).transportUncertain === true || UNCERTAIN.includes((error as Error).message)

type Wish = Pick<CareCommand, 'expectedRevision' | 'petId' | 'input'>

/** The last deed of care, until it is known what became of it: asked for again, it is still the same one. */
export class PendingCare {
  command: CareCommand | null = null
  private signature = ''

  /** Sends a deed; what was answered must be kept before the deed is over. */
  async send<T>(
    wish: Wish,
    send: (command: CareCommand) => Promise<T>,
    keep: (answer: T) => unknown,
  ): Promise<T> {
    const signature = JSON.stringify(wish)
    need(!this.command || this.signature === signature, 'CARE_PENDING')
    this.signature = signature
    this.command ??= { ...structuredClone(wish), requestId: uuid(), ruleVersion: CARE_RULE_VERSION }
    let answer: T
    try {
      answer = await send(this.command)
    } catch (error) {
      if (!isUncertain(error)) this.command = null
      throw error
    }
    await keep(answer)
    this.command = null
    return answer
  }

  /** Finishes a deed that was cut off. True: it was too late for it, and the player has to do it again. */
  async recover<T>(
    send: (command: CareCommand) => Promise<T>,
    keep: (answer: T) => unknown,
  ): Promise<boolean> {
    if (!this.command) return false
    try {
      await keep(await send(this.command))
    } catch (error) {
      if ((error as Error).message !== 'CARE_REVISION') throw error
      this.command = null
      return true
    }
    this.command = null
    return false
  }
}
