import { t } from '../../core/texts'
import { profileStore } from '../../state/profiles'
import { wiping } from '../../state/save'
import { confirmDlg, dlg } from '../dialog'
import { vib } from '../vibration'

const HOLD = 2000
/** The click that follows a touch must pass before the dialog comes. */
const CLICK_PASSES = 40

/** Starting a profile anew destroys its progress: it takes a long press and two clear answers. */
export const ResetSpielstand = {
  holdMs: HOLD,

  bind(button: HTMLElement, fill: HTMLElement | null): void {
    let pointer: number | null = null
    let opened = false
    let timer = 0
    let bar: Animation | undefined

    const end = (event: PointerEvent) => {
      if (event.pointerId !== pointer) return
      // A finger stays with its button, also when the page was drawn anew below it
      const completed = opened && event.type === 'pointerup' && button.isConnected
      clearTimeout(timer)
      bar?.cancel()
      pointer = null
      if (event.type !== 'pointerup') opened = false
      if (!completed) return
      setTimeout(() => {
        opened = false
        ResetSpielstand.firstWarning()
      }, CLICK_PASSES)
    }

    button.onpointerdown = event => {
      if (!event.isTrusted || event.button !== 0 || pointer !== null) return
      pointer = event.pointerId
      opened = false
      try {
        button.setPointerCapture(pointer)
      } catch {
        // Then the press ends when the finger leaves the button.
      }
      bar = fill?.animate({ transform: ['scaleX(0)', 'scaleX(1)'] }, { duration: HOLD, fill: 'forwards' })
      timer = window.setTimeout(() => {
        opened = true
        bar?.cancel()
        vib(24)
      }, HOLD)
    }
    button.onpointerup = end
    button.onpointercancel = end
    // Only a press that could not be captured ever leaves
    button.onpointerleave = end
    button.onlostpointercapture = event => {
      if (!opened) end(event)
    }
    button.oncontextmenu = event => event.preventDefault()
    button.onclick = () => {
      if (opened) opened = false
      else ResetSpielstand.hint()
    }
  },

  hint: () => dlg({ title: t('set_reset'), text: t('set_reset_hold'), btns: [{ label: t('ok') }] }),

  firstWarning: () =>
    confirmDlg(t('set_reset'), t('set_reset_d'), () => ResetSpielstand.finalWarning(), true),

  finalWarning: () => confirmDlg(t('set_reset'), t('set_reset_d2'), () => ResetSpielstand.commit(), true),

  commit: (): boolean => !wiping && profileStore.resetCurrent(),
}
