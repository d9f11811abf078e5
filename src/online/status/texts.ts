/*
 * Holds the German and English words for the server light, for announced repairs and for the
 * reasons of past or present ones. The tables are keyed by the types of the status code, so a new
 * view, purpose or reason doesn't compile until it has its words here. Nothing is filled in here:
 * texts with braces are templates, and whoever shows them puts in the times.
 */
import { type Pair, pair } from '../../core/texts'
import type { Purpose, Reason } from './document'
import type { StatusView } from './server-status'

/**
 * Green stands for a server that runs, also shortly before and after repairs; red for one that is
 * closed or in trouble; grey when the app can't tell.
 */
type Tone = 'green' | 'red' | 'grey'

interface Row {
  tone: Tone
  /** On the chip. */
  word: Pair
  /**
   * Tells apart what the chip doesn't: announced and ended repairs both have the word Online
   * there, but titles of their own.
   */
  title: Pair
  /** On the title screen; {t} is the clock. */
  short: Pair
  about: Pair
}

/**
 * One object shared by three rows, so it must not be changed in place; a row that needs another
 * word gets its own pair.
 */
const ONLINE = pair('Online', 'Online')

/**
 * Only the short text of announced repairs has a {t} to fill; the others can be shown as they are.
 */
export const VIEWS: Record<StatusView, Row> = {
  online: {
    tone: 'green',
    word: ONLINE,
    title: ONLINE,
    short: pair('Server online', 'Server online'),
    about: {
      de: 'Freunde, Chat und Internetpartien laufen.',
      en: 'Friends, chat and internet matches are running.',
    },
  },
  announced: {
    tone: 'green',
    word: ONLINE,
    title: pair('Wartung angekündigt', 'Maintenance announced'),
    short: pair('Wartung ab {t}', 'Maintenance from {t}'),
    about: {
      de: 'Freunde, Chat und Internetpartien laufen noch.',
      en: 'Friends, chat and internet matches are still running.',
    },
  },
  maintenance: {
    tone: 'red',
    word: pair('Wartung', 'Maintenance'),
    title: pair('Wartung läuft', 'Maintenance in progress'),
    short: pair('Server: Wartung', 'Server: maintenance'),
    about: {
      de: 'Freunde, Chat, Internetpartien und die Cloud-Sicherung sind kurz pausiert.',
      en: 'Friends, chat, internet matches and cloud backup are briefly paused.',
    },
  },
  ended: {
    tone: 'green',
    word: ONLINE,
    title: pair('Wartung beendet', 'Maintenance finished'),
    short: pair('Server online', 'Server online'),
    about: {
      de: 'Alles läuft wieder. Die App verbindet sich von selbst neu.',
      en: 'Everything is running again. The app reconnects on its own.',
    },
  },
  down: {
    tone: 'red',
    word: pair('Störung', 'Disruption'),
    title: pair('Störung', 'Disruption'),
    short: pair('Server: Störung', 'Server: disruption'),
    about: {
      de: 'Der Server ist gerade nicht erreichbar oder ungeplant geschlossen. Er öffnet nach einer Prüfung von selbst.',
      en: 'The server cannot be reached right now or closed unexpectedly. It reopens on its own after a check.',
    },
  },
  offline: {
    tone: 'grey',
    word: pair('Offline', 'Offline'),
    title: pair('Du bist offline', 'You are offline'),
    short: pair('Offline', 'Offline'),
    about: {
      de: 'Dein Handy hat gerade kein Internet – kein Serverfehler.',
      en: 'Your phone has no internet right now – not a server problem.',
    },
  },
  unknown: {
    tone: 'grey',
    word: pair('?', '?'),
    title: pair('Status unbekannt', 'Status unknown'),
    short: pair('Server: unbekannt', 'Server: unknown'),
    about: {
      de: 'Die Statusangabe ist gerade nicht lesbar oder zu alt.',
      en: 'The status information cannot be read right now or is too old.',
    },
  },
  manual: {
    tone: 'grey',
    word: pair('?', '?'),
    title: pair('Status nicht abgefragt', 'Status not checked'),
    short: pair('Server: antippen', 'Server: tap to check'),
    about: {
      de: 'Automatische Abfragen sind aus. Tippe hier, um den Serverstatus jetzt einmal zu prüfen.',
      en: 'Automatic checks are off. Tap here to check the server status once now.',
    },
  },
}

export const PURPOSES: Record<Purpose, Pair> = {
  update: pair('Update', 'Update'),
  backup: pair('Sicherung', 'Backup'),
  server: pair('Serverpflege', 'Server care'),
}

/**
 * Not interchangeable with the purposes, though both know a backup: the English words begin with a
 * small letter here.
 */
export const REASONS: Record<Reason, Pair> = {
  planned: pair('geplant', 'planned'),
  backup: pair('Sicherung', 'backup'),
  security: pair('Sicherheitsupdate', 'security update'),
  deploy: pair('Update', 'update'),
  operator: pair('Wartung', 'maintenance'),
  restart: pair('Neustart', 'restart'),
  reboot: pair('Serverneustart', 'server restart'),
  unknown: pair('unbekannt', 'unknown'),
}

/**
 * Both languages need the same three placeholders. With Monday, 12:20 and 12:40 it reads:
 * Maintenance Monday 12:20 – at the latest 12:40.
 */
export const ANNOUNCED = pair(
  'Wartung {day} {a} – spätestens {b}',
  'Maintenance {day} {a} – at the latest {b}',
)
