let reduced = false

const isDrawing = (node: Node): node is SVGSVGElement => node instanceof SVGSVGElement

function hold(drawing: SVGSVGElement): void {
  try {
    if (!reduced && drawing.dataset.buddyMotionPaused) {
      drawing.unpauseAnimations()
      delete drawing.dataset.buddyMotionPaused
    } else if (reduced && !drawing.animationsPaused()) {
      drawing.setCurrentTime(0)
      drawing.pauseAnimations()
      drawing.dataset.buddyMotionPaused = 'true'
    }
  } catch {
    // One drawing that can't be held stops no other
  }
}

/** Holds the drawings in an element still while the player wants less motion, and lets go again of what it held. */
function sync(root: Element | Document = document): void {
  if (isDrawing(root)) hold(root)
  for (const drawing of root.querySelectorAll('svg')) hold(drawing)
}

/** What moves by itself in drawings rests while the player has asked the phone for less motion. */
export const BUDDY_MOTION = {
  isReduced: () => reduced,
  sync,
  install(): void {
    const wish = typeof matchMedia === 'function' ? matchMedia('(prefers-reduced-motion: reduce)') : null
    const apply = () => {
      reduced = Boolean(wish?.matches)
      document.documentElement.dataset.buddyMotion = reduced ? 'reduce' : 'normal'
      sync()
    }
    wish?.addEventListener('change', apply)
    new MutationObserver(changes => {
      if (!reduced) return
      for (const { addedNodes } of changes)
        for (const node of addedNodes) if (node instanceof Element) sync(node)
    }).observe(document, { childList: true, subtree: true })
    apply()
  },
}
