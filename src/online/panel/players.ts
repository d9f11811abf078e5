/*
 * Lets the player choose the ID under which this profile plays online. Each ID that the server
 * lists gets a button to select it, and one more button binds a new ID. Both kinds of button take
 * the same steps: the choice, then the identity display, then the entry.
 */
import { type Pair, tx } from '../../core/texts'
import { S } from '../../state/game-state'
import { PetOnlineIdentity, type PlayerRow } from '../identity'
import { continueEntry } from './entry'
import { button, drawIdentity, reset, row, section, views } from './frame'

const TEXTS = {
  title: { de: 'Deine Spieler-IDs', en: 'Your player IDs' },
  about: {
    de: 'So finden dich deine Freunde. Eine ID, die du schon hast, kannst du weiter benutzen. Dein Spielstand hier bleibt; eine Sicherung aus der Cloud holst du danach extra in den Einstellungen zurück.',
    en: 'This is how friends find you. You can go on using an ID that you already have. Your save here stays; you bring back a cloud backup afterwards, in the settings.',
  },
  use: { de: 'Diese ID verwenden', en: 'Use this ID' },
  fresh: { de: 'Neue ID für dieses lokale Profil', en: 'New ID for this local profile' },
} satisfies Record<string, Pair>

/** As whom does this profile play online? */
async function drawPlayers(): Promise<void> {
  const isShown = reset()
  const card = section(tx(TEXTS.title), tx(TEXTS.about))
  const { players } = await PetOnlineIdentity.request('GET', '/v1/players')
  if (!isShown()) return
  // Wraps a choice for a button, so nothing runs while the list is drawn. If the choice fails, the
  // two steps after it are left out.
  const go = (choose: () => Promise<unknown>) => async () => {
    await choose()
    drawIdentity()
    await continueEntry()
  }
  // An answer without a list counts as no IDs; the button for a new one then gets the main style.
  const rows = Array.isArray(players) ? (players as PlayerRow[]) : []
  card.append(
    ...rows.map(player =>
      row(
        `${player.nickname} · ${player.public_id}`,
        button(
          tx(TEXTS.use),
          go(() => PetOnlineIdentity.select(player)),
          'mint',
        ),
      ),
    ),
    button(
      tx(TEXTS.fresh),
      go(() => PetOnlineIdentity.bind(S.playerNickname || 'Pet')),
      rows.length ? 'ghost' : 'mint',
    ),
  )
}

export function install(): void {
  views.players.fill(drawPlayers)
}
