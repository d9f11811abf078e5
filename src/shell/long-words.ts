/** German words that are too long for a tile, and where they may break. */
const LONG_WORDS = [
  'Beeren-porridge',
  'Freund-schafts-erbse',
  'Heiligen-schein',
  'Laternen-kürbis',
  'Muschel-fächer',
  'Muschel-gebäck',
  'Pfoten-statue',
  'Regenbogen-mais',
  'Sonnen-blumen-brot',
  'Sternen-kragen',
  'Teufels-hörnchen',
]

/** The text with the places in it at which such words may break. */
export const breakable = (text: string) =>
  LONG_WORDS.reduce(
    (before, word) => before.replaceAll(word.replaceAll('-', ''), word.replaceAll('-', '&shy;')),
    text,
  )
