/*
 * Adds the texts, installs the scanner and calls `showSession` on session events other than
 * `message` and `sent`.
 */
import { liveSession as session } from '../live/session'
import { showSession } from './dialogs'
import * as scanner from './scanner'
import { addPairingTexts } from './texts'

addPairingTexts()
scanner.install()
session.on(({ type }) => type !== 'message' && type !== 'sent' && showSession())

export { hostDialog, joinDialog, pair, roomDialog } from './dialogs'
