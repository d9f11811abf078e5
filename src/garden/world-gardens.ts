/*
 * Shows the plant that belongs to the active garden, lets the player harvest it, and offers the
 * dialog for choosing a garden. The plant itself is only a picture within the scene, painted by
 * signatureSVG. bind lays a real button over it and runs again whenever homeDrawn fires, so that
 * place, ripeness and label keep up. Both sides ask isRipe, and the data attributes of the picture
 * carry the painted state from one to the other.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { gardenCue, sfx } from '../audio/sound'
import { $, $$, h } from '../core/dom'
import { type Pair, t, tx } from '../core/texts'
import { dayClaimed } from '../economy/calendar-dialog'
import { closeDlg, dlg } from '../shell/dialog'
import { homeDrawn, homeRefresh } from '../shell/home-refresh'
import { confetti, floaty } from '../shell/particles'
import { toast } from '../shell/toasts'
import { snowLies } from '../sky/snow-cover'
import { S } from '../state/game-state'
import { changePlace, chipsDrawn, goToArea } from '../world/areas'
import { isWorld, WELTEN, WORDER, type WorldId } from '../world/model/catalogue'
import { gardenLayout } from '../world/model/layouts'
import { curA } from '../world/model/world-state'
import { paintBg } from '../world/scene/backdrops'
import { signaturePlant } from '../world/scene/scene'
import { secondBloom } from './festivals'
import {
  activeGarden,
  BOOSTS,
  choose,
  isRipe,
  minutesLeft,
  ownsGarden,
  pickSignature,
  refreshUnlocks,
  unlock,
} from './owned-gardens'
import './world-gardens.css'

const TEXTS = {
  title: { de: 'Weltgärten', en: 'World gardens' },
  select: { de: 'Garten auswählen', en: 'Choose garden' },
  locked: { de: 'Noch gesperrt', en: 'Still locked' },
  active: { de: 'Aktiver Garten', en: 'Active garden' },
  ready: { de: 'Signaturernte bereit!', en: 'Signature harvest ready!' },
} satisfies Record<string, Pair>

const wait = (m: number) =>
  tx({
    de: `Die Signaturpflanze braucht noch ${m} Minuten.`,
    en: `The signature plant needs ${m} more minutes.`,
  })
const picked = (x: string) => tx({ de: `Kleine Signaturernte: ${x}`, en: `Small signature harvest: ${x}` })

/** How each garden is come by. */
const WAYS: Readonly<Record<WorldId, Pair>> = {
  meadow: { de: 'Startgarten', en: 'Starter garden' },
  lichtung: {
    de: '25 vollständige Minispiele und Waldlichtung besitzen',
    en: 'Own the forest and finish 25 mini-games',
  },
  bucht: { de: 'Im Deko-Shop erhältlich', en: 'Available in the decor shop' },
  dorf: { de: 'Fest der zweiten Blüte im Mai', en: 'Second Bloom festival in May' },
  insel: { de: '120-Tage-Dankeschön', en: '120-day thank-you' },
}

/** The plant that only this garden has, as the scene paints it. */
function signatureSVG(world: string): string {
  const { signature, material, welt } = gardenLayout(world)
  if (!isWorld(welt)) return ''
  const ripe = isRipe(welt)
  // The layout names the point where the plant stands. The picture of 70 by 70 is centred on it
  // and reaches 4.375 below it: x = 100, y = 200 puts its corner at 65, 134.375.
  const { x, y } = signature
  const plant = PetArt.svg(`garden-signature-${welt}`, x - 35, y - 65.625, 70, 70, {
    frame: Number(ripe),
    snowy: snowLies(),
  })
  // bind reads the world and the painted ripeness back from these attributes, so the two must
  // change together.
  return `<g data-signature-plant="${welt}" data-signature-ready="${ripe}" data-garden-material="${material}">${plant}</g>`
}

function harvest(): void {
  const id = activeGarden()
  // This call both checks and takes the harvest; on a refusal nothing else happens but the message
  // with the minutes left.
  if (!pickSignature(id)) {
    toast(wait(minutesLeft(id)), 'sprout')
    return
  }
  const [need, amount] = BOOSTS[id]
  // The button exists, because harvest runs from its tap. Its place is measured before
  // homeRefresh, which can move or remove it.
  const { x, y, width, height } = $('#garden-signature-hit')!.getBoundingClientRect()
  gardenCue('harvest')
  sfx('sparkle')
  confetti(18, x + width / 2, y + height / 3)
  floaty(`+${amount} ${ic(need, 'fxic')}`, x + width / 2, y)
  toast(picked(`+${amount} ${t(`st_${need}`)}`), 'sprout')
  homeRefresh(true)
}

