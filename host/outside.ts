/** Three screens of one phone beside each other: what is done on one shows on the others. */

const query = location.search

const PAGES = { game: 'phone.html', lock: 'phone-lock.html', app: 'phone-overlay.html' }

function show(screen: keyof typeof PAGES): void {
  const frame = document.createElement('iframe')
  frame.src = PAGES[screen] + query
  frame.allow = 'autoplay; vibrate'
  document.getElementById(screen)!.replaceChildren(frame)
}

for (const screen of Object.keys(PAGES)) show(screen as keyof typeof PAGES)

/** Opening the app leads to the game; a lock screen that was closed comes back with a tap on the dark screen. */
addEventListener('message', ({ data, source, origin }) => {
  if (origin !== location.origin) return
  if (data?.phone === 'open') {
    const game = document.getElementById('game')!
    game.scrollIntoView({ behavior: 'smooth', inline: 'center' })
    game.animate([{ outlineColor: '#ffd27a' }, { outlineColor: '#2b2a5c' }], 1200)
  }
  const lock = document.getElementById('lock')!
  const isLock = source === lock.querySelector('iframe')?.contentWindow
  if (data?.phone === 'close' && isLock) lock.replaceChildren()
})

document.getElementById('lock')!.onclick = ({ currentTarget }) => {
  if (!(currentTarget as HTMLElement).firstChild) show('lock')
}
