/*
 * Builds the page about the game from a row of cards and registers it under the name 'about'.
 * install() fills the places listed in cardPlaces(), handing over functions and not finished
 * markup, so texts are looked up when the page is drawn. When the page opens, about() writes the
 * joined HTML into its element and then binds the cards. A card with buttons thus works in two
 * steps: html returns a string, and bind finds the nodes that came from it.
 */
import { ic } from '../art/icons/interface'
import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/sound'
import { esc, h } from '../core/dom'
import { isMissing, ZIBBO_PROVIDER } from '../core/publisher'
import { type Pair, t, tx } from '../core/texts'
import { cardPlaces, type PageCard } from '../shell/pages/card-places'
import { addPage, bindBack } from '../shell/pages/more'
import { releaseIdentityV1 } from '../shell/release'
import { creditsDialog } from './credits'
import { privacyInformation } from './legal'
import { LICENCE_LINE, PetOnlineLicenses } from './licences'
import { heading } from './more-parts'
import { ABOUT_PERMISSIONS, ABOUT_PRIVACY } from './privacy-text'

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

const paragraph = (text: string) => `<p>${text}</p>`

const reading = (icon: string, title: string, content: string) =>
  `<section class="card reading"><h2>${ic(icon, 'icx')} ${title}</h2>${content}</section>`

const gameCard = () => {
  const drawing = petSVG({ species: 'zahni', stage: 'baby', emotion: 'excited', uid: 'about' })
  return `<div class="card about-card">${drawing}<b>Zibbo</b><span class="pill lilac">${esc(releaseIdentityV1().display)} · ${t('about_studio')}</span></div>`
}

const toCredits = () =>
  `<button type="button" id="bt-credits" class="btn lilac">${t('about_ai_btn')}</button>`

/** Where players reach the makers. */
function contact(): string {
  const { brand, contactEmail } = ZIBBO_PROVIDER
  const mail = esc(contactEmail)
  // An address that counts as missing is shown as plain text, so that no mailto link leads
  // nowhere.
  return paragraph(`${brand}<br>${isMissing(contactEmail) ? mail : `<a href="mailto:${mail}">${mail}</a>`}`)
}

const LIBRARIES = {
  title: { de: 'Bibliotheken und Schrift', en: 'Libraries and fonts' },
  show: { de: 'Vollständige Lizenztexte', en: 'Full license texts' },
} satisfies Record<string, Pair>

const librariesCard: PageCard = {
  html: () =>
    reading(
      'book',
      tx(LIBRARIES.title),
      `${paragraph(esc(LICENCE_LINE))}<button type="button" id="bt-licences" class="btn ghost">${tx(LIBRARIES.show)}</button>`,
    ),
  bind(root) {
    const button = root.querySelector<HTMLElement>('#bt-licences')!
    button.onclick = () => {
      sfx('click')
      // The button is the last thing in its section, so a following element can only be the
      // licence text from an earlier click. A second click therefore adds nothing.
      if (button.nextElementSibling) return
      const text = h('pre', { cls: 'licence', tabindex: 0 })
      // Set as text and not as HTML, so that characters such as < and & in a licence appear as
      // they are.
      text.textContent = PetOnlineLicenses
      button.after(text)
    }
  },
}

const AI_HELPED: Pair = {
  de: 'Bei der Entwicklung wurden KI-Werkzeuge unterstützend eingesetzt.',
  en: 'AI tools were used to support development.',
}

function about(element: HTMLElement): void {
  // The markup has to be in the element before the two bind calls, because the handlers are
  // attached to nodes looked up by id.
  element.innerHTML = heading('paw', t('about_title')) + cards.html()
  bindBack(element)
  cards.bind(element)
}

export function install(): void {
  addAboutCard('game', { html: gameCard })
  addAboutCard('privacy', {
    html: () =>
      reading('shield', t('about_privacy_t'), ABOUT_PRIVACY.map(part => paragraph(tx(part))).join(' ')),
  })
  addAboutCard('permissions', {
    html: () => reading('lock', t('about_perm_t'), paragraph(tx(ABOUT_PERMISSIONS))),
  })
  addAboutCard('pictures', {
    html: () => reading('fxsparkle', t('about_ai_t'), paragraph(t('about_ai_d')) + toCredits()),
    bind(root) {
      // The button comes from toCredits() in the html above. Without it the lookup gives null and
      // binding the page throws.
      root.querySelector<HTMLElement>('#bt-credits')!.onclick = () => {
        sfx('click')
        creditsDialog()
      }
    },
  })
  addAboutCard('contact', { html: () => reading('mailcode', t('about_contact_t'), contact()) })
  addAboutCard('imprint', {
    // privacyInformation() delivers a node, which can't go into a string of HTML. This empty div
    // holds the place until bind swaps it for the node.
    html: () => '<div id="about-imprint"></div>',
    bind: root => root.querySelector('#about-imprint')!.replaceWith(privacyInformation()),
  })
  addAboutCard('licences', librariesCard)
  addAboutCard('tools', { html: () => `<p data-ai-development-note>${tx(AI_HELPED)}</p>` })
  addPage('about', about)
}
