/*
 * Gathers the rules of games, modes, species, items and pets' lives into one object. Each call of
 * ruleCatalogue reads the tables as they are at that moment, so rows added later appear in the
 * next call. Games, modes, species and items go through rows, which keeps chosen fields of each
 * row under its id; single limits are taken over under names of the catalogue's own.
 */
import { SPECIES } from '../../art/species'
import { ENERGY } from '../../care/rules/energy'
import { FAREWELL_FROM, GRIM_TIME, SAFE_HEALTH } from '../../care/rules/farewell'
import { TOUCH } from '../../care/rules/touch'
import { L } from '../../core/texts'
import { AI_IDS043, isBotGame } from '../../games/bots'
import { mkDeck } from '../../games/cards/rules'
import { GAME_IDS, GAMES } from '../../games/catalogue'
import { DGS, MATS } from '../../games/combat/dungeons'
import { MAX_ACTIONS, MAX_ACTIONS_TEAM } from '../../games/combat/exchange'
import { duellDeckel } from '../../games/combat/kernel'
import { LONGEST_STEP, SAME_TIME, TIME_LIMIT } from '../../games/rooms/paw-dash-rules'
import { MILD } from '../../sky/weather'
import { MODE } from '../../state/difficulty'
import { EGG_TIME } from '../egg-types'
import { ITEMS } from '../items'

/**
 * An item field reaches the catalogue only if its name stands here, spelled exactly; a new one in
 * ITEMS stays out until it is added.
 */
const ITEM_FIELDS =
  'cat pr sat joy wt healthy magic cap rar egg prStars grow yield outdoorId004 slot unlock007 gardenId name'.split(
    ' ',
  )

/**
 * The outer objects are new, but a nested value is still the one from the running table, so
 * changing it in the result changes the game's rules.
 */
const rows = <Row, Kept>(table: Readonly<Record<string, Row>>, keep: (row: Row) => Kept) =>
  Object.fromEntries(Object.entries(table).map(([id, row]) => [id, keep(row)]))

/**
 * A field that the row lacks stays absent rather than becoming 0 or null.
 */
const itemRow = (row: object) =>
  Object.fromEntries(Object.entries(row).filter(([field]) => ITEM_FIELDS.includes(field)))

/**
 * The rules as numbers, for whoever works out a reward without this game, such as a server: always as the running
 * tables have them.
 */
export const ruleCatalogue = () => ({
  games: rows(GAMES, ({ cat, petBound, energyCost, petEffects, goldBonus }) => ({
    cat,
    petBound,
    energyCost,
    petEffects,
    ...(goldBonus && { goldBonus }),
  })),
  modes: rows(MODE, ({ pay, world, death, sickH }) => ({ pay, world, death, sickHours: sickH })),
  species: rows(SPECIES, ({ fav, name, rar }) => ({ favorite: fav, name, rar })),
  items: rows(ITEMS, itemRow),
  touch: { ...TOUCH, rainbowBond: MILD.rainbow?.bond, starskyBond: MILD.starsky?.bond },
  depth: {
    dungeons: DGS.map(({ name, ...dungeon }) => ({ ...dungeon, ...name })),
    materials: Object.keys(MATS),
    criticalEnergy: ENERGY.CRITICAL,
    rivalCap: duellDeckel,
  },
  eggTimes: EGG_TIME,
  life: { graceMs: GRIM_TIME, rescueHp: SAFE_HEALTH, oldAgeDays: FAREWELL_FROM },
  ai: {
    names: [...GAME_IDS.filter(id => GAMES[id].cat === 'vs' && !isBotGame(id)), ...AI_IDS043],
    local043: {
      names: AI_IDS043,
      flitzTimeoutSec: TIME_LIMIT,
      flitzMaxFrameSec: LONGEST_STEP,
      flitzFinishToleranceSec: SAME_TIME,
    },
    duelNames: { de: [L.de.p1, L.de.p2], en: [L.en.p1, L.en.p2] },
    arenaMaxActions: MAX_ACTIONS,
    arenaTeamMaxActions: MAX_ACTIONS_TEAM,
    cardsDeckSize: mkDeck(() => 0).length,
  },
})
