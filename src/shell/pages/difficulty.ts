/*
 * Lists the selectable difficulties and renders each as a button whose `data-md` value the
 * settings page reads back as the chosen mode.
 */
import { ic } from '../../art/icons/interface'
import { t } from '../../core/texts'
import type { ModeId } from '../../state/game-state'

/** The difficulties with their icons and the keys of their texts. */
export const MODES: [ModeId, string, string][] = [
  ['easy', 'mode_easy', 'mode_easy'],
  ['standard', 'mode_std', 'mode_std'],
  ['hard', 'fxflame', 'mode_hard'],
]

/**
 * One text key gives both lines: `mode_std` is the title, `mode_std_d` the description.
 */
export const difficultyCard = ([id, icon, text]: (typeof MODES)[number], chosen = false) =>
  `<button type="button" class="card choice${chosen ? ' on' : ''}" data-md="${id}"${chosen ? ' aria-current="true"' : ''}>${ic(icon)}<span><b>${t(text)}</b><small>${t(`${text}_d`)}</small></span></button>`
