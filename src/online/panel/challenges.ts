/*
 * Draws the challenges into a list element that the caller owns, and a view of its own for
 * accepting one. A draw asks the server for the challenges, compares them with those drawn last
 * and rebuilds the rows only if something differs. The buttons of a row post an action for its
 * challenge; accepting first leads through a view that collects the match options, and then on to
 * the match that the server names. The text of the rows drawn last is kept for the whole module,
 * not for one list element.
 */
import { h } from '../../core/dom'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { keepFocus } from '../../shell/keep-focus'
import { restAtFirst } from '../../shell/shy-answer'
import { activePet } from '../../state/game-state'
import { paragraph } from '../controls'
import { gameName } from '../game-name'
import { PetOnlineIdentity } from '../identity'
import { PetOnlineProgress, type Selection } from '../match-options'
import { button, empty, reset, row, section, select, views } from './frame'
import { petRows } from './options'
import { bindPetChoice } from './pet-choice'

const TEXTS = {
  title: { de: 'Herausforderungen', en: 'Challenges' },
  none: {
    de: 'Gerade möchte niemand mit dir spielen. Frag doch jemanden!',
    en: 'Nobody is asking to play right now. Why not ask somebody?',
  },
  join: { de: 'Zur Partie', en: 'Join match' },
  accept: { de: 'Annehmen', en: 'Accept' },
  decline: { de: 'Ablehnen', en: 'Decline' },
  withdraw: { de: 'Zurückziehen', en: 'Withdraw' },
  acceptTitle: { de: 'Herausforderung annehmen', en: 'Accept challenge' },
  ranked: { de: 'Gewertete Arena', en: 'Ranked arena' },
  casual: { de: 'Freies Spiel', en: 'Casual play' },
  pet: { de: 'Dein Online-Pet', en: 'Your online pet' },
  chosen: {
    de: 'Du trittst mit deinem gewählten Server-Pet an.',
    en: 'You play with your selected server pet.',
  },
  play: { de: 'Mit diesem Pet antreten', en: 'Play with this pet' },
  back: { de: 'Zurück zur Lobby', en: 'Back to lobby' },
} satisfies Record<string, Pair>

const STATES: Record<string, Pair> = {
  pending: { de: 'wartet', en: 'waiting' },
  accepted: { de: 'angenommen', en: 'accepted' },
  declined: { de: 'abgelehnt', en: 'declined' },
  cancelled: { de: 'zurückgezogen', en: 'withdrawn' },
  expired: { de: 'abgelaufen', en: 'expired' },
}

const PLAYED = { de: 'beendet', en: 'finished' }

const CHALLENGES = '/v1/online/challenges'

/**
 * The id comes from the server and is encoded so that it stays one segment of the path: `a/b` goes
 * out as `a%2Fb`.
 */
const answer = (challenge: PlainMap, action: string, more = {}) =>
  PetOnlineIdentity.request('POST', `${CHALLENGES}/${encodeURIComponent(String(challenge.id))}`, {
    action,
    ...more,
  })

/**
 * A challenge without usable options counts as one with none, so taking fields out of the result
 * can't throw; each of them is then undefined.
 */
const optionsOf = ({ options }: PlainMap): PlainMap => (isPlainMap(options) ? options : {})

/**
 * The status of the match outranks the state of the challenge: one that is still `accepted` while
 * its match is `ended` is shown as finished and gets no buttons.
 */
const isPlayed = ({ match_status: status }: PlainMap) => status === 'ended' || status === 'aborted'

/**
 * The order of the checks decides: finished first, then accepted with a match to join, then
 * whatever is no longer pending. Past these only pending challenges are left, which the asker can
 * withdraw and the one asked can accept or decline.
 */
