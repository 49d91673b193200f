export interface Rect { left: number, top: number, width: number, height: number }

export interface Placing {
  /** The point of the anchor, as a share of its width, on which the popover is centred. */
  leftScale?: number
  priorityPosition?: string
  windowLeft?: number
  windowRight?: number
  windowTop?: number
  windowBottom?: number
}

/** Lengths as styles. */
export interface Place { top: string, left: string, side?: 'above' | 'below', hornLeft: string }

/**
 * Places a popover above or below its anchor, or in the middle of the box when a tall anchor leaves room for neither.
 * All rectangles are relative to the window.
 */
export function placePopover(box: Rect, anchor: Rect, popover: Rect, options: Placing = {}): Place {
  const { leftScale = 0.5, priorityPosition = 'top', windowLeft = 10, windowRight = 10, windowTop = 0, windowBottom = 0 } = options

  const bottom = anchor.top + anchor.height
  const fits = {
    above: anchor.top - popover.height > box.top,
    below: box.top + box.height - bottom + windowBottom >= popover.height,
  }
  const order = priorityPosition === 'top' ? ['above', 'below'] as const : ['below', 'above'] as const
  const side = order.find(side => fits[side])
  const tops = { above: anchor.top - popover.height + windowTop, below: bottom + windowTop, middle: box.top + (box.height - popover.height) / 2 }
  const top = `${Math.max(tops[side ?? 'middle'], box.top)}px`

  const x = Math.floor(anchor.left + anchor.width * leftScale) - popover.width / 2
  if (x <= box.left)
    return { top, side, left: `${box.left}px`, hornLeft: 'calc(30 * var(--rpx))' }
  const right = box.left + box.width
  const left = x + popover.width > right ? Math.max(right - windowRight - popover.width, box.left) : Math.max(x, windowLeft)
  return { top, side, left: `${left}px`, hornLeft: `${100 - 100 * leftScale}%` }
}
