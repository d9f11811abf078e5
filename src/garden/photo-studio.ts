/*
 * Lets the player arrange a photo of the active pet in a dialog and save it. The controls and the
 * dragging finger write into one shared shot, and after each change the picture is drawn anew from
 * a copy of it. Saving reads the finished preview and hands it to the phone app, or downloads it
 * where no app takes it. The app may answer later through a function on the window, and the answer
 * counts only if it carries the id of the latest request. The shot must exist before the dialog is
 * built, and the dialog before its controls are bound.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/sound'
import { emotionFor } from '../care/home/emotion'
import { looksOf } from '../care/rules/looks'
import { expPetAway } from '../care/rules/trip'
import { $, $$, esc, h } from '../core/dom'
import { bridge } from '../core/host'
import { isPlainMap, type PlainMap } from '../core/numbers'
import { event } from '../core/seams'
import { type Pair, t, tx } from '../core/texts'
import { now } from '../core/time'
import { framed } from '../games/pet-pictures'
import { prepared } from '../games/svg-image'
import { dlg } from '../shell/dialog'
import { homeDrawn } from '../shell/home-refresh'
import { fillTrack } from '../shell/pages/setting-rows'
import { toast } from '../shell/toasts'
import { snowLies } from '../sky/snow-cover'
import { activePet } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { during } from '../state/save'
import { curW } from '../world/model/world-state'
import { away } from './expeditions'
import { drawPhoto, FORMATS, type Format, LONGEST_TEXT, type Shot } from './photo-picture'
import './photo-studio.css'

/**
 * All of these are optional, since the host may lack them; each is looked for before it is called.
 */
declare module '../core/host' {
  interface Bridge {
    /** Stores a PNG, given as base64, in the album; the answer comes through `__zibboPhotoBridgeV2Result`. */
    savePhotoV2?(requestId: string, png: string): void
    openPhotoV2?(requestId: string, uri: string): void
    sharePhotoV2?(requestId: string, uri: string): void
    /**
     * This one is given no request id, so no answer can be matched to it.
     */
    savePhoto?(png: string): void
  }
}

const TEXTS = {
  title: { de: 'Foto-Modus', en: 'Photo mode' },
  studio: { de: 'Pet-Fotostudio', en: 'Pet photo studio' },
  preview: { de: 'Foto-Vorschau', en: 'Photo preview' },
  format: { de: 'Bildformat', en: 'Image format' },
  zoom: { de: 'Zoom', en: 'Zoom' },
  x: { de: 'Seitlich', en: 'Horizontal' },
  y: { de: 'Hoch / runter', en: 'Up / down' },
  pose: { de: 'Pose', en: 'Pose' },
  emotion: { de: 'Gefühl', en: 'Emotion' },
  frame: { de: 'Rahmen', en: 'Frame' },
  sticker: { de: 'Sticker', en: 'Sticker' },
  text: { de: 'Kurzer Text', en: 'Short text' },
  save: { de: 'Speichern', en: 'Save' },
  saving: { de: 'Wird in Pictures/Zibbo gespeichert …', en: 'Saving to Pictures/Zibbo …' },
  older: {
    de: 'An die ältere App übergeben; bitte Galerie prüfen.',
    en: 'Sent to the older app; please check the gallery.',
  },
  downloaded: { de: 'Foto heruntergeladen!', en: 'Photo downloaded!' },
  saved: { de: 'Foto gespeichert! (Galerie)', en: 'Photo saved! (Gallery)' },
  open: { de: 'Öffnen', en: 'Open' },
  share: { de: 'Teilen', en: 'Share' },
  noPet: { de: 'Kein Pet für das Foto verfügbar.', en: 'No pet is available for this photo.' },
  notMade: { de: 'Das Foto konnte nicht erzeugt werden.', en: 'The photo could not be created.' },
  notSaved: { de: 'Das Foto konnte nicht gespeichert werden.', en: 'The photo could not be saved.' },
  notOpened: { de: 'Foto konnte nicht geöffnet werden.', en: 'Photo could not be opened.' },
  notShared: { de: 'Foto konnte nicht geteilt werden.', en: 'Photo could not be shared.' },
} satisfies Record<string, Pair>

