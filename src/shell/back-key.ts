import { $ } from '../core/dom'
import { op } from '../core/seams'
import { dialogIsOpen } from './dialog'
import { bridge } from './host'
import { UI } from './ui'

/** The system's back key. A room with a panel of its own puts a layer here that closes it first. */
export const handleBack = op((): boolean | undefined => {
  if (dialogIsOpen()) UI.closeDlg()
  else if (!$('#boarding')?.classList.contains('hidden')) return
  else if (UI.scr !== 'home') UI.show('home')
  else bridge()?.goHome?.()
})
