import { vi } from 'vitest'

/** A device for tests: storage that can be full or unreadable, and a page that notes when it is loaded anew. */
export function testDevice() {
  const cells = new Map<string, string>()
  const device = {
    cells,
    full: false,
    unreadable: false,
  }
  const storage = {
    getItem: (key: string) => {
      if (device.unreadable) throw new Error('unreadable')
      return cells.get(key) ?? null
    },
    setItem: (key: string, value: string) => {
      if (device.full) throw new Error('QuotaExceededError')
      cells.set(key, value)
    },
    removeItem: (key: string) => void cells.delete(key),
  }
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('sessionStorage', { ...storage })
  vi.stubGlobal('window', { name: '' })
  return device
}
