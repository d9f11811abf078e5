import licence from '@fontsource/comfortaa/LICENSE?raw'
import { APP_LIBRARIES, isMissing } from '../core/publisher'

/** The font asks that its notice and licence travel with every copy. */
export const OFL11 = licence.trim()

const MIT = `Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.`

/** Only what the publisher has named: nothing is claimed of an app that nobody has described. */
const libraries = APP_LIBRARIES.filter(library => !Object.values(library).some(isMissing))

/** What the game is made with, in one line. */
export const LICENCE_LINE = [
  ...libraries.map(({ name, version }) => `${name} ${version}`),
  ...(libraries.length ? ['MIT'] : []),
  'Comfortaa',
  'SIL OFL 1.1',
].join(' · ')

/** The full texts. The build fails when a package ships that has none here. */
export const PetOnlineLicenses = [
  ...libraries.map(
    ({ name, version, source, copyright }) =>
      `${name} ${version}\n${source}\n${copyright}\n\nMIT License\n\n${MIT}`,
  ),
  `Comfortaa, WOFF2 font files\nhttps://github.com/alexeiva/comfortaa\n${OFL11}`,
].join('\n\n\n')

export const published = { PetOnlineLicenses }
