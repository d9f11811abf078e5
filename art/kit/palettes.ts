/*
 * Holds the colours that the painters share, most of them built by `ramp` from a few hex tones
 * ordered dark to light. Painters call a ramp with a tone, roughly 0 for shade and 1 for light, so
 * swapping one ramp for another recolours a thing without touching its drawing code. Skies are
 * plain lists of four colours, because `sky` in the landscape code places them by index.
 */
import { ramp } from './colour'

/** The five worlds. Every ramp runs from deep shade to full light; `sky` from the top to the horizon. */
export const worlds = {
  meadow: {
    sky: ['#86bcd3', '#add6df', '#d5e9e0', '#f6ecd4'],
    ground: ramp('#40705c', '#598a63', '#7ba66a', '#a0bf78', '#c6d391', '#e8e6b2'),
    leaf: ramp('#2f5d52', '#417358', '#5f9459', '#8db664', '#bcd27c', '#e6e6a4'),
    earth: ramp('#a98f68', '#c6ab7e', '#dcc597', '#f0e0b8'),
    shade: '#2f6a5c',
  },
  lichtung: {
    sky: ['#7fb0ae', '#a9cdbd', '#cfe0c4', '#ece6c6'],
    ground: ramp('#33604f', '#4b7a58', '#6b9460', '#8fae6c', '#b9c886', '#dfe0a8'),
    leaf: ramp('#264f48', '#37664f', '#527f52', '#7da05a', '#adc070', '#dcdc9a'),
    earth: ramp('#8a7558', '#aa916b', '#c8b086', '#e3d2a8'),
    shade: '#24544c',
  },
  bucht: {
    sky: ['#7fc0d2', '#abdce0', '#d6ece2', '#f8e9cb'],
    ground: ramp('#a98a70', '#c8a983', '#e0c598', '#f0dcb2', '#f9ecca', '#fff8e2'),
    leaf: ramp('#2f6660', '#438068', '#6aa06a', '#9cbf74', '#cbd98c', '#eeecb4'),
    earth: ramp('#b0937a', '#cdb08d', '#e2caa2', '#f3e2bf'),
    shade: '#8a6f78',
  },
  dorf: {
    sky: ['#8eaccd', '#b3c8de', '#d6dfea', '#ece6e8'],
    ground: ramp('#7f98b8', '#a3b9d0', '#c5d5e2', '#e0e9ee', '#f2f4f3', '#fffaf0'),
    leaf: ramp('#2f4d62', '#41667a', '#5a8389', '#7fa49f', '#a9c4b6'),
    earth: ramp('#8ea2bb', '#adbdd0', '#c9d5e0', '#dfe7ec'),
    shade: '#6384ac',
  },
  insel: {
    sky: ['#a79fd0', '#c6b9dc', '#e6d0dd', '#f8e2d0'],
    ground: ramp('#8f86b4', '#b0a6cd', '#cfc6e2', '#e6dff0', '#f5f0f6', '#fffaf2'),
    leaf: ramp('#4f6a8c', '#6888a0', '#8fb0b0', '#b9cfbc', '#dfe6c8', '#fbf4d8'),
    earth: ramp('#a394c4', '#bfb1d6', '#d9cde6', '#f0e8f2'),
    shade: '#7d74ac',
  },
} as const

/**
 * The union of the five entries above, so adding a world there widens this type by itself.
 */
export type World = (typeof worlds)[keyof typeof worlds]

/** Materials that all worlds share. */
export const wood = ramp('#4b3a38', '#70554a', '#997660', '#c09c78', '#e6cb9f')
export const paleWood = ramp('#5c4238', '#80604a', '#b08860', '#d6af80', '#f0d7a8')
/**
 * Four tones where most materials have five. That is fine because callers ask for a tone and not
 * for an index.
 */
export const bark = ramp('#4d4141', '#6e574c', '#957559', '#c0a27a')
/**
 * The default for `pebble` and `rock`, so a change here shows in every stone drawn without a ramp
 * of its own.
 */
export const stone = ramp('#6f6d72', '#948f8a', '#b8b09f', '#d6cdb5', '#efe7cf')
export const plaster = ramp('#97858a', '#cdb59c', '#edd9b6', '#f9ebcb', '#fff6df')
export const roofTile = ramp('#6d4148', '#94585a', '#bb7566', '#d9967c', '#f0ba97')
export const door = ramp('#2d5158', '#3f7174', '#5b9490', '#86b9aa', '#bfdcc4')
export const iron = ramp('#2c3a40', '#46585c', '#6d8080', '#a3b1a6', '#dfe2cc')
export const brass = ramp('#6f4d2e', '#a3783f', '#cfa458', '#ecce88', '#fff0c4')
export const soil = ramp('#4b3a36', '#6b5145', '#8f705a', '#b39273')
/**
 * The very same ramp as the ground of `dorf`, not a copy: editing that ground also recolours the
 * snow that `rock` lays on its top. It must stay below `worlds`, which has to exist first.
 */
export const snow = worlds.dorf.ground
/**
 * The default of `water`, which takes its darkest base tone, 0.36, a little above the middle and
 * lightens to 0.76 at the near edge.
 */
export const aqua = ramp('#3f7d8f', '#5b9fae', '#84c1c6', '#b3ddd8', '#e2f3e6')

/** Cloth, paint, flowers, fruit. */
export const rose = ramp('#9a5b60', '#c98379', '#e3a893', '#f4ccb4', '#fde8d4')
export const honey = ramp('#94683a', '#c99a53', '#e6c27c', '#f5deaa', '#fff3d6')
export const sage = ramp('#4f6f74', '#6f9390', '#96b5a8', '#bdd2bd', '#e6ebd3')
export const lilac = ramp('#665a86', '#8b7dab', '#b0a1cb', '#d3c6e2', '#f1e9f4')
export const azure = ramp('#4a6f92', '#6d95b3', '#98bbce', '#c4dbe2', '#eef5ee')
export const linen = ramp('#b98f86', '#dcb8a4', '#f2dac2', '#fbeedb', '#fffaf0')
export const berry = ramp('#7a3546', '#a84f5b', '#cf7672', '#eca596', '#fbd5c0')
export const carrot = ramp('#a8502f', '#d0733c', '#ec9650', '#f9bd78', '#ffe0ad')

/** Petals and their hearts, for drifts of small flowers. */
export const blossoms: ReadonlyArray<readonly [petal: string, heart: string]> = [
  ['#fbf1dc', '#e9bb5c'],
  ['#eeb3a8', '#f7dca0'],
  ['#c4b4dc', '#f5e3ae'],
]
