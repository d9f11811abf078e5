import type { Module } from '../core/module'
import * as about from './about'
import * as consentCard from './consent-card'
import * as contact from './contact'
import * as credits from './credits'
import * as faultReport from './fault-report-dialog'
import * as guide from './guide'
import * as helpButtons from './help-buttons'
import * as legal from './legal'
import * as licences from './licences'
import * as notesView from './notes-view'
import * as patchNotesDialog from './patch-notes-dialog'
import * as privacy from './privacy'

/** What tells about the game. */
export const modules: Module[] = [
  about,
  legal,
  licences,
  credits,
  contact,
  privacy,
  consentCard,
  faultReport,
  notesView,
  patchNotesDialog,
  guide,
  helpButtons,
]
