/*
 * Draws the account tab, and which of three faces it has depends on the identity: a way to begin
 * while online services are off, the account's own actions when signed in, or the form to sign in.
 * Buttons read the fields when they are tapped, ask the server and then leave a message or draw
 * another view. Nothing is kept here between drawings; the mark for an expired sign-in lives in
 * entry. The small print stands below all three.
 */
import { LANG, type Pair, tx } from '../../core/texts'
import { privacyInformation, ZIBBO_MINOR_NOTICE } from '../../info/legal'
import { PetOnlineTransport } from '../channel'
import { company } from '../company'
import { paragraph } from '../controls'
import { PetOnlineIdentity } from '../identity'
import { endSignIn } from './end-sign-in'
import { isExpired, setExpired } from './entry'
import { exportData } from './export'
import { button, drawIdentity, field, markTab, message, reset, section, views } from './frame'
import { drawSessions } from './sessions'

/**
 * The satisfies check wants both languages for each text and still leaves the keys known by name,
 * so a mistyped key doesn't compile.
 */
const TEXTS = {
  title: { de: 'Dein Konto für freiwillige Dienste', en: 'Your account for optional services' },
  about: {
    de: 'Mit Konto findest du Freunde, schreibst ihnen und spielst mit ihnen. Dein Spiel bleibt auf diesem Gerät: Anmelden, Abmelden oder Serverfehler ändern nie deinen Spielstand. Die Sicherung in der Cloud schaltest du extra ein.',
    en: 'With an account you find friends, write to them and play with them. Your game stays on this device: signing in or out and server errors never change your save. You switch on cloud backup separately.',
  },
  begin: { de: 'Mit Konto anmelden oder registrieren', en: 'Sign in or register an account' },
  yours: { de: 'Dein Zibbo-Konto', en: 'Your Zibbo account' },
  players: { de: 'Spieler-ID wählen / wiederherstellen', en: 'Choose / recover player ID' },
  sessions: { de: 'Gerätesitzungen', en: 'Device sessions' },
  signOut: { de: 'Abmelden', en: 'Sign out' },
  secret: {
    de: 'Passwort für Export oder Löschauftrag',
    en: 'Password for export or deletion request',
  },
  newEmail: { de: 'Neue E-Mail-Adresse', en: 'New email address' },
  changeEmail: { de: 'E-Mail-Adresse ändern', en: 'Change email address' },
  emailAsked: {
    de: 'Bestätigung angefordert. Öffne den Link an der neuen Adresse; danach erneut anmelden.',
    en: 'Confirmation requested. Open the link sent to the new address, then sign in again.',
  },
  export: { de: 'Eigene Online-Daten exportieren', en: 'Export my online data' },
  confirm: { de: 'Zum Löschen LÖSCHEN eingeben', en: 'Type DELETE to request deletion' },
  remove: { de: 'Kontolöschung anfordern', en: 'Request account deletion' },
  unconfirmed: { de: 'Bestätigung fehlt.', en: 'Confirmation is missing.' },
  removed: {
    de: 'Löschauftrag angenommen. Der Zugang ist widerrufen; dies ist noch keine Zusage über gelöschte Sicherungen.',
    en: 'Deletion requested. Access is revoked; this does not claim that backup copies have already been deleted.',
  },
  expired: { de: 'Anmeldung abgelaufen', en: 'Sign-in expired' },
  expiredAbout: {
    de: 'Deine Anmeldung auf diesem Gerät ist abgelaufen. Melde dich unten mit E-Mail-Adresse und Passwort wieder an; dann sind Freunde und Einladungen wieder da. Deine Spiele und Spielstände auf diesem Gerät bleiben, wie sie sind.',
    en: 'Your sign-in on this device has expired. Sign in again below with your email address and password; then friends and invitations are back. Your games and saves on this device stay as they are.',
  },
  signIn: { de: 'Anmelden oder Konto erstellen', en: 'Sign in or create an account' },
  password: { de: 'Passwort · mindestens 10 Zeichen', en: 'Password · at least 10 characters' },
  enter: { de: 'Anmelden', en: 'Sign in' },
  create: { de: 'Konto erstellen', en: 'Create account' },
  short: {
    de: 'Das Passwort braucht mindestens 10 Zeichen.',
    en: 'The password needs at least 10 characters.',
  },
  created: {
    de: 'Wenn möglich, erhältst du eine E-Mail. Öffne den Link und lege dort dein endgültiges Passwort fest. Danach hier anmelden.',
    en: 'If available, you will receive an email. Open its link and set your final password there, then sign in here.',
  },
  resend: { de: 'Bestätigung erneut senden', en: 'Resend verification' },
  resent: {
    de: 'Bestätigung angefordert. Prüfe auch den Spamordner.',
    en: 'Verification requested. Also check your spam folder.',
  },
  forgot: { de: 'Passwort vergessen', en: 'Forgot password' },
  forgotten: {
    de: 'Falls ein passendes Konto besteht, kommt ein Wiederherstellungslink per E-Mail.',
    en: 'If a matching account exists, a recovery link will arrive by email.',
  },
} satisfies Record<string, Pair>

