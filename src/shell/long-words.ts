/** German words that are too long for a tile, and where they may break. */
const LONG_WORDS = [
  'Aufgaben-familien',
  'Beeren-porridge',
  'Freund-schafts-erbse',
  'Heiligen-schein',
  'Kometen-schweif',
  'Kuschel-bürste',
  'Kuschel-tunnel',
  'Laternen-kürbis',
  'Muschel-fächer',
  'Muschel-gebäck',
  'Pfoten-statue',
  'Picknick-hemd',
  'Picknick-wrap',
  'Regenbogen-band',
  'Regen-bogen-mais',
  'Schatten-kapuze',
  'Sonnen-blumen-brot',
  'Sternen-kragen',
  'Sternen-umhang',
  'Teufels-hörnchen',
  'Vogel-scheuche',
  'Weltraum-ausflüge',
]

/** The text with the places in it at which such words may break. */
export const breakable = (text: string) =>
  LONG_WORDS.reduce(
    (before, word) => before.replaceAll(word.replaceAll('-', ''), word.replaceAll('-', '&shy;')),
    text,
  )
