/*
 * Plays pairing through on two phones, each a page in its own frame. Ben reads a live code from
 * Mia's screen, then an invitation to her room. The camera and the browser's detector are
 * replaced, but the codes are really drawn and really decoded.
 */
import jsQR from 'jsqr'
import { beforeEach, expect, test } from 'vitest'
import { type Phone, testPhones } from '../../surfaces/test-game'
import type { liveSession } from '../live/session'
import type { published } from './entry'

type Page = typeof published & {
  LiveSession003: typeof liveSession
  ZibboRoom007: { create(): boolean; invitation: object | null; pending: string[] }
  phone: { show(address: string): void }
}

const phones = testPhones(2)
const [mia, ben] = phones
const page = (phone: Phone) => phone.frame.contentWindow as unknown as Page

beforeEach(async () => {
  await mia.enterPhone('Mia')
  await ben.enterPhone('Ben')
})

/** Gives a phone a browser that reads codes, and a camera, or none. */
function readCodes(phone: Phone, camera?: () => MediaStream): void {
  // Decodes with jsQR, so the test doesn't depend on whether the browser running it can read
  // codes.
  class BarcodeDetector {
    async detect(picture: CanvasImageSource & { width: number; height: number }) {
      const { width, height } = picture
      const view = new OffscreenCanvas(width, height).getContext('2d')!
      view.drawImage(picture, 0, 0)
      const found = jsQR(view.getImageData(0, 0, width, height).data, width, height)
      return found ? [{ rawValue: found.data }] : []
    }
  }
  const view = phone.frame.contentWindow!
  const getUserMedia = async () => {
    if (camera) return camera()
    throw new DOMException('', 'NotReadableError')
  }
  // The navigator has mediaDevices as a getter without a setter, so a plain assignment wouldn't
  // replace it.
  Object.defineProperty(view.navigator, 'mediaDevices', { value: { getUserMedia } })
  Object.assign(view, { BarcodeDetector })
}

/**
 * The picture as the host's dialog draws it, turned into an address an image can load.
 */
const pictureOf = (phone: Phone, place: string) =>
  `data:image/svg+xml,${encodeURIComponent(phone.page().querySelector(place)!.innerHTML)}`

test('a second phone reads the code of the first with its camera, and both are connected', async () => {
  page(mia).Multi003.hostDialog()
  await mia.shown('#live-host-qr[data-qr-ready="1"]')
  // Markup as a code must come back from the field as the same text, and joining with it must be
  // refused.
  page(ben).Multi003.joinDialog('“><img src=x onerror=alert(1)>')
  expect((await ben.shown<HTMLTextAreaElement>('#live-code')).value).toBe('“><img src=x onerror=alert(1)>')
  await ben.tap('#live-join-now')
  await ben.until('the refusal', () =>
    ben.page().querySelector('#live-join-status')?.textContent?.includes('Ungültiger oder abgelaufener'),
  )
  // No camera is given, so opening one fails and the player has to take the way through the
  // phone's own scanner.
  readCodes(ben)
  await ben.tap('#live-scan')
  await ben.until('the failure', () =>
    ben.page().querySelector('#live-scan-status')?.textContent?.includes('konnte nicht gestartet werden'),
  )
  await ben.tap('#live-scan-native')
  // Puts the host's picture before the phone's scanner; the code should then appear in the field
  // without typing.
  page(ben).phone.show(pictureOf(mia, '#live-host-qr'))
  await ben.until('the code', () =>
    ben.page().querySelector<HTMLTextAreaElement>('#live-code')?.value.startsWith('PETLIVE1.'),
  )
  await ben.tap('#live-join-now')
  // Both sides have to know of the connection, not only the one that joined.
  for (const phone of phones)
    await phone.until('the second phone', () => page(phone).LiveSession003.connected())
  await mia.until('the news', () =>
    mia.page().querySelector('#live-host-state')?.textContent?.includes('Zwei Handys verbunden'),
  )
})

/** A camera before which one picture after another lies. */
function cameraOn(...pictures: string[]): () => MediaStream {
  const images = pictures.map(svg => {
    const image = new Image()
    image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`
    return image
  })
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 1280, height: 720 })
  const ctx = canvas.getContext('2d')!
  // Counts the frames drawn so far.
  let shown = 0
  setInterval(() => {
    ctx.fillStyle = '#876'
    ctx.fillRect(0, 0, 1280, 720)
    // Each picture stays for 20 frames of 50 ms, about a second: frames 0 to 19 show the first, 20
    // to 39 the second. The last one then remains, so a slow scanner still finds it.
    ctx.drawImage(images[Math.min(images.length - 1, Math.floor(shown++ / 20))], 440, 160, 400, 400)
  }, 50)
  return () => canvas.captureStream()
}

test('the camera passes over other codes and finds the room that is open', async () => {
  const { ZibboRoom007: room, ZibboRoomQR007: draw } = page(mia)
  room.create()
  await mia.until('the room', () => room.invitation)
  const code = draw(JSON.stringify(room.invitation))!
  // The same room with a time long past: readable, but to be refused as expired.
  const old = draw(JSON.stringify({ ...room.invitation, expiresAt: 1 }))!
  // The expired code lies before the camera first, so the scanner must report it and still go on
  // to the valid one.
  readCodes(ben, cameraOn(old, code))
  page(ben).ZibboRoomScan007()
  await ben.until('what is wrong with the old one', () =>
    ben.page().querySelector('#live-scan-status')?.textContent?.includes('Dieser QR ist abgelaufen'),
  )
  const field = await ben.shown<HTMLTextAreaElement>('#live-code')
  await ben.until('the invitation', () => field.value)
  expect(JSON.parse(field.value)).toEqual(room.invitation)
  // Tapping the join button must make a knock arrive at the host, which shows that the scanned
  // invitation is usable.
  await ben.tap('#dlg .dlg-btns .mint')
  await mia.until('the knock', () => room.pending.length === 1)
})
