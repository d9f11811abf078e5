/*
 * Writes the state into the top bar: amounts, the pet's name and level, the weather button and a
 * warning while nothing can be stored. `topbar` may be called as often as one likes, for it fills
 * existing places and touches text only where it differs. It also refreshes the weather button
 * through `wxChip`, whose tap opens the details of the sky. Since contents change the bar's size,
 * `ready` watches it and has the layout follow.
 */
import { ic } from '../art/icons/interface'
import { $, h } from '../core/dom'
import { t, tx } from '../core/texts'
import { two } from '../core/time'
import { SUN } from '../sky/sun'
import { weatherIcon, weatherName } from '../sky/weather'
import { worldFx } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { placeToasts, syncTopbarLayout } from './clearances'
import { dlg } from './dialog'
import { UNITS } from './unit'
import './top-bar.css'

/** The moon in words. */
function moonName(): string {
  // The moon's cycle runs from 0 to 1, new at both ends and full at 0.5. So 0.02 and 0.97 are both
  // new, 0.47 is full, 0.3 waxes and 0.7 wanes.
  const { moon } = SUN
  if (moon < 0.04 || moon > 0.96) return t('moon_new')
  if (Math.abs(moon - 0.5) <= 0.04) return t('moon_full')
  return t(moon < 0.5 ? 'moon_wax' : 'moon_wane')
}

function write(selector: string, text: string): void {
  const element = $(selector)
  if (element && element.textContent !== text) element.textContent = text
}

/** What the player owns: the field of the state, the ending of its icon's place, and the icon. */
const AMOUNTS = [
  ['coins', 'coin', 'coin'],
  ['stars', 'star', 'star'],
  ['marken', 'marken', 'ticket'],
] as const

export function topbar(): void {
  for (const [field, slot, icon] of AMOUNTS) {
    const chip = $(`#chip-${field}`)
    const place = $(`#ic-${slot}-slot`)
    if (!chip || !place) continue
    // The icon is drawn only into an empty place; later calls change just the number and the
    // label.
    if (!place.firstChild) place.innerHTML = ic(icon)
    const amount = String(S?.[field] ?? 0)
    write(`#${field}val`, amount)
    const name = UNITS[icon]()
    chip.title = name
    chip.setAttribute('aria-label', `${name}: ${amount}`)
  }
  const pet = activePet()
  write('#petnamev', pet?.name ?? '-')
  write('#petlvlv', pet ? `Lv ${pet.bondLvl}` : '')
  write('#unsaved span', tx(UNSAVED))
  wxChip()
  syncTopbarLayout()
}

const UNSAVED = {
  de: 'Dein Spiel wird gerade nicht gespeichert. Ist der Speicher voll?',
  en: "Your game isn't being saved right now. Is the storage full?",
}

/** A lasting sign while the device does not store the game. */
export function signUnsaved(unsaved: boolean): void {
  const sign = $('#unsaved')
  // This is called every second, so a sign that already stands is left alone rather than added or
  // announced again.
  if (unsaved && !sign) {
    $('#topbar')?.prepend(
      h('p', { id: 'unsaved', role: 'alert' }, `${ic('help')}<span>${tx(UNSAVED)}</span>`),
    )
  }
  if (!unsaved) sign?.remove()
}

/**
 * Icon and phase of the day as last drawn; while they stay the same, the button isn't touched.
 */
let drawnSky = ''

export function wxChip(): void {
  const name = $('#namechip')
  if (!name) return
  let chip = $('#wxchip')
  if (!chip) {
    chip = h('button', { type: 'button', id: 'wxchip' })
    chip.onclick = skyInfo
    name.append(chip)
    // A new button is empty. Without forgetting the old sky, an unchanged one would end the
    // function early and leave it so.
    drawnSky = ''
  }
  SUN.upd()
  const phase = t(`tod_${SUN.phase}`)
  const icon = weatherIcon()
  const sky = icon + phase
  if (sky === drawnSky) return
  drawnSky = sky
  chip.innerHTML = icon
  chip.title = `${weatherName()} · ${phase}`
}

/** An hour of the day as 07:00. */
export function clockTime(hour: number): string {
  // Rounded to whole minutes before splitting, so that 6.9999 becomes 420 minutes and 07:00, never
  // 06:60. An hour of 23.995 gives 1440 minutes, which the remainder turns into 00:00.
  const minutes = Math.round(hour * 60)
  return `${two(Math.floor(minutes / 60) % 24)}:${two(minutes % 60)}`
}

export function skyInfo(): void {
  SUN.upd()
  const sun = `${t('sunrise_at', { x: clockTime(SUN.sunrise) })} · ${t('sunset_at', { x: clockTime(SUN.sunset) })}`
  dlg({
    title: `${weatherIcon()} ${weatherName()}`,
    html: `<div class="sky-info"><b>${t(`tod_${SUN.phase}`)}</b><p>${sun}</p>
      <p>${ic('moon')} ${moonName()}</p><p>${t(`world_${worldFx()}`)}</p></div>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
}

export function install(): void {
  addEventListener('resize', () => syncTopbarLayout())
}

export function ready(): void {
  const bar = $('#topbar')
  const stats = $('#stats')
  // One answer to both: each measure that changes costs the whole page a new style
  const observer = new ResizeObserver(changed =>
    changed.some(({ target }) => target === bar) ? syncTopbarLayout() : placeToasts(),
  )
  if (stats) observer.observe(stats)
  // Measured with padding and border, so a change in those alone is noticed too.
  if (bar) observer.observe(bar, { box: 'border-box' })
}
