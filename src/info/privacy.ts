import { openRun } from '../audio/surroundings'
import { $ } from '../core/dom'
import { bridge } from '../core/host'
import { quietly } from '../core/seams'
import { closeOnBack } from '../shell/back-key'
import { dialogIsOpen } from '../shell/dialog'
import { autoCheckAllowed, autoCheckChosen, choice, setChoice } from './consent'
import { answer, hideCard, isAsking, showCard } from './consent-card'
import { noticeIsOpen, showNotice } from './privacy-notice'
import { log, noticeDue, versionKey } from './privacy-record'

const EACH = 400
const NEXT = 250

/** A browser that shows the game has no privacy notice, and asks nothing. */
const isInApp = () => typeof bridge()?.getReleaseIdentityV1 === 'function'

const titleIsShown = () => $('#welcome007')?.checkVisibility({ visibilityProperty: true }) ?? false

const isBusy = () => Boolean($<HTMLDialogElement>('#pet-update-gate')?.open) || openRun()?.state === 'play'

/** Answered in this run, also where the device could not store it. */
let isAnswered = false

const mayAsk = () => !isAnswered && !choice() && titleIsShown()

/** First what everybody has to see once, then the question on the title. */
function step(): void {
  if (isBusy()) return
  if (noticeDue()) showNotice(false, () => setTimeout(step, NEXT))
  else if (isAsking() ? titleIsShown() : mayAsk() && !dialogIsOpen()) showCard()
  else hideCard()
}

function watch(): void {
  if (!isInApp()) return
  step()
  // The title comes with the page or not at all
  if (noticeDue() || noticeIsOpen() || isAsking() || mayAsk()) setTimeout(watch, EACH)
}

type Listener = (choice: 'yes' | 'no') => void
const listeners = new Set<Listener>()

export const published = {
  PetPrivacy063: Object.freeze({
    noticeDue,
    versionKey,
    autoCheckAllowed,
    choice,
    setChoice,
    log,
    blocked: noticeIsOpen,
    showNotice: (review?: boolean) => showNotice(review),
    onChoice(listener: Listener) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }),
}

export function install(): void {
  closeOnBack('privacy notice', {
    isOpen: () => noticeIsOpen() || isAsking(),
    // Only its own button closes the notice
    close: () => {
      if (!noticeIsOpen()) answer(false)
    },
  })
  autoCheckChosen.on(chosen => {
    isAnswered = true
    for (const listener of listeners) quietly(() => listener(chosen))
  })
}

export function ready(): void {
  setTimeout(watch, EACH)
}
