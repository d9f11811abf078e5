/*
 * Asks before a friend is removed or blocked. The kind of parting picks the words, the name goes
 * into the title, and the caller's action is handed on to the dialog.
 */
import { esc } from '../core/dom'
import { type Pair, tx } from '../core/texts'
import { confirmDlg } from '../shell/dialog'

const QUESTIONS = {
  remove: {
    title: { de: '{name} entfernen?', en: 'Remove {name}?' },
    text: {
      de: 'Ihr seid dann keine Freunde mehr und könnt euch nicht mehr schreiben.',
      en: "Then you won't be friends any more and can't write to each other.",
    },
  },
  block: {
    title: { de: '{name} blockieren?', en: 'Block {name}?' },
    text: {
      de: 'Ihr begegnet und schreibt euch online dann nicht mehr. Eine Freundschaft endet damit, auch wenn du das Blockieren später aufhebst.',
      en: "Then you won't meet or write to each other online any more. A friendship ends with that, even if you unblock later.",
    },
  },
} satisfies Record<string, { title: Pair; text: Pair }>

/** Nobody loses a friend by a slip of the finger. */
export function askToPart(how: keyof typeof QUESTIONS, name: string, part: () => void): void {
  const { title, text } = QUESTIONS[how]
  // The name comes from a function because a replacement string has patterns of its own: with "$&"
  // in a name, "{name}" would be back in the title.
  confirmDlg(
    tx(title).replace('{name}', () => esc(name)),
    tx(text),
    part,
    true,
  )
}
