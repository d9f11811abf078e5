const failure = (name: string) => new DOMException('', name)

/**
 * Waits for a camera or a picture, which may never come: no longer than `limit` milliseconds, and not beyond the end
 * of the scan. What comes too late is given back.
 */
export function within<T>(
  signal: AbortSignal,
  work: Promise<T>,
  limit: number,
  giveBack: (late: T) => void = () => {},
): Promise<T> {
  return new Promise((resolve, reject) => {
    let isOver = false
    const end = (finish: () => void) => {
      if (isOver) return
      isOver = true
      clearTimeout(timer)
      signal.removeEventListener('abort', stop)
      finish()
    }
    const stop = () => end(() => reject(failure('AbortError')))
    const timer = setTimeout(() => end(() => reject(failure('TimeoutError'))), limit)
    signal.addEventListener('abort', stop)
    if (signal.aborted) stop()
    work.then(
      result => (isOver ? giveBack(result) : end(() => resolve(result))),
      error => end(() => reject(error)),
    )
  })
}
