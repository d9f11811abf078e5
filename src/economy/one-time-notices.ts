/*
 * Tells the player, one dialog at a time, what a repair or refund has changed in the save. The
 * notes wait in `S.redeemed`; `late` starts a timer, and `tell` then takes the first pending note,
 * strikes it out, saves and shows its text. `tell` sets the timer again after a dialog or when the
 * moment is bad, and the chain ends once no note is found.
 */
import { type Pair, t, tx } from '../core/texts'
import { dlg } from '../shell/dialog'
import { isQuiet } from '../shell/quiet'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { REFUND_NOTE } from './retired-backgrounds'

const GARDEN_NOTE = 'repair063:garden044:notice'
/**
 * Milliseconds before the first look, between retries and before the next notice.
 */
const AGAIN = 1500

const GARDEN: [title: Pair, text: Pair] = [
  { de: 'Garten repariert', en: 'Garden repaired' },
  {
    de: 'Ein Teil deines Gartens war beschädigt und wurde zurückgesetzt. Deine Tiere, Münzen und alles andere sind sicher.',
    en: 'Part of your garden was damaged and has been reset. Your pets, coins and everything else are safe.',
  },
]

const many = (count: number, one: string, more: string) => (count === 1 ? one : more)

/** Each part of the refund, told when it happened. */
const REFUND: ((count: number) => Pair)[] = [
  coins => ({ de: `Du hast ${coins} Münzen zurückbekommen.`, en: `You got ${coins} coins back.` }),
  () => ({
    de: 'Dein Zuhause steht wieder auf der Blumenwiese.',
    en: 'Your home is back on the Flower meadow.',
  }),
  count => ({
    de: `${count} Deko-${many(count, 'Stück', 'Stücke')} von dort ${many(count, 'liegt', 'liegen')} jetzt in deinem Lager.`,
    en: `${count} ${many(count, 'decoration', 'decorations')} from there ${many(count, 'is', 'are')} now in your storage.`,
  }),
  () => ({
    de: 'Deine Gebäude von dort stehen jetzt auf der Blumenwiese.',
    en: 'Your buildings from there now stand on the Flower meadow.',
  }),
  () => ({
    de: 'Die Vulkanhöhle bleibt dir als Ausflugsziel.',
    en: 'The Volcano cave stays yours as a trip destination.',
  }),
]
/**
 * Positions in `REFUND` match the counts in the note, so the order of telling is changed here and
 * not there; the decorations in storage come last.
 */
const IN_ORDER = [0, 1, 3, 4, 2]

function textOf(note: string): [string, string] {
  if (note === GARDEN_NOTE) return [tx(GARDEN[0]), tx(GARDEN[1])]
  // A note ending in 450:0:0:0:0 gives five counts, of which only the coins make a sentence.
  const counts = note.slice(REFUND_NOTE.length).split(':')
  const told = IN_ORDER.flatMap(part => {
    // A count that is missing or not made of digits is taken as 0, and its sentence is left out.
    const count = /^\d+$/.test(counts[part] ?? '') ? Number(counts[part]) : 0
    return count ? tx(REFUND[part](count)) : []
  })
  const gone = {
    de: 'Die alten Shop-Hintergründe gibt es im Shop nicht mehr.',
    en: 'The old shop backgrounds are gone from the shop.',
  }
  return [tx({ de: 'Shop aufgeräumt', en: 'Shop tidied up' }), [tx(gone), ...told].join(' ')]
}

const isPending = (note: string) => note === GARDEN_NOTE || note.startsWith(REFUND_NOTE)

/** Tells once what a repair has changed, when nothing else is going on. */
function tell(): void {
  const note = S?.onboarded && S.redeemed?.find(isPending)
  if (!note) return
  // The note stays in the save while the player is elsewhere or busy.
  if (scr !== 'home' || !isQuiet()) {
    setTimeout(tell, AGAIN)
    return
  }
  // Struck out and saved before the dialog opens, so a reload while it is open doesn't tell it
  // again.
  S.redeemed = S.redeemed!.filter(entry => entry !== note)
  markDirty()
  save()
  topbar()
  const [title, text] = textOf(note)
  dlg({ title, text, btns: [{ label: t('close'), cls: 'mint' }] })
  // The next look hangs on the timer, not on the button, so it comes however the dialog is closed.
  setTimeout(tell, AGAIN)
}

export function late(): void {
  setTimeout(tell, AGAIN)
}
