/*
 * Chooses one of two sets of CSS variables by the height value of the sun and writes it onto the
 * root element. The theme's name is kept there too, so repeated calls end early until it changes.
 */
import { SUN } from '../sky/sun'

const DAY = {
  '--bg': '#30372f',
  '--bg2': '#394238',
  '--card': '#485144',
  '--card2': '#535b4b',
  '--ink': '#f2e6d1',
  '--ink2': '#d3c6af',
  '--ink2b': '#e2d3bb',
  '--line': '#75806a',
  '--p007-outline': '#d8c39d24',
  '--mintD': '#397565',
  '--lilacD': '#725596',
}

/**
 * Typed like `DAY`, so a missing colour fails to compile and none can linger after a change.
 */
const NIGHT: typeof DAY = {
  '--bg': '#211e2b',
  '--bg2': '#2a2637',
  '--card': '#343042',
  '--card2': '#40394f',
  '--ink': '#f2e6d1',
  '--ink2': '#c3b7cd',
  '--ink2b': '#d4c6d6',
  '--line': '#665970',
  '--p007-outline': '#ddd0ed24',
  '--mintD': '#397565',
  '--lilacD': '#725596',
}

/** Gives the interface the colours of the day or the night. */
export function applyPalette(): void {
  const root = document.documentElement
  const theme = SUN.upd().k >= 0.35 ? 'day' : 'night'
  if (root.dataset.presentation007 === theme) return
  for (const [name, colour] of Object.entries(theme === 'day' ? DAY : NIGHT))
    root.style.setProperty(name, colour)
  root.style.colorScheme = 'dark'
  root.dataset.presentation007 = theme
}
