/*
 * Gives a player who was away for two weeks or more a gift of coins and tokens, and says so in a
 * dialog. After the start, late waits until the game is free and calls welcomeBack; comeBack then
 * notes the present time and credits the gift inside one atomic step, and greet just reports it.
 * The gift is thus already in the purse when the dialog appears.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { gameIsOpen } from '../care/rules/simulation'
import { $ } from '../core/dom'
import { type Pair, t, tx } from '../core/texts'
import { DAY, now } from '../core/time'
import { dialogIsOpen, dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { dialogPet } from '../shell/pet-picture'
import { topbar } from '../shell/top-bar'
import { unit } from '../shell/unit'
import { earnCoins } from '../state/counters'
import { addFields, ifLike } from '../state/fields'
import { activePet, type GameState, S } from '../state/game-state'
import { isPlaying, whenFree } from '../state/playing'
import { atomic } from '../state/transactions'
import { flyToPurse } from './to-purse'

declare module '../state/game-state' {
  interface GameState {
    /** When the game was begun the last time. */
    zuletztDa?: number
  }
}

const TITLE = { de: 'Willkommen zurück!', en: 'Welcome back!' }
const ARCHIVE: Pair = {
  de: 'Im Fest-Archiv liegt alles, was du verpasst hast. Nichts ist weg.',
  en: 'Everything you missed is waiting in the festival archive. Nothing is gone.',
}
const waited = (d: number) =>
  tx({
    de: `Du warst ${d} Tage weg. Dein Tier hat gewartet, und ein bisschen was zurückgelegt.`,
    en: `You were away ${d} days. Your pet waited, and put a little aside.`,
  })

const LONG = 14
const LONGEST = 30
const SETTLED = 2200
const AGAIN = 800

interface Return {
  days: number
  coins: number
  tokens: number
}

/** Notes that the player is here, and after two weeks or more gives what the pet has put aside. */
export function comeBack(state: GameState, time = now()): Return | null {
  const before = state.zuletztDa
  // Set before the early returns, so a short absence is noted too, and the same absence can't be
  // paid a second time.
  state.zuletztDa = time
  // Without an earlier date there is no absence to count, as on the first start.
  if (!before) return null
  const days = Math.floor((time - before) / DAY)
  if (days < LONG) return null
  const counted = Math.min(LONGEST, days)
  // 20 days bring 240 coins and 2 tokens; 45 days count as 30 and bring 360 coins and 4 tokens.
  const [coins, tokens] = [counted * 12, Math.min(4, Math.floor(counted / 7))]
  earnCoins(state, coins)
  state.marken += tokens
  return { days, coins, tokens }
}

/** As soon as nothing else is going on. */
function greet({ days, coins, tokens }: Return): void {
  // Tries again every 800 ms until no dialog or game is open.
  if (dialogIsOpen() || gameIsOpen()) {
    setTimeout(greet, AGAIN, { days, coins, tokens })
    return
  }
  const pet = activePet()
  dlg({
    title: `${ic('twopeople')} ${tx(TITLE)}`,
    html: `${pet ? dialogPet(pet, 'excited') : ''}<p class="dlg-text">${waited(days)}</p><p id="put-aside"><b>+${coins} ${unit('coin')} · +${tokens} ${unit('ticket')}</b></p><small>${tx(ARCHIVE)}</small>`,
    btns: [
      {
        label: t('close'),
        cls: 'mint',
        cb: () => flyToPurse($('#put-aside'), { coins, marken: tokens }),
      },
    ],
  })
}

export function welcomeBack(): void {
  if (!isPlaying() || !S.onboarded) return
  let gift: Return | null = null
  const kept = atomic(`return:${now()}`, state => {
    gift = comeBack(state)
  })
  // Nothing is shown if the step failed or the absence was too short.
  if (!kept.ok || !gift) return
  topbar()
  sfx('fanfare')
  confetti(70)
  greet(gift)
}

export function install(): void {
  addFields({ zuletztDa: { repair: ifLike(0), shared: 18 } })
}

export function late(): void {
  setTimeout(() => whenFree('return-gift', welcomeBack), SETTLED)
}
