import type { Language } from '../../core/texts'
import type { GameId } from '../../games/catalogue'

/** What else players call a game, so that the search finds it. */
export const OTHER_NAMES: Readonly<Partial<Record<GameId, Record<Language, string>>>> = {
  boop: { de: 'klopfen löcher reagieren', en: 'whack holes react' },
  bubble: { de: 'fliegen flattern unter wasser fisch', en: 'fly flap underwater fish' },
  fruit: { de: 'früchte apfel fangen', en: 'apple catching' },
  gluehwuermchentakt: { de: 'rhythmus musik laterne', en: 'rhythm music lantern' },
  kuschelordnung: { de: 'puzzle nähen flicken', en: 'puzzle patchwork' },
  lr: { de: 'zufall schild', en: 'chance sign' },
  memory: { de: 'memory merkspiel karten umdrehen', en: 'memory concentration flip cards' },
  pfotenaufstieg: { de: 'hüpfen hochspringen plattform', en: 'hop platform tower' },
  pfotenlotse: { de: 'labyrinth rätsel wegfinden', en: 'maze riddle pathfinding' },
  pfotenschlange: { de: 'snake wurm', en: 'worm python' },
  simon: { de: 'musik töne nachspielen gedächtnis', en: 'music tones repeat memory' },
  arena: { de: 'kampf kämpfen ringen', en: 'fight battle wrestling' },
  bombengarten: { de: 'explodieren verstecken labyrinth', en: 'explode hide maze' },
  c4: { de: 'vier in einer reihe', en: 'four in a row' },
  cards: { de: 'kartenspiel ablegen mischen', en: 'card game discard shuffle' },
  duel: { de: 'reaktion schnelligkeit', en: 'reaction speed' },
  fangduell: { de: 'früchte apfel fangen', en: 'apple catching' },
  pairs2: { de: 'memory merkspiel geister karten umdrehen', en: 'memory concentration ghosts flip cards' },
  petpong: { de: 'tischtennis pingpong ball', en: 'table tennis ping-pong ball' },
  pfotenflitz: { de: 'wettlauf rennen hürden', en: 'running hurdles' },
  race: { de: 'wettlauf rennen hürden', en: 'running hurdles' },
  turmbau: { de: 'stapeln hochhaus klötze', en: 'stacking skyscraper bricks' },
  wurfbude: { de: 'werfen zielen jahrmarkt dosen', en: 'throwing aiming funfair' },
  boop2: { de: 'klopfen löcher reagieren', en: 'whack holes react' },
  cloudtandem: { de: 'laufen hüpfen', en: 'running' },
  harvest2: { de: 'früchte apfel fangen', en: 'apple catching' },
  lr2: { de: 'zufall schild', en: 'chance sign' },
  starchain: { de: 'musik melodie gedächtnis', en: 'music melody memory' },
}