/** Lets the painted plant follow its time, and a finger find it. */
export function bind(): void {
  // Outside the garden no plant is looked for, and the branch below then removes a button left
  // from there.
  const plant = curA() === 'garten' ? $('#bgart [data-signature-plant]') : null
  const stage = $('#stage')!
  const known = $<HTMLButtonElement>('#garden-signature-hit')
  if (!plant) {
    known?.remove()
    return
  }
  const id = plant.dataset.signaturePlant as WorldId
  const ripe = isRipe(id)
  // Time or a harvest has changed the ripeness since the plant was painted. The backdrop is
  // painted anew and bind starts over, because the element held here is out of date. The second
  // run finds both values equal, as signatureSVG asks the same isRipe.
  if (plant.dataset.signatureReady !== String(ripe)) {
    paintBg(S.bg)
    bind()
    return
  }
  const button = known ?? h('button', { type: 'button', id: 'garden-signature-hit' })
  // An existing button is kept, so its handler is set once and a redraw does not take the focus
  // away.
  if (!known) {
    button.onclick = harvest
    stage.append(button)
  }
  // The whole picture is larger than what it shows
  const shown = plant.querySelector('[data-art-bounds]') ?? plant
  const [at, around] = [shown.getBoundingClientRect(), stage.getBoundingClientRect()]
  // The position is relative to the stage. At least 52 by 70 pixels stay free for a finger: a
  // plant shown 40 by 90 gets a button of 52 by 90, widened to the right.
  const style = `left:${at.x - around.x}px;top:${at.y - around.y}px;width:${Math.max(52, at.width)}px;height:${Math.max(70, at.height)}px`
  // Compared as text, so an unchanged place causes no write. setAttribute keeps the string as
  // given, which is what makes the comparison work.
  if (button.getAttribute('style') !== style) button.setAttribute('style', style)
  button.classList.toggle('ripe', ripe)
  button.setAttribute('aria-label', ripe ? tx(TEXTS.ready) : wait(minutesLeft(id)))
}

function tile(id: WorldId): string {
  const { name, icon } = WELTEN[id]
  const owned = ownsGarden(id)
  const active = id === activeGarden()
  // active is asked first, so the chosen garden is named as such and not offered for selection
  // again.
  const state = active ? tx(TEXTS.active) : owned ? t('select') : tx(TEXTS.locked)
  // Frame 1 is the ripe plant, shown here whatever the real one looks like.
  const plant = `<svg viewBox="0 0 256 256">${PetArt.svg(`garden-signature-${id}`, 0, 0, 256, 256, { frame: 1 })}</svg>`
  return `<button type="button" class="garden-tile ${active ? 'on' : owned ? '' : 'locked'}" data-garden-world="${id}" aria-pressed="${active}"${owned ? '' : ' disabled'} style="background-image:url('${PetArt.url(`garden-background-${id}`)}')">${plant}<span><b>${icon} ${tx(name)}</b>${state}<small>${tx(WAYS[id])}</small></span></button>`
}

/** Whose garden shall it be? */
export function open(): void {
  // Has to come before the tiles are drawn, since each asks ownsGarden whether it can be chosen.
  refreshUnlocks()
  dlg({
    title: tx(TEXTS.title),
    html: `<div class="garden-tiles">${WORDER.map(tile).join('')}</div>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
  for (const button of $$('#dlg [data-garden-world]')) {
    const id = button.dataset.gardenWorld as WorldId
    button.onclick = () => {
      closeDlg()
      // The choice is made before the place changes, so what is drawn next already finds the new
      // garden. For a player who is in the garden already, the change of place has nothing more to
      // do.
      choose(id)
      if (curA() === 'garten') changePlace(() => {})
      else goToArea('garten')
    }
  }
}

export function chip(): HTMLElement {
  const label = tx(TEXTS.select)
  const button = h(
    'button',
    { type: 'button', cls: 'w6chip', 'data-garden-select': 'true', title: label, 'aria-label': label },
    WELTEN[activeGarden()].icon,
  )
  button.onclick = open
  return button
}

/**
 * outerHTML carries the markup but not the onclick that chip sets, so whoever inserts the string
 * must connect its tap to open.
 */
export const published = {
  GardenWorlds: { buttonHtml: () => chip().outerHTML, open, signatureWorldSVG: signatureSVG, bind },
}

export function install(): void {
  signaturePlant.fill(signatureSVG)
  // The row of chips is drawn for other areas too, hence the question where the player is.
  chipsDrawn.on(row => {
    if (curA() === 'garten') row.append(chip())
  })
  homeDrawn.on(bind)
  secondBloom.on(() => unlock('dorf', 'event'))
  dayClaimed.on(refreshUnlocks)
}
