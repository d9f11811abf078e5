/*
 * Builds the foldable card with imprint and privacy text in the language that holds at the call; a
 * card already built doesn't change. Names, addresses, section titles and paragraphs are escaped
 * before they enter the markup. The contact button goes through the slot `openContact`, so nothing
 * of the form has to be imported here.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { esc, h } from '../core/dom'
import { ZIBBO_PROVIDER } from '../core/publisher'
import { slot } from '../core/seams'
import { LANG, type Pair, tx } from '../core/texts'
import { PRIVACY_DATE, ZIBBO_PRIVACY_BLOCKS } from './privacy-text'
import './legal.css'

/** Stands wherever one can begin to play with others. */
export const ZIBBO_MINOR_NOTICE: Pair = {
  de: 'Wenn du minderjährig bist, besprich die Online-Nutzung vor dem Spielen oder Registrieren mit deinen Eltern oder Sorgeberechtigten und hole eine erforderliche Zustimmung ein.',
  en: 'If you are a minor, discuss online use with your parents or legal guardians before playing or registering and obtain any required approval.',
}

/**
 * `satisfies` checks that each text has both languages and still lets the compiler know the exact
 * keys.
 */
const TEXTS = {
  summary: {
    de: 'Impressum und Datenschutz – vollständig lesen',
    en: 'Imprint and privacy – read full information',
  },
  imprint: {
    de: 'Impressum: Anbieter und Verantwortlicher',
    en: 'Imprint: provider and data controller',
  },
  date: { de: 'Stand: ', en: 'Updated: ' },
  contact: { de: 'Kontaktformular', en: 'Contact form' },
} satisfies Record<string, Pair>

/** A sign for each section of the privacy text, in their order. */
const SIGNS =
  'home lock cloud twopeople social-friends backpack book download mailcode globe fxhourglass shield handshake'.split(
    ' ',
  )

/** The form itself shows the card below, without its button. */
export const openContact = slot(() => {})

/** The card with imprint and privacy, in the language of the moment. */
export function privacyInformation(withContact = true): HTMLElement {
  const { brand, name, careOf, street, postalCode, city, country, contactEmail, reportEmail } = ZIBBO_PROVIDER
  const address = [brand, name, careOf, street, `${postalCode} ${city}`, country]
  // Each block holds German title, English title, German text and English text. English takes the
  // second and fourth, any other language the first and third.
  const sections = ZIBBO_PRIVACY_BLOCKS.map(([titleDe, titleEn, de, en]) =>
    LANG === 'en' ? [titleEn, en] : [titleDe, de],
  )
  // The address lines are escaped one by one before joining, as the line breaks must remain
  // markup. Section and sign meet by position alone: a section added in the middle needs its sign
  // at the same place in `SIGNS`, or the later ones shift.
  const card = h(
    'details',
    { cls: 'card legal', 'data-pet-online-privacy': 'true' },
    `<summary>${tx(TEXTS.summary)}</summary>
    <h3>${tx(TEXTS.imprint)}</h3><address data-pet-provider>${address.map(esc).join('<br>')}</address>
    <p>E-Mail: ${esc(contactEmail)} · Support: ${esc(reportEmail)}</p><p>${tx(TEXTS.date)}${tx(PRIVACY_DATE)}</p>
    ${withContact ? `<button type="button" class="btn ghost" data-pet-contact>${tx(TEXTS.contact)}</button>` : ''}
    <p>${tx(ZIBBO_MINOR_NOTICE)}</p>
    ${sections.map(([title, text], i) => `<h4>${ic(SIGNS[i])}${esc(title)}</h4><p>${esc(text)}</p>`).join('')}`,
  )
  // The contact button is the card's only button; without it the query gives null and nothing is
  // bound.
  card.querySelector('button')?.addEventListener('click', () => {
    sfx('click')
    openContact()
  })
  return card
}

export const published = { PetOnlineUI: { privacyInformation } }
