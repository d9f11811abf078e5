/** The packages whose licences the game shows (`src/info/licences.ts`). */
const CREDITED = ['@fontsource/comfortaa']

/** Nothing of others ships without its licence. */
export const shippedPackages = () => ({
  name: 'shipped-packages',
  generateBundle() {
    const shipped = [...this.getModuleIds()].flatMap(
      id => id.match(/.*\/node_modules\/((?:@[^/]+\/)?[^/]+)/)?.[1] ?? [],
    )
    const unknown = shipped.filter(name => !CREDITED.includes(name))
    if (unknown.length) this.error(`No licence is shown for ${[...new Set(unknown)].join(', ')}`)
  },
})