function buttons(challenge: PlainMap, again: () => Promise<void>): HTMLElement[] {
  const { state, outgoing, match_id: matchId } = challenge
  if (isPlayed(challenge)) return []
  if (state === 'accepted' && matchId)
    return [button(tx(TEXTS.join), () => views.match(String(matchId)), 'mint')]
  if (state !== 'pending') return []
  if (outgoing) return [button(tx(TEXTS.withdraw), () => answer(challenge, 'cancel'), 'ghost')]
  const decline = async () => {
    await answer(challenge, 'decline')
    await again()
  }
  const no = button(tx(TEXTS.decline), decline, 'ghost')
  // It may come up under a finger that was about to choose a game
  restAtFirst(no)
  return [button(tx(TEXTS.accept), () => drawAccept(challenge), 'mint'), no]
}

let drawn = ''

/** Who wants to play with this player, and whom this player has asked. */
export async function drawChallenges(list: HTMLElement, again: () => Promise<void>): Promise<void> {
  const { challenges } = await PetOnlineIdentity.request('GET', CHALLENGES)
  const rows = Array.isArray(challenges) ? challenges.filter(isPlainMap) : []
  // Stands for what is on the screen. A list element without children is filled even when the mark
  // is the same, since it may be a new one; a drawn list has at least its heading and so is never
  // taken for empty.
  const mark = JSON.stringify(rows)
  // Nothing new: no button may go away under a finger
  if (list.childElementCount && drawn === mark) return
  drawn = mark
  // Whoever is asked must see it, on a short screen too
  const isAsked = rows.some(({ state, outgoing }) => state === 'pending' && !outgoing)
  list.classList.toggle('asked', isAsked)
  const heading = h('h2', { tabindex: -1 })
  heading.textContent = tx(TEXTS.title)
  const lines = rows.map(challenge => {
    // A state that has no words here is shown as the server sent it.
    const state = isPlayed(challenge) ? PLAYED : STATES[String(challenge.state)]
    const text = [
      challenge.nickname,
      gameName(optionsOf(challenge).mode),
      state ? tx(state) : challenge.state,
    ]
    const line = row(text.join(' · '), ...buttons(challenge, again))
    // Gives the buttons a key from the id and their place in the row. For challenge 7, accept gets
    // `7 0` and decline `7 1`, so after a rebuild the button in the same place carries the same
    // key as the one it replaced.
    for (const [i, control] of line.querySelectorAll('button').entries())
      control.dataset.challenge = `${challenge.id} ${i}`
    return line
  })
  keepFocus(list, () => list.replaceChildren(heading, ...(lines.length ? lines : [empty(tx(TEXTS.none))])))
}

/**
 * Clears the view before it waits for the progress. If the player has gone elsewhere by the time
 * it arrives, nothing is drawn into the new view.
 */
async function drawAccept(challenge: PlainMap): Promise<void> {
  const isShown = reset()
  const known = await PetOnlineProgress.read()
  if (!isShown()) return
  const { mode, ranked, variant, selection } = optionsOf(challenge)
  const isRanked = ranked === true
  const what = [challenge.nickname, gameName(mode), tx(isRanked ? TEXTS.ranked : TEXTS.casual)]
  const card = section(tx(TEXTS.acceptTitle), what.join(' · '))
  if (isRanked) {
    const pets = select(tx(TEXTS.pet), petRows(known))
    bindPetChoice(pets.control, known.pets)
    card.append(pets.label)
  } else card.append(paragraph(tx(TEXTS.chosen)))
  const accept = async () => {
    // The pet is the one active when the button is pressed, not when the view was drawn. A variant
    // that is missing or no number becomes 0.
    const wish = PetOnlineProgress.options(String(mode), isRanked, 2, Number(variant) || 0, activePet())
    // The selection of the challenge replaces the one from the options built above; without one it
    // is `chosen`. The cast checks nothing at run time.
    const options = { ...wish, selection: (selection as Selection) || 'chosen' }
    const { matchId } = await answer(challenge, 'accept', { options })
    await views.match(String(matchId))
  }
  card.append(
    button(tx(TEXTS.play), accept, 'mint'),
    button(tx(TEXTS.back), () => views.play(), 'ghost'),
  )
}
