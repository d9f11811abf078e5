/*
 * Shows the credits in a dialog, with a button that leads on to a second dialog holding the
 * licence text OFL11.
 */
import { esc } from '../core/dom'
import { t } from '../core/texts'
import { dlg } from '../shell/dialog'
import { OFL11 } from './licences'

/**
 * Parts of text keys, in the order shown. Each needs two texts: 'art' takes its label from
 * cred_row_art and its value from cred_row_art_v.
 */
const ROWS = ['code', 'art', 'snd', 'font']

function oflDialog(): void {
  dlg({
    title: t('cred_lic_title'),
    html: `<pre class="licence" tabindex="0">${esc(OFL11)}</pre>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
}

/** Who and what made the game. */
export function creditsDialog(): void {
  const rows = ROWS.map(
    row => `<div><dt>${t(`cred_row_${row}`)}</dt><dd><b>${t(`cred_row_${row}_v`)}</b></dd></div>`,
  )
  dlg({
    title: t('cred_title'),
    html: `<p class="credits">${t('cred_intro')}</p><p class="credits" data-ai-assistance="true"><b>${t('cred_ai_assist')}</b></p>
      <dl class="card facts-list credits-rows">${rows.join('')}</dl><p class="credits small">${t('cred_outro')}</p>`,
    btns: [
      { label: t('cred_lic_btn'), cb: oflDialog },
      { label: t('close'), cls: 'ghost' },
    ],
  })
}

export const published = { creditsDialog, oflDialog }
