/*
 * Opens the dialog for one placed decoration and turns its buttons into changes, an undo or a
 * return to the storage. A press looks the piece up by id, derives a change from its present
 * values and passes it to changePiece, which decides whether it may stand like that. Sound,
 * message and repainting follow from the answer, and the dialog closes only when the change
 * succeeded or undo was pressed.
 */
import { gardenCue, sfx } from '../audio/sound'
import { t, tx } from '../core/texts'
import { closeDlg, dlg } from '../shell/dialog'
import { toast } from '../shell/toasts'
import { type Change, canUndo, changePiece, pieceOf, putAway, undoChange } from './decorating'
import { DEKO } from './model/decorations'
import type { DekoPlacement } from './model/world-state'
import { miniIcon } from './pictures'
import { paintWorld } from './scene/layer-painting'

/**
 * In units of the scene, not pixels: one press on up asks for y 290 when the piece stands at 300.
 */
const STEP = 10

export function settled(): void {
  gardenCue('place')
  paintWorld(true)
}

export function refused(): void {
  gardenCue('invalid')
  toast(t('w_ungueltig'), 'help')
}

/** Changes a piece if it may stand like that; else says that it may not. */
function changeDeko(piece: DekoPlacement, change: Change): boolean {
  // A refused change leaves the piece untouched, so only a successful one needs the world painted
  // again.
  const done = changePiece(piece, change)
  if (done) settled()
  else refused()
  return done
}

export function undoDeko(): boolean {
  const done = undoChange()
  if (done) gardenCue('undo')
  paintWorld(true)
  return done
}

function store(id: string): void {
  // False means that the piece is already gone; then neither sound nor repainting follows.
  if (!putAway(id)) return
  gardenCue('pickup')
  sfx('pop')
  paintWorld(true)
}

type Act = 'up' | 'left' | 'right' | 'down' | 'turn' | 'mirror'

/** What each button of the menu does to the piece. */
const ACTS: Record<Act, [sign: string, change: (piece: DekoPlacement) => Change]> = {
  up: ['↑', ({ y }) => ({ y: y - STEP })],
  left: ['←', ({ x }) => ({ x: x - STEP })],
  right: ['→', ({ x }) => ({ x: x + STEP })],
  down: ['↓', ({ y }) => ({ y: y + STEP })],
  turn: ['↻', ({ rot }) => ({ rot: (rot || 0) + 90 })],
  mirror: ['↔', ({ mirror }) => ({ mirror: !mirror })],
}

/** All that can be done with one piece. */
export function openDecorationMenu({ id, t: type }: DekoPlacement): void {
  const { n, rotatable, mirrorable } = DEKO[type]
  // An undefined word or able falls back to its default, which is how the four arrows get no label
  // and stay enabled.
  const button = (name: string, sign: string, word = '', able = true) =>
    `<button type="button" class="btn ghost" data-act="${name}" style="grid-area:${name}"${able ? '' : ' disabled'}>${sign}${word && ` <span>${word}</span>`}</button>`
  const act = (name: Act, word?: string, able?: boolean) => button(name, ACTS[name][0], word, able)
  const press = (name: Act | 'undo') => {
    // Looked up at the press and not kept from the opening, so the change starts from the values
    // the piece has now.
    const piece = pieceOf(id)
    // Undo takes back the newest change seen in this place, which may belong to another piece than
    // the one in the menu.
    if (name === 'undo') {
      closeDlg()
      undoDeko()
    } else if (piece && changeDeko(piece, ACTS[name][1](piece))) closeDlg()
  }
  dlg({
    title: `${miniIcon(type)}${tx(n)}`,
    html:
      `<div class="w6menu" role="group" aria-label="${t('w_nudge')}">${act('up')}${act('left')}${act('right')}${act('down')}` +
      `${act('turn', t('w_drehen'), rotatable)}${act('mirror', t('w_spiegeln'), mirrorable)}${button('undo', '↶', t('w_undo'), canUndo())}</div>`,
    btns: [
      { label: t('w_zurueck'), cb: () => store(id) },
      { label: t('w_abbrechen'), cls: 'ghost' },
    ],
    setup: dialog => {
      for (const pressed of dialog.querySelectorAll<HTMLElement>('[data-act]'))
        pressed.onclick = () => press(pressed.dataset.act as Act | 'undo')
    },
  })
}
