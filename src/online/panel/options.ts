/*
 * Builds the lists in which a player says what to play, and turns their values into a match
 * request. The module-level player number outlives each set of lists, so a new set can start from
 * it. One function brings the dependent lists in line with the chosen selection and game; it runs
 * once at the start and again after changes. The caller places the element, may preselect a game
 * with prefer, and reads the result with wish.
 */
import { h } from '../../core/dom'
import { type Pair, pair, tx } from '../../core/texts'
import { activePet } from '../../state/game-state'
import type { OnlineConfig } from '../channel-checks'
import { gameName } from '../game-name'
import { GROUP_GAMES } from '../group-games'
import { OnlineFailure } from '../identity'
import { type MatchOptions, type OnlineProgress, PetOnlineProgress, type Selection } from '../match-options'
import { select } from './frame'
import { bindPetChoice } from './pet-choice'

const TEXTS = {
  selection: { de: 'Spielauswahl', en: 'Game selection' },
  chosen: { de: 'Dieses Spiel', en: 'This game' },
  versus: { de: 'Zufällig gegeneinander', en: 'Random versus' },
  coop: { de: 'Zufällig gemeinsam', en: 'Random co-op' },
  game: { de: 'Spiel', en: 'Game' },
  battle: { de: 'Duellart', en: 'Battle type' },
  casual: { de: 'Freundespartie · eigene Petwerte', en: 'Casual · own pet values' },
  ranked: { de: 'Rangliste · feste Kampfwerte', en: 'Ranked · fixed combat values' },
  players: { de: 'Spielerzahl', en: 'Players' },
  variant: { de: 'Variante', en: 'Variant' },
  pet: { de: 'Online-Pet für Rangliste', en: 'Online pet for ranked' },
} satisfies Record<string, Pair>

/** These come in several kinds of boards. */
const BOARD_GAMES = ['bombengarten', 'pfotenflitz']

const numbers = (...values: number[]) => values.map(value => [String(value), String(value)] as const)

/**
 * Values count from 0 while the board labels count from 1, so the value '2' reads "3". Even 'none'
 * has one entry, because a locked list is set to '0' and needs an option with that value.
 */
const VARIANTS: Record<'arena' | 'boards' | 'none', readonly (readonly [string, Pair])[]> = {
  arena: [
    ['0', { de: 'Eigene Werte unverändert', en: 'Original attributes' }],
    [
      '1',
      { de: 'Gleiches Level · Arten und Talente bleiben', en: 'Equal level · species and talents remain' },
    ],
    ['2', { de: 'Turnier · in Vorbereitung', en: 'Tournament · planned' }],
  ],
  boards: [0, 1, 2].map(value => [String(value), pair(String(value + 1), String(value + 1))] as const),
  none: [['0', pair('1', '1')]],
}

const variantsOf = (game: string) =>
  game === 'arena' ? 'arena' : BOARD_GAMES.includes(game) ? 'boards' : 'none'

export const petRows = ({ pets }: OnlineProgress) =>
  pets.map(({ id, state: { appearance, klv } }) => [id, `${appearance.name} · Lv ${klv}`] as const)

/** So many wanted to play last: three friends who come back from a match look for three again. */
let together = '2'

/** The lists that say what to play; what can't be chosen steps back. */
export function makeOptions(config: OnlineConfig, known: OnlineProgress) {
  const { modes, quickPlay } = config
  // A random selection needs at least one game in its quickPlay list, since wish takes the first
  // one from there.
  const selections = (['chosen', 'versus', 'coop'] as const).filter(
    one => one === 'chosen' || quickPlay[one].length > 0,
  )
  const selection = select(
    tx(TEXTS.selection),
    selections.map(one => [one, tx(TEXTS[one])] as const),
  )
  const game = select(
    tx(TEXTS.game),
    modes.map(id => [id, gameName(id)] as const),
  )
  game.control.dataset.onlineMode = ''
  const battle = select(tx(TEXTS.battle), [
    ['false', tx(TEXTS.casual)],
    ['true', tx(TEXTS.ranked)],
  ])
  const players = select(tx(TEXTS.players), numbers(2, 3, 4))
  const variant = select(tx(TEXTS.variant), [])
  const pet = select(tx(TEXTS.pet), petRows(known))
  bindPetChoice(pet.control, known.pets)
  // The kind of variants the list holds now; the empty start differs from every kind, so the first
  // apply fills the list.
  let group = ''

  // Only a locked list is forced to the value; a free one keeps what the player chose.
  const settle = (
    { control, label }: { control: HTMLSelectElement; label: HTMLElement },
    free: boolean,
    value: string,
  ) => {
    control.disabled = !free
    label.classList.toggle('is-settled', !free)
    if (!free) control.value = value
  }

  const apply = () => {
    const isChosen = selection.control.value === 'chosen'
    const id = game.control.value
    settle(game, isChosen, id)
    settle(players, !isChosen || GROUP_GAMES.includes(id), '2')
    settle(battle, isChosen && id === 'arena', 'false')
    // Read only after battle is settled: leaving the arena sets it to 'false', which also hides
    // the pet list.
    const isRanked = battle.control.value === 'true'
    pet.label.hidden = !isRanked
    const wanted = variantsOf(id)
    // Refilling resets the choice to '0', so it happens only when the kind changes. Going from one
    // board game to the other keeps the chosen board.
    if (group !== wanted) {
      group = wanted
      variant.control.replaceChildren(...VARIANTS[wanted].map(([value, name]) => new Option(tx(name), value)))
      for (const option of variant.control.options)
        option.disabled = wanted === 'arena' && option.value === '2'
      variant.control.value = '0'
    }
    settle(variant, isChosen && wanted !== 'none' && !isRanked, '0')
  }
  // Values set by code fire no change event, which is why prefer calls apply itself.
  for (const { control } of [selection, game, battle]) control.onchange = apply
  apply()

  const element = h('div', { cls: 'online-options' })
  element.append(...[selection, game, battle, players, variant, pet].map(({ label }) => label))

  return {
    element,
    prefer(id: string): void {
      if (!modes.includes(id)) return
      selection.control.value = 'chosen'
      game.control.value = id
      // Must come before apply: a remembered '3' stays for a group game, and falls back to '2' for
      // others.
      players.control.value = together
      apply()
    },
    /** What to ask the server for. */
    wish(): MatchOptions {
      const chosen = selection.control.value as Selection
      // For a random selection the game list is locked and its value ignored.
      const id = chosen === 'chosen' ? game.control.value : quickPlay[chosen][0]
      if (!id) throw new OnlineFailure('MATCH_MODE_UNAVAILABLE')
      // Remembered with each wish, so one for a two-player game sets it back to '2'.
      together = players.control.value
      const options = PetOnlineProgress.options(
        id,
        battle.control.value === 'true',
        Number(players.control.value),
        Number(variant.control.value),
        activePet(),
        null,
        chosen,
      )
      return { ...options, selection: chosen }
    },
  }
}