/**
 * The number is also written out in the texts password and short; change them together.
 */
const SHORTEST = 10

const ask = (path: string, body: object) => PetOnlineIdentity.request('POST', `/v1/${path}`, body)

async function signOut(): Promise<void> {
  // Comes before the request, so the line is closed even when signing out fails.
  PetOnlineTransport.close()
  // Status 401 counts as signed out, and the tab is drawn anew. Other failures are thrown on, and
  // the tab stays as it was.
  await PetOnlineIdentity.logout().catch(failure => {
    // The server has done it before
    if (failure.status !== 401) throw failure
  })
  drawIdentity()
  await views.account()
}

/** Everything that an account can do with itself. */
function drawOwn(): void {
  const card = section(tx(TEXTS.yours))
  const secret = field(tx(TEXTS.secret), 'password', { autocomplete: 'current-password' })
  const email = field(tx(TEXTS.newEmail), 'email', { autocomplete: 'email' })
  const word = field(tx(TEXTS.confirm))
  // A function, not a value: the field is still empty while the card is being drawn.
  const password = () => secret.control.value
  const forget = () => {
    secret.control.value = ''
  }
  const changeEmail = async () => {
    await ask('account/email-change', { email: email.control.value, password: password() })
    // Runs after the server has agreed. If the request fails, the password stays in the field for
    // another try.
    forget()
    message(tx(TEXTS.emailAsked))
  }
  const remove = async () => {
    // The word must be the one that the confirm text asks for in this language, letter for letter:
    // 'delete' or 'DELETE ' with a space gets the message and no request.
    if (word.control.value !== (LANG === 'en' ? 'DELETE' : 'LÖSCHEN')) {
      message(tx(TEXTS.unconfirmed))
      return
    }
    // The request is handed over as a function, so that endSignIn decides when it goes out.
    await endSignIn(() => ask('account/deletion-request', { password: password() }))
    message(tx(TEXTS.removed))
  }
  // The order here is the order on the page: the password stands above the actions that need it,
  // and the word to type right above the button for deletion.
  card.append(
    button(tx(TEXTS.players), () => views.players(), 'lilac'),
    button(tx(TEXTS.sessions), drawSessions, 'lilac'),
    button(tx(TEXTS.signOut), signOut, 'ghost'),
    secret.label,
    email.label,
    button(tx(TEXTS.changeEmail), changeEmail, 'ghost'),
    button(tx(TEXTS.export), () => exportData(card, password(), forget), 'ghost'),
    word.label,
    button(tx(TEXTS.remove), remove, 'danger'),
  )
}

