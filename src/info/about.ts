import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/graph'
import { heading } from '../care/more-parts'
import { esc } from '../core/dom'
import { t } from '../core/texts'
import { cardPlaces } from '../shell/pages/card-places'
import { creditsDialog } from '../shell/pages/credits'
import { addPage, bindBack } from '../shell/pages/more'
import { releaseIdentityV1 } from '../shell/release'

/** Where players reach the makers; the build sets it. */
const CONTACT: string = import.meta.env.VITE_CONTACT_EMAIL ?? ''

const cards = cardPlaces([
  'game',
  'privacy',
  'permissions',
  'pictures',
  'contact',
  'imprint',
  'licences',
  'tools',
])

/** Adds a card to the page about the game. */
export const addAboutCard = cards.add

const paragraph = (title: string, text: string, more = '') =>
  `<section class="card reading"><h2>${t(title)}</h2><p>${t(text)}</p>${more}</section>`

const gameCard = () => {
  const drawing = petSVG({ species: 'zahni', stage: 'baby', emotion: 'excited', uid: 'about' })
  return `<div class="card about-card">${drawing}<b>Zibbo</b><span class="pill lilac">${esc(releaseIdentityV1().display)} · ${t('about_studio')}</span></div>`
}

function about(element: HTMLElement): void {
  element.innerHTML = heading('paw', t('about_title')) + cards.html()
  bindBack(element)
  cards.bind(element)
}

export function install(): void {
  addAboutCard('game', { html: gameCard })
  addAboutCard('privacy', { html: () => paragraph('about_privacy_t', 'about_privacy') })
  addAboutCard('permissions', { html: () => paragraph('about_perm_t', 'about_perm') })
  addAboutCard('pictures', {
    html: () =>
      paragraph(
        'about_ai_t',
        'about_ai_d',
        `<button type="button" id="bt-credits" class="btn lilac">${t('about_ai_btn')}</button>`,
      ),
    bind(root) {
      root.querySelector<HTMLElement>('#bt-credits')!.onclick = () => {
        sfx('click')
        creditsDialog()
      }
    },
  })
  addAboutCard('contact', {
    html: () =>
      `<section class="card reading"><h2>${t('about_contact_t')}</h2><p>Vortel Studio${CONTACT && `<br><a href="mailto:${esc(CONTACT)}">${esc(CONTACT)}</a>`}</p></section>`,
  })
  addPage('about', about)
}