const savedTo = (album: string) => tx({ de: `Gespeichert in ${album}.`, en: `Saved to ${album}.` })

const none = ['none', { de: 'Ohne', en: 'None' }] as [string, Pair]
/**
 * The values go into the shot as they stand, so those for pose, frame and sticker must be ones the
 * drawing knows.
 */
const CHOICES: Record<'pose' | 'emotion' | 'frame' | 'sticker', [string, Pair][]> = {
  pose: [
    ['neutral', { de: 'Natürlich', en: 'Natural' }],
    ['sit', { de: 'Kuschelsitz', en: 'Plush sit' }],
    ['leap', { de: 'Freudensprung', en: 'Joy jump' }],
  ],
  emotion: [
    ['neutral', { de: 'Gelassen', en: 'Calm' }],
    ['happy', { de: 'Fröhlich', en: 'Happy' }],
    ['sleeping', { de: 'Schlafend', en: 'Sleeping' }],
    ['sleepy', { de: 'Müde', en: 'Sleepy' }],
    ['sad', { de: 'Traurig', en: 'Sad' }],
    ['cry', { de: 'Weinend', en: 'Crying' }],
    ['sick', { de: 'Kränklich', en: 'Unwell' }],
    ['love', { de: 'Verliebt', en: 'In love' }],
  ],
  frame: [
    none,
    ['blossom', { de: 'Blütenpost', en: 'Blossom' }],
    ['mint', { de: 'Mint-Moment', en: 'Mint moment' }],
    ['night', { de: 'Sternennacht', en: 'Starry night' }],
  ],
  sticker: [
    none,
    ['paw', { de: 'Pfote', en: 'Paw' }],
    ['heart', { de: 'Herz', en: 'Heart' }],
    ['star', { de: 'Stern', en: 'Star' }],
    ['weather', { de: 'Wettergruß', en: 'Weather' }],
  ],
}
/**
 * Lowest, highest and step. The zoom ends at 1.5 because a standing pet just fits a square picture
 * there.
 */
const SLIDERS = { zoom: [0.8, 1.5, 0.01], x: [-100, 100, 1], y: [-100, 100, 1] } as const

/** The studio was opened; festivals count it. */
export const studioOpened = event()

/**
 * What the open studio shows; null before the first opening and after a failure.
 */
let shot: Shot | null = null
/**
 * Counts the drawings begun, so that a slow one can tell it has been overtaken.
 */
let renders = 0
let drawnPet: { key: string; picture: HTMLCanvasElement } | null = null
/**
 * The latest saving; its uri stays empty until the app has answered.
 */
let request: { requestId: string; done: boolean; uri: string } | null = null

/** The pet as a picture; sliders and frames don't need a new one. */
async function petPicture(pet: PetRecord, emotion: string): Promise<HTMLCanvasElement> {
  const looks = looksOf(pet)
  // Pose, place and zoom are left out, because they are applied when the finished pet is drawn
  // into the photo.
  const key = JSON.stringify([pet.id, looks, emotion])
  if (drawnPet?.key === key) return drawnPet.picture
  const svg = petSVG({ ...looks, emotion, uid: `photo${renders}` })
  // Just above the largest box the pet can get, 907.2 by 975.24 at zoom 1.5, so it needn't be
  // enlarged.
  const picture = await prepared(await PetArt.inline(framed(svg)), 908, 976)
  drawnPet = { key, picture }
  return picture
}