function drawSignIn(): void {
  const card = section(tx(TEXTS.signIn))
  const email = field('E-Mail', 'email', { autocomplete: 'email' })
  const password = field(tx(TEXTS.password), 'password', { autocomplete: 'current-password' })
  const forget = () => {
    password.control.value = ''
  }
  const signIn = async () => {
    // If this throws, the lines below don't run: the expired mark and the typed password both
    // stay.
    await PetOnlineIdentity.login(email.control.value, password.control.value)
    setExpired(false)
    forget()
    // Signing in leads on to the choice of a player, not back to this tab.
    await views.players()
  }
  const create = async () => {
    // Checked for new accounts only; signing in sends whatever was typed. Nine characters stop
    // here without a request, ten go through. It counts UTF-16 units, so some characters, many
    // emojis among them, count as two.
    if (password.control.value.length < SHORTEST) {
      message(tx(TEXTS.short))
      password.control.focus()
      return
    }
    // Registering signs nobody in: the player stays on this form, and the message tells how to go
    // on.
    await ask('auth/register', { email: email.control.value, password: password.control.value })
    forget()
    message(tx(TEXTS.created))
  }
  // Called while drawing, it gives back the handler for the tap; the address is read at the tap.
  // The two buttons differ just in path and message.
  const letter = (path: string, sent: Pair) => async () => {
    await ask(path, { email: email.control.value })
    message(tx(sent))
  }
  const enter = button(tx(TEXTS.enter), signIn, 'mint')
  // Enter in a field signs in, as everywhere
  for (const { control } of [email, password])
    control.onkeydown = event => {
      // While an input method is composing, Enter confirms the composed text and mustn't send the
      // form. Clicking the button takes the same way as a tap.
      if (event.key === 'Enter' && !event.isComposing) enter.click()
    }
  card.append(
    email.label,
    password.label,
    enter,
    button(tx(TEXTS.create), create, 'lilac'),
    button(tx(TEXTS.resend), letter('auth/resend-verification', TEXTS.resent), 'ghost'),
    button(tx(TEXTS.forgot), letter('auth/forgot-password', TEXTS.forgotten), 'ghost'),
  )
}

/**
 * Clears the page before it draws, so it can be called again after each change of the identity.
 */
async function drawAccount(): Promise<void> {
  reset()
  markTab('account')
  drawIdentity()
  const { enabled, signedIn } = PetOnlineIdentity.identity
  const about = section(tx(TEXTS.title), tx(TEXTS.about))
  // Goes in front of the title inside its heading, as markup.
  about.querySelector('h2')!.insertAdjacentHTML('afterbegin', company(signedIn ? 'happy' : 'neutral'))
  if (!enabled) {
    const begin = async () => {
      // The mode must be on before the entry view is drawn; while it is off, this tab shows the
      // offer to begin.
      PetOnlineIdentity.chooseMode(true)
      await views.entry()
    }
    about.append(button(tx(TEXTS.begin), begin, 'mint'))
    // The server couldn't be told
    if (signedIn) about.append(button(tx(TEXTS.signOut), signOut, 'ghost'))
  } else if (signedIn) drawOwn()
  else {
    // Must come before the next line, which reads the mark anew: an imported variable shows its
    // module's current value. It is never set to false here, so a mark set earlier still shows the
    // notice until a sign-in succeeds.
    if (PetOnlineIdentity.hasLostSignIn) setExpired(true)
    if (isExpired) section(tx(TEXTS.expired), tx(TEXTS.expiredAbout)).classList.add('is-news')
    drawSignIn()
  }
  const small = section('')
  // Throws out what section has put in, the empty heading included. The privacy information is
  // therefore appended afterwards, or it would be lost too.
  small.replaceChildren(paragraph(tx(ZIBBO_MINOR_NOTICE)))
  small.classList.add('small-print')
  small.append(privacyInformation())
}

export function install(): void {
  // signOut draws this tab through views.account, so this has to run before the tab is first asked
  // for.
  views.account.fill(drawAccount)
}
