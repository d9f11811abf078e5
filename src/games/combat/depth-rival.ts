/*
 * Lets the player bring a friend's pet into the first room. enterRival opens the dialog, invite
 * reads the code and puts the result into depths.rival, and rivalBox shows whatever is there the
 * next time it is drawn.
 */
import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { esc } from '../../core/dom'
import { tx } from '../../core/texts'
import { parseVisit } from '../../multi/visit-codes'
import { askForCode } from '../../shell/codes'
import { toast } from '../../shell/toasts'
import { depths } from './depth-layer'

const TEXTS = {
  title: { de: 'Rivale per Besuchs-Code', en: 'Rival via visit code' },
  about: {
    de: 'Lädt den ersten Kampf-Raum mit dem Tier aus eurem Code, Stufe wie im Duell begrenzt.',
    en: 'Loads the first battle room with the pet from your code, level capped like a duel.',
  },
  enter: { de: 'Code eingeben', en: 'Enter code' },
  other: { de: 'Anderen Code eingeben', en: 'Enter different code' },
  bad: { de: 'Diesen Code versteht niemand hier…', en: 'Nobody here understands this code…' },
}

/** Where a friend's pet can be asked into the first room. */
export function rivalBox(): string {
  // The name comes out of a typed code, so it is escaped before it goes into the markup. Without a
  // rival it is empty, and the line that holds it is left out.
  const { rival } = depths
  const name = esc(rival?.n ?? '')
  const ready = { de: `Bereit: ${name} tritt im 1. Raum an`, en: `Ready: ${name} awaits in room 1` }
  return `<section class="card tf-extra"><h2>${ic('mailcode')} ${tx(TEXTS.title)}</h2><small>${tx(TEXTS.about)}</small>
    ${rival ? `<p class="tf-done">${ic('check')} ${tx(ready)}</p>` : ''}
    <button type="button" class="btn ghost" data-act="rival">${tx(rival ? TEXTS.other : TEXTS.enter)}</button></section>`
}

/**
 * The rival is stored before `invited` runs, so that callback can already draw it. A code that
 * can't be read leaves an earlier rival in place.
 */
function invite(code: string, invited: () => void): void {
  const rival = parseVisit(code)
  if (rival) {
    depths.rival = rival
    invited()
    return
  }
  toast(tx(TEXTS.bad), 'help')
  sfx('bad')
}

/** Asks for a friend's code; `invited` runs once its pet waits. */
export const enterRival = (invited: () => void) =>
  askForCode(`${ic('mailcode', 'icx')} ${tx(TEXTS.title)}`, 'PETVISIT.…', code => invite(code, invited))