/** Draws the picture anew; only the newest wish reaches the preview. */
async function renderPhoto(): Promise<boolean> {
  const mine = ++renders
  const pet = activePet()
  // A copy, because the player can change the shot while the pictures load.
  const wish = shot && { ...shot }
  const preview = $<HTMLCanvasElement>('#photo-preview')
  if (!pet || !wish || !preview) return false
  const land = await PetArt.load(`background-${curW() || 'meadow'}`, snowLies())
  const picture = await petPicture(pet, wish.emotion)
  // Both waits are over here. If drawing 5 began while 4 was loading, 4 stops, and so does a
  // drawing whose dialog has been closed.
  if (mine !== renders || !preview.isConnected) return false
  const [width, height] = FORMATS[wish.format]
  // Composed on a sheet of its own, so the preview keeps its last picture if the drawing throws.
  const sheet = Object.assign(document.createElement('canvas'), { width, height })
  drawPhoto(sheet.getContext('2d', { alpha: false })!, wish, land, picture)
  // Setting a canvas size clears it, even to the same value, so that is done only when the format
  // changes.
  if (preview.width !== width || preview.height !== height) Object.assign(preview, { width, height })
  preview.getContext('2d')!.drawImage(sheet, 0, 0)
  return true
}

/**
 * Clears the shot, which stops further drawing and dragging, and explains itself in a dialog. It
 * returns false so that callers can pass that straight on.
 */
