import { ic } from '../art/icons/interface'
import { voice } from '../audio/sound'
import { dayLooked } from '../audio/time-of-day'
import { type Chronotype, chronoOf } from '../care/rules/daytime'
import { addBond, addCoins } from '../care/rules/purse'
import { gameIsOpen } from '../care/rules/simulation'
import { $ } from '../core/dom'
import { type Pair, tx } from '../core/texts'
import { todayStr } from '../core/time'
import { dialogIsOpen } from '../shell/dialog'
import { floaty } from '../shell/particles'
import { bubble, whenSilent } from '../shell/speech-bubble'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty } from '../state/save'
import { SUN } from './sun'

const MORNING: Record<Chronotype, Pair> = {
  night: { de: 'Fünf Minuten noch…', en: 'Five more minutes…' },
  early: { de: 'Guten Morgen! Ich bin schon eeewig wach!', en: 'Morning! I have been up for aaages!' },
  norm: { de: 'Guten Morgen, du!', en: 'Good morning, you!' },
}
const BONUS = { de: 'Guten-Morgen-Bonus: +15 Münzen', en: 'Good morning bonus: +15 coins' }

/** How the pet looks back on a day, by how much has happened: nothing, something, a lot. */
const EVENING: readonly Pair[] = [
  { de: 'Ein ruhiger Tag… aber du bist ja da.', en: 'A quiet day… but you are here.' },
  { de: 'Heute war schön mit dir.', en: 'Today was nice with you.' },
  { de: 'Was für ein voller Tag heute!', en: 'What a full day that was!' },
]

/** Says something in a moment, if the same pet is still there to say it. */
const soon = (ms: number, pet: PetRecord, say: (pet: PetRecord) => void) =>
  setTimeout(() => {
    whenSilent(() => {
      const active = activePet()
      if (active?.id === pet.id) say(active)
    })
  }, ms)

function goodMorning(pet: PetRecord): void {
  S.ritMorn = todayStr()
  markDirty()
  addCoins(15)
  addBond(pet, 4)
  const type = chronoOf(pet)
  soon(800, pet, ({ species }) => {
    bubble(tx(MORNING[type]), 4600)
    voice(species, type === 'night' ? 'sad' : 'happy')
  })
  setTimeout(() => toast(tx(BONUS), 'sun'), 1400)
}

function lookBack(pet: PetRecord): void {
  const today = todayStr()
  S.ritEve = today
  markDirty()
  const moments = S.diary.filter(({ t }) => todayStr(t) === today).length
  addBond(pet, 5)
  soon(1200, pet, ({ species, sleeping }) => {
    if (sleeping) return
    bubble(tx(EVENING[moments >= 3 ? 2 : Math.min(moments, 1)]), 5000)
    voice(species, 'happy')
    const { right, top } = $('#petwrap')!.getBoundingClientRect()
    // It rises beside the pet, and fades before it comes to the words above
    floaty(ic('moon', 'fxic'), right, top + 76)
  })
}

/** A greeting in the morning and a look back in the evening, once a day. Who holds play back puts a layer on. */
export function ritual(): void {
  const pet = activePet()
  if (!S?.onboarded || scr !== 'home' || !pet || pet.sleeping || dialogIsOpen() || gameIsOpen()) return
  const { night, hr, sunrise, phase } = SUN.upd()
  const today = todayStr()
  if (!night && hr >= sunrise && hr < 12 && S.ritMorn !== today) goodMorning(pet)
  if ((phase === 'dusk' || phase === 'night') && S.ritEve !== today) lookBack(pet)
}

export function install(): void {
  dayLooked.on(() => ritual())
}
