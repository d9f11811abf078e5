const NEWER = { availableVersionName: '0.7.0', availableVersionCode: 700 }
const SIZE = 48_000_000
const NOTES = {
  releaseNotesDe: '[de] Neu im Garten\n[de] • Bienen besuchen deine Blumen.',
  releaseNotesEn: '[en] New in the garden\n[en] • Bees visit your flowers.',
}

/** What ends a download halfway: no room on the phone, or a line that breaks. */
const BREAKS: Readonly<Record<string, string>> = { full: 'download_storage', cut: 'download_failed' }

/**
 * The edition of the app that updates itself. Its server has a newer version when `phone.html?edition=velmo&update=yes`
 * asks for one; with `update=full` or `cut` it can't be loaded, and `update=error` is a server that can't be reached.
 */
export function updater(answer: string) {
  const own = { schema: 1, enabled: true, currentVersionName: '0.6.3', currentVersionCode: 630 }
  let state: Record<string, unknown> = { state: 'idle' }
  let timer: ReturnType<typeof setInterval> | undefined

  const go = (next: Record<string, unknown>) => {
    clearInterval(timer)
    state = next
  }
  const found = () => {
    const lastSuccessfulCheckAt = Date.now()
    if (answer === 'error') return { state: 'error', errorCode: 'network_unreachable' }
    if (answer !== 'yes' && !BREAKS[answer]) return { state: 'current', lastSuccessfulCheckAt }
    return { state: 'available', lastSuccessfulCheckAt, totalBytes: SIZE, ...NEWER, ...NOTES }
  }
  const check = () => {
    go({ ...state, state: 'checking' })
    timer = setTimeout(() => go(found()), 600)
    return true
  }
  return {
    getVelmoUpdateStateV1: () => JSON.stringify({ ...own, ...state }),
    requestVelmoUpdateCheckV1: (_byHand: boolean) => check(),
    requestVelmoStartupUpdateCheckV1: check,
    startVelmoUpdateDownloadV1() {
      let progress = 0
      const next = { ...NEWER, ...NOTES, totalBytes: SIZE }
      go({ ...next, state: 'downloading', progress })
      timer = setInterval(() => {
        progress += 10
        if (progress === 50 && BREAKS[answer]) go({ ...next, state: 'error', errorCode: BREAKS[answer] })
        else if (progress < 100)
          state = { ...next, state: 'downloading', progress, downloadedBytes: (SIZE * progress) / 100 }
        else go({ ...next, state: 'ready' })
      }, 300)
      return true
    },
    cancelVelmoUpdateDownloadV1() {
      go(found())
      return true
    },
    requestVelmoUpdateInstallV1() {
      go({ ...NEWER, ...NOTES, state: 'installing' })
      return true
    },
  }
}

/** What the phone says of the installed app. */
export const releaseOf = (edition: string) => ({
  getReleaseIdentityV1: () =>
    JSON.stringify({
      schema: 1,
      ok: true,
      versionName: '0.6.3',
      versionCode: 630,
      ...(edition === 'velmo'
        ? { packageName: 'studio.vortel.zibbo.velmo', applicationLabel: 'Zibbo Velmo' }
        : { packageName: 'studio.vortel.zibbo', applicationLabel: 'Zibbo' }),
    }),
})
