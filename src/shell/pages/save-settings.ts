import { applyVol, sfx } from '../../audio/sound'
import { esc } from '../../core/dom'
import { LANG, setLanguage, t, tx } from '../../core/texts'
import { S } from '../../state/game-state'
import { exportCode, importCode, prepareImport } from '../../state/save-code'
import { bindCodeEntry, codeDialog, codeEntry } from '../codes'
import { dlg } from '../dialog'
import { homeRefresh } from '../home-refresh'
import { moment } from '../moment'
import { syncBadges } from '../more-badges'
import { buildBars, show } from '../screens'
import { toast } from '../toasts'
import { ResetSpielstand } from './reset'
import { card } from './setting-rows'

/** Takes the game to another device, brings one from there, or begins anew. */
export const saveCard = () =>
  card(
    'save',
    `<button type="button" id="bt-export" class="btn">${t('set_export')}</button>
    <button type="button" id="bt-import" class="btn ghost">${t('set_import')}</button>
    <button type="button" id="bt-reset" class="btn danger"><i id="reset-hold-fill"></i><span>${t('set_reset')}</span></button>`,
  )

const REPLACES = {
  de: (lost: string) =>
    `Der Code bringt ein anderes Spiel mit. Deins ist dann weg: ${lost}. Möchtest du das wirklich?`,
  en: (lost: string) =>
    `The code brings another game. Yours will then be gone: ${lost}. Do you really want that?`,
}

/** What an imported game would take the place of, in words. */
function whatIsLost(): string {
  const eggs = { de: S.eggs.length === 1 ? 'Ei' : 'Eier', en: S.eggs.length === 1 ? 'egg' : 'eggs' }
  const counted: [number, string][] = [
    [S.eggs.length, tx(eggs)],
    [S.coins, t('unit_coin')],
    [S.stars, t('unit_star')],
  ]
  const things = counted.filter(([count]) => count > 0).map(([count, name]) => `${count} ${name}`)
  return new Intl.ListFormat(LANG).format([...S.pets.map(pet => pet.name), ...things])
}

/** A code that was refused waits in the field for the next try. */
let refused = ''

function takeCode(code: string): void {
  const done = importCode(code)
  refused = done ? '' : code
  if (!done) {
    syncBadges()
    // A sound code is good for another try: the device couldn't store it
    toast(t(prepareImport(code) ? 'unsaved' : 'import_bad'), 'help')
    sfx('bad')
    return
  }
  setLanguage(S.lang)
  toast(t('import_ok'), 'gear')
  applyVol()
  sfx('win')
  moment.petKey = ''
  buildBars()
  show('home')
  homeRefresh(true)
  syncBadges()
}

/** Asks for a save code and says what it costs; a scanned one comes back into the field, and the player still confirms. */
function openImpDialog(code = refused): void {
  let given = code
  const lost = whatIsLost()
  dlg({
    title: t('set_import'),
    html: `${lost && `<p class="dlg-text">${esc(REPLACES[LANG](lost))}</p>`}${codeEntry(t('import_ph'), code)}`,
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: t('ok'), answer: 'final', cb: () => takeCode(given) },
    ],
    setup: dialog => {
      const field = dialog.querySelector<HTMLTextAreaElement>('#codein')!
      field.oninput = () => {
        given = field.value
      }
      bindCodeEntry(dialog, openImpDialog)
    },
  })
}

export function bindSave(root: HTMLElement): void {
  const on = (id: string, act: () => void) => {
    root.querySelector<HTMLElement>(`#${id}`)!.onclick = () => {
      sfx('click')
      act()
    }
  }
  on('bt-export', () => codeDialog(t('set_export'), t('exported'), exportCode()))
  on('bt-import', () => openImpDialog())
  ResetSpielstand.bind(root.querySelector('#bt-reset')!, root.querySelector('#reset-hold-fill'))
}
