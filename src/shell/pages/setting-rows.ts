import { ic } from '../../art/icons/interface'
import { applyVol, sfx } from '../../audio/sound'
import { markDirty, save } from '../../state/save'
import './setting-rows.css'

export const card = (name: string, content: string) =>
  `<section class="card setcard" data-settings="${name}">${content}</section>`

/** One row of a settings card: what it is about on the left, its control on the right. Texts are markup. */
export const settingRow = (label: string, control: string, { hint = '', icon = '' } = {}) =>
  `<div class="setrow"><div class="lab">${icon && ic(icon)}<span>${label}${hint && `<small>${hint}</small>`}</span></div>${control}</div>`

export const switchButton = (id: string, on: boolean) =>
  `<button type="button" id="${id}" class="switch${on ? ' on' : ''}" role="switch" aria-checked="${on}"></button>`

export const slider = (id: string, min: number, max: number, value: number) =>
  `<input type="range" id="${id}" min="${min}" max="${max}" step="1" value="${value}">`

/** A tap on the switch writes the new value, stores it and is heard. */
export function bindSwitch(root: ParentNode, id: string, write: (on: boolean) => void): void {
  const button = root.querySelector<HTMLElement>(`#${id}`)!
  button.onclick = () => {
    const on = button.classList.toggle('on')
    button.setAttribute('aria-checked', String(on))
    write(on)
    markDirty()
    save()
    applyVol()
    sfx('click')
  }
}

/** Colours the track of a slider up to its thumb. */
export function fillTrack(field: HTMLInputElement): void {
  const { value, min, max } = field
  field.style.setProperty('--at', `${((Number(value) - Number(min)) / (Number(max) - Number(min))) * 100}%`)
}

/** `move` runs for every value under the finger, `release` once when it is lifted. */
export function bindSlider(
  root: ParentNode,
  id: string,
  move: (value: number) => void,
  release: () => void,
): void {
  const field = root.querySelector<HTMLInputElement>(`#${id}`)!
  field.oninput = () => {
    fillTrack(field)
    move(Number(field.value))
  }
  field.onchange = release
  fillTrack(field)
}
