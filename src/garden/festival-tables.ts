/*
 * Holds the tables from which the festival of a month is made. The month picks its theme by
 * position, and a formula over year and month picks three rows of tasks, also by position. Moving
 * a row therefore changes festivals, past ones included, while their saved steps are kept by place
 * and not by task.
 */
import type { Pair } from '../core/texts'

/**
 * Deeds arrive as plain strings and are compared with these. One that matches no task of the month
 * counts nothing and raises no error.
 */
export type FestivalDeed =
  | 'feed'
  | 'game'
  | 'clean'
  | 'boop'
  | 'harvest'
  | 'buy'
  | 'kapsel'
  | 'kampf'
  | 'raum'
  | 'bau'
  | 'reise'
  | 'foto'
  | 'kost'
  | 'brunnen'

export interface Theme {
  id: string
  n: Pair
  /**
   * Name of the icon, as ic takes it.
   */
  i: string
  /**
   * A CSS colour, set as --theme on the card.
   */
  c: string
  /** What its festival brings. */
  lohn: string
}

/**
 * The reward must be a key of ITEMS. An unknown or already owned one is left out of the prize, so
 * a yearly return doesn't give it twice.
 */
const theme = (id: string, i: string, c: string, lohn: string, de: string, en: string): Theme => ({
  id,
  i,
  c,
  lohn,
  n: { de, en },
})

/** One for each month. */
export const FTHEMA: readonly Theme[] = [
  theme('neujahr', 'firework', '#8FA8E8', 'ballon', 'Neujahrslicht', 'New year lights'),
  theme('herzen', 'giftheart', '#F2718E', 'perlenkette', 'Herzenswoche', 'Week of hearts'),
  theme('erwachen', 'sprout', '#7FC466', 'blumenkranz', 'Erwachen', 'Awakening'),
  theme('eier', 'egg', '#F5C242', 'bandana', 'Eiersuche', 'Egg hunt'),
  theme('bluete', 'blossom', '#F2A0C4', 'kimono', 'Blütenregen', 'Blossom rain'),
  theme('sonnwend', 'sun', '#F5B531', 'sonnenbrille', 'Sonnenwende', 'Solstice'),
  theme('strand', 'beach', '#3EBAC4', 'angel', 'Strandtage', 'Beach days'),
  theme('sterne', 'shootingstar', '#7A5EC0', 'sternumhang', 'Sternennächte', 'Starry nights'),
  theme('ernte', 'wheat', '#D8A24E', 'kochmuetze', 'Erntedank', 'Harvest feast'),
  theme('kuerbis', 'pumpkin', '#E8734F', 'festmaske', 'Kürbisnacht', 'Pumpkin night'),
  theme('laterne', 'lantern', '#E8A040', 'laterne_h', 'Laternenzug', 'Lantern parade'),
  theme('winter', 'snowflake', '#8FC8E8', 'santahat', 'Winterlichter', 'Winter lights'),
]

interface TaskRow {
  id: FestivalDeed
  /** How often, for those who have claimed few, some and many festivals. */
  z: readonly [number, number, number]
  /**
   * Holds {z} once in each language, since just the first is replaced by the goal.
   */
  name: Pair
}

/**
 * The three goals stand for 0 to 3, 4 to 9, and 10 or more claimed festivals.
 */
const task = (id: FestivalDeed, z: TaskRow['z'], de: string, en: string): TaskRow => ({
  id,
  z,
  name: { de, en },
})

/** Their order is part of the draw. */
export const FAUF: readonly TaskRow[] = [
  task('feed', [10, 18, 26], '{z}× füttern', 'Feed {z}×'),
  task('game', [6, 10, 15], '{z} Runden spielen', 'Play {z} rounds'),
  task('clean', [6, 10, 14], '{z}× sauber machen', 'Clean {z}×'),
  task('boop', [12, 20, 30], '{z} Nasen-Boops', '{z} nose boops'),
  task('harvest', [3, 5, 8], '{z}× ernten', 'Harvest {z}×'),
  task('buy', [4, 7, 10], '{z} Dinge kaufen', 'Buy {z} things'),
  task('kapsel', [3, 6, 10], '{z} Kapseln öffnen', 'Open {z} capsules'),
  task('kampf', [3, 6, 10], '{z} Tiefen-Läufe schaffen', 'Finish {z} dungeon runs'),
  task('raum', [5, 10, 16], '{z} Räume in den Tiefen', 'Clear {z} dungeon rooms'),
  task('bau', [2, 4, 6], '{z} Deko aufstellen', 'Place {z} decorations'),
  task('reise', [2, 4, 6], '{z}× die Welt wechseln', 'Travel {z}× between worlds'),
  task('foto', [2, 3, 5], '{z} Fotos machen', 'Take {z} photos'),
  task('kost', [2, 4, 6], '{z}× umziehen', 'Change outfit {z}×'),
  task('brunnen', [2, 3, 4], '{z}× am Brunnen wünschen', 'Wish at the well {z}×'),
]
