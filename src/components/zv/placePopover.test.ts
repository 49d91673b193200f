/*
 * Places one popover around anchors at different spots of a box and compares the styles that each
 * case names.
 */
import type { Placing } from './placePopover'
import { expect, it } from 'vitest'
import { placePopover } from './placePopover'

/**
 * The box reaches from 90 to 690. The popover is 120 high and 100 wide, every anchor 60 wide.
 */
const box = { left: 0, top: 90, width: 390, height: 600 }
const popover = { left: 0, top: 0, width: 100, height: 120 }
const anchor = (left: number, top: number, height = 40) => ({ left, top, width: 60, height })

// From an anchor at 300 the popover starts at 300 - 120 = 180, below the box's top, so it fits
// above; from 200 it would start at 80 and goes below. An anchor ending at 600 leaves 90, too
// little until the caller allows 30 more, which makes exactly 120. At the right, 350 - 50 = 300
// would end at 400, so it moves to 390 - 10 - 100 = 280. With a share of 0.25 the centre is 165,
// the left 115 and the horn at 75%.
it.each<[string, ReturnType<typeof anchor>, Placing, object]>([
  ['above and centred', anchor(150, 300), {}, { side: 'above', top: '180px', left: '130px', hornLeft: '50%' }],
  ['below an anchor that has just its height above it', anchor(150, 120), {}, { side: 'below', top: '160px' }],
  ['below where it would reach over the top of the box', anchor(150, 200), {}, { side: 'below', top: '240px' }],
  ['below when that comes first', anchor(150, 300), { priorityPosition: 'bottom', windowTop: 5 }, { side: 'below', top: '345px' }],
  ['above when there is no room below', anchor(150, 560), { priorityPosition: 'bottom' }, { side: 'above' }],
  ['below with the room that the caller allows', anchor(150, 560), { priorityPosition: 'bottom', windowBottom: 30 }, { side: 'below' }],
  ['in the middle over an anchor as tall as the box', anchor(150, 90, 600), {}, { side: undefined, top: '330px' }],
  ['at the left edge', anchor(0, 300), {}, { left: '0px', hornLeft: 'calc(30 * var(--rpx))' }],
  ['a little off the left edge', anchor(25, 300), {}, { left: '10px' }],
  ['at the right edge', anchor(320, 300), {}, { left: '280px' }],
  ['over another point of the anchor', anchor(150, 300), { leftScale: 0.25 }, { left: '115px', hornLeft: '75%' }],
])('places a popover %s', (_, at, options, place) => {
  expect(placePopover(box, at, popover, options)).toMatchObject(place)
})
