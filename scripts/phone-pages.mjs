/** What the phone shows: the pages that ship, each with its stand-in for the app (`host/`). */
export const phonePages = [
  { name: 'phone.html', ships: 'index.html', app: 'phone' },
  { name: 'phone-lock.html', ships: 'lock.html', app: 'companion' },
  { name: 'phone-overlay.html', ships: 'overlay.html', app: 'companion' },
]

/** The app puts its own objects there before anything of the game runs. */
export const withApp = (page, app) =>
  page.replace('<script', `<script type="module" src="${app}"></script>\n    $&`)

const find = url => phonePages.find(({ name }) => url.split('?')[0] === `/${name}`)

/** Serves them from the sources. */
export const servePhone = () => ({
  name: 'serve-phone',
  apply: 'serve',
  configureServer(server) {
    server.middlewares.use((request, _response, next) => {
      const page = find(request.url)
      if (page) request.url = request.url.replace(page.name, page.ships)
      next()
    })
  },
  transformIndexHtml(html, { originalUrl }) {
    const page = find(originalUrl)
    return page && withApp(html, `/host/${page.app}.ts`)
  },
})