function fail(message: string): false {
  shot = null
  dlg({
    title: `${ic('camera')} ${tx(TEXTS.title)}`,
    html: `<p class="note card">${esc(message)}</p>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
  return false
}

/**
 * For the controls, which don't wait for the picture; an error in it still reaches the player.
 */
const draw = () => void renderPhoto().catch(() => fail(tx(TEXTS.notMade)))

function choice(name: keyof typeof CHOICES, { [name]: chosen }: Shot): string {
  const options = CHOICES[name].map(
    ([value, label]) =>
      `<option value="${value}"${value === chosen ? ' selected' : ''}>${tx(label)}</option>`,
  )
  return `<label>${tx(TEXTS[name])}<select data-photo="${name}">${options.join('')}</select></label>`
}

function slider(name: keyof typeof SLIDERS, { [name]: value }: Shot): string {
  const [min, max, step] = SLIDERS[name]
  return `<label>${tx(TEXTS[name])}<input type="range" data-photo="${name}" min="${min}" max="${max}" step="${step}" value="${value}"></label>`
}

const studio = (wish: Shot, name: string) => `<div id="photo-studio" aria-label="${tx(TEXTS.studio)}">
    <canvas id="photo-preview" role="img" aria-label="${tx(TEXTS.preview)}"></canvas>
    <div class="photo-formats" role="group" aria-label="${tx(TEXTS.format)}">${(
      Object.keys(FORMATS) as Format[]
    )
      .map(
        format =>
          `<button type="button" class="pill" data-format="${format}" aria-pressed="${format === wish.format}">${format}</button>`,
      )
      .join('')}</div>
    <div class="photo-tools">${slider('zoom', wish)}${slider('x', wish)}${slider('y', wish)}${choice('pose', wish)}${choice('emotion', wish)}${choice('frame', wish)}${choice('sticker', wish)}
      <label>${tx(TEXTS.text)}<input type="text" data-photo="text" maxlength="${LONGEST_TEXT}" placeholder="${esc(name)}"></label></div></div>`

/** The pet can be pulled to its place in the picture. */
function followFinger(preview: HTMLCanvasElement): void {
  // Where the finger went down, and the shot at that moment. Each move is measured from there, so
  // rounding doesn't add up.
  let held: { x: number; y: number; from: Shot } | null = null
  preview.onpointerdown = event => {
    held = { x: event.clientX, y: event.clientY, from: { ...shot! } }
    // Keeps the moves coming when the finger leaves the canvas.
    preview.setPointerCapture(event.pointerId)
  }
  preview.onpointermove = event => {
    if (!held || !shot) return
    const [W, H] = FORMATS[shot.format]
    const scale = W / preview.clientWidth
    // Turns a way on the screen into slider units. With a preview 270 wide, the scale is 4: a pull
    // of 27 becomes 108 pixels, and of a reach of 194.4 that is 56 after rounding. The reaches
    // must equal those in petBox, or the pet wouldn't keep up with the finger.
    const move = (by: number, reach: number) => (100 * by * scale) / reach
    const limit = (value: number) => Math.max(-100, Math.min(100, Math.round(value)))
    shot.x = limit(held.from.x + move(event.clientX - held.x, 0.18 * W))
    shot.y = limit(held.from.y + move(event.clientY - held.y, Math.min(0.14 * H, 0.28 * W)))
    for (const name of ['x', 'y'] as const) {
      const field = $<HTMLInputElement>(`[data-photo=${name}]`)!
      // A value set by code fires no input event, so the track is filled and the picture drawn by
      // hand.
      field.value = String(shot[name])
      fillTrack(field)
    }
    draw()
  }
  preview.onpointerup = preview.onpointercancel = () => {
    held = null
  }
}

function bind(): void {
  for (const field of $$<HTMLInputElement>('#photo-studio [data-photo]')) {
    const isSlider = field.type === 'range'
    if (isSlider) fillTrack(field)
    field.oninput = () => {
      if (isSlider) fillTrack(field)
      // Inputs give text, but the drawing calculates with zoom, x and y.
      const value = isSlider ? Number(field.value) : field.value
      // Works because each data-photo name is also a field of the shot.
      Object.assign(shot!, { [field.dataset.photo!]: value })
      draw()
    }
  }
  for (const button of $$('#photo-studio [data-format]')) {
    button.onclick = () => {
      shot!.format = button.dataset.format as Format
      for (const other of $$('#photo-studio [data-format]'))
        other.setAttribute('aria-pressed', String(other === button))
      draw()
    }
  }
  followFinger($<HTMLCanvasElement>('#photo-preview')!)
}

async function enterStudio(): Promise<boolean> {
  // Comes before the checks, so an opening counts even if there is no pet to photograph.
  studioOpened()
  const pet = activePet()
  if (!pet) return fail(tx(TEXTS.noPet))
  if (expPetAway(pet)) return fail(away(pet.name))
  sfx('pop')
  const looks = {
    pose: 'neutral',
    emotion: emotionFor(pet),
    frame: 'none',
    sticker: 'none',
    text: '',
  } as const
  shot = { format: '9:16', zoom: 1, x: 0, y: 0, ...looks }
  // A late answer to a picture from an earlier visit then finds no request and is ignored.
  request = null
  dlg({
    title: `${ic('camera')} ${tx(TEXTS.title)}`,
    html: studio(shot, pet.name),
    btns: [
      { label: t('close'), cls: 'ghost' },
      { label: tx(TEXTS.save), cls: 'mint', keep: true, cb: savePhoto },
    ],
    setup: dialog => {
      // Beside the buttons, which stay in sight: what became of the picture
      const status = h('p', { id: 'photo-status', role: 'status', 'aria-live': 'polite' })
      dialog.querySelector('.dlg-btns')!.prepend(status)
    },
  })
  // The fields are looked up in the page, so the dialog has to be there already.
  bind()
  // False also when the dialog was closed or a newer drawing began in the meantime; then the sound
  // is left out, but no failure is shown.
  const ready = await renderPhoto().catch(() => fail(tx(TEXTS.notMade)))
  if (ready) sfx('sparkle')
  return ready
}

/** Opens the studio; false when there is nobody to take a picture of, or the game stands still. */
async function openPhotoStudio(): Promise<boolean> {
  const opened = during({ action: 'photo-event' }, enterStudio)
  // The result is still a promise, which the async function waits for on its return.
  return opened.ok && opened.result
}

// Saving

function say(message: string, failed = false): void {
  const status = $('#photo-status')
  // Once the dialog is gone, the message is dropped, and with it the toast for a failure.
  if (!status) return
  status.textContent = message
  status.classList.toggle('failed', failed)
  if (!failed) return
  // After a failure, the buttons to open or share a picture are taken away.
  for (const button of $$('#dlg [data-photo-do]')) button.remove()
  // The message can come from the app, so it is escaped here; textContent above needs no escaping.
  toast(esc(message), 'med')
}

const PNG = 'data:image/png;base64,'

function savePhoto(): void {
  const preview = $<HTMLCanvasElement>('#photo-preview')
  if (!preview) return
  const app = bridge()
  const requestId = `photo-${now().toString(36)}-${Math.random().toString(36).slice(2, 9)}`
  // Stored, and the notice shown, before the app is called: an answer that came during the call
  // would otherwise find no request, or have its message overwritten.
  request = { requestId, done: false, uri: '' }
  say(tx(TEXTS.saving))
  try {
    const url = preview.toDataURL('image/png')
    // The app gets the bare base64, without the prefix of the data URL.
    const png = url.slice(PNG.length)
    // Nothing is reported yet, as success or failure comes with the answer.
    if (app?.savePhotoV2) app.savePhotoV2(requestId, png)
    else if (app?.savePhoto) {
      // Without an answer to wait for, the notice only says that the picture was handed over.
      app.savePhoto(png)
      say(tx(TEXTS.older))
    } else {
      Object.assign(document.createElement('a'), { href: url, download: 'Zibbo-Foto.png' }).click()
      say(tx(TEXTS.downloaded))
      toast(tx(TEXTS.downloaded), 'heart')
    }
  } catch {
    say(tx(TEXTS.notSaved), true)
  }
}

/**
 * Takes JSON text or a ready object; broken JSON and anything but a plain map become null.
 */
function parsed(payload: unknown): PlainMap | null {
  try {
    const value: unknown = typeof payload === 'string' ? JSON.parse(payload) : payload
    return isPlainMap(value) ? value : null
  } catch {
    return null
  }
}

/** The phone app's answer to a saved picture; true when it lies in the album. */
function photoAnswered(payload: unknown): boolean {
  const answer = parsed(payload)
  // An unreadable answer has no id and fails here too, as does a second answer to the same
  // request.
  if (!request || request.done || answer?.requestId !== request.requestId) return false
  request.done = true
  const { ok, uri, album, message } = answer
  // An ok without an address counts as a failure, because there would be nothing to open or share.
  if (!ok || typeof uri !== 'string' || !uri) {
    say(typeof message === 'string' && message ? message : tx(TEXTS.notSaved), true)
    return false
  }
  // Must come before the offers, which read the address from the request.
  request.uri = uri
  const place = typeof album === 'string' && album ? album : 'Pictures/Zibbo'
  say(savedTo(place))
  offer('openPhotoV2', TEXTS.open, 'ghost', TEXTS.notOpened)
  offer('sharePhotoV2', TEXTS.share, 'lilac', TEXTS.notShared)
  toast(`${tx(TEXTS.saved)} · ${esc(place)}`, 'heart')
  sfx('coin')
  return true
}

function offer(act: 'openPhotoV2' | 'sharePhotoV2', name: Pair, cls: string, failure: Pair): void {
  // Taken out now, so the button keeps to this picture even when another saving replaces the
  // request.
  const { requestId, uri } = request!
  // Saving twice replaces the button instead of adding a second one.
  $(`#dlg [data-photo-do=${act}]`)?.remove()
  const button = Object.assign(document.createElement('button'), {
    type: 'button',
    className: `btn ${cls}`,
    textContent: tx(name),
  })
  button.dataset.photoDo = act
  button.onclick = () => {
    try {
      // Does nothing if the app lacks the method; only an error it throws is reported.
      bridge()?.[act]?.(requestId, uri)
    } catch {
      say(tx(failure), true)
    }
  }
  $('#photo-status')?.parentElement?.append(button)
}

function showButton(): void {
  const button = $('#photobtn')
  if (!button) return
  // Runs on each drawing of the home screen, so it stops when the icon is there and the title is
  // already in the current language.
  if (button.firstChild && button.title === tx(TEXTS.title)) return
  button.innerHTML = ic('camera')
  button.title = tx(TEXTS.title)
  button.setAttribute('aria-label', tx(TEXTS.title))
}

export const published = {
  Photo: { open: openPhotoStudio, render: renderPhoto, save: savePhoto, bridgeResult: photoAnswered },
}

export function install(): void {
  // The name is fixed by the app, which calls it on the window.
  Object.assign(window, { __zibboPhotoBridgeV2Result: photoAnswered })
  homeDrawn.on(showButton)
  // The button must be in the page by the time this runs.
  $('#photobtn')!.onclick = () => void openPhotoStudio()
}
