/*
 * Mounts the mosaic with different covers and props, taps a tile, and reads from the mocks which
 * way the tap went: picture preview, video player, a page, or the event for the card around it.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { pages } from '@/phone/pages'
import { mixinPreviewImage, playVideo } from '@/services/media'
import { $config } from '@/settings'
import CoverMosaic from './CoverMosaic.vue'

vi.mock('@/services/media', () => ({ mixinPreviewImage: vi.fn(), playVideo: vi.fn() }))
const open = vi.spyOn(pages, 'open').mockResolvedValue(true)
const bubble = vi.fn()

beforeEach(() => {
  setActivePinia(createPinia())
  // `tap` reads the first call of each mock, so calls left from an earlier case would be taken for
  // its own.
  vi.clearAllMocks()
})

const cover = [{ code: '1', url: 'a.png' }, { code: '2', url: 'b.mp4' }, { code: '1', url: 'c.png' }]
const knowledge = { id: '7', label_id: 4, money: '9.9' }

function tiles(props: object) {
  const place = document.createElement('div')
  createApp(CoverMosaic, { cover, onBubbleEvent: bubble, ...props }).mount(place)
  return [...place.querySelectorAll('button')]
}

/** What a tap on a tile leads to. */
function tap(index: number, props: object = {}) {
  tiles(props)[index]!.click()
  return { preview: vi.mocked(mixinPreviewImage).mock.calls[0], video: vi.mocked(playVideo).mock.calls[0], page: open.mock.calls[0]?.[0], card: bubble.mock.calls.length }
}

// Positions count within one kind: the third tile is the second picture, so the preview starts at
// 1 and leaves the video out. An `undefined` outcome demands that this way was not taken.
it.each<[string, number, object, object]>([
  ['a picture among the pictures', 2, {}, { preview: [1, [`${$config.mediaHeader}/a.png`, `${$config.mediaHeader}/c.png`]] }],
  ['a video among the videos', 1, {}, { video: ['b.mp4', ['b.mp4']] }],
  ['knowledge to be paid for', 1, { data: { bz: knowledge } }, { page: '/pages/subPack/chat/room/activity?id=7', video: undefined }],
  ['knowledge that was bought', 1, { data: { bz: { ...knowledge, bz: { buy_static: '1' } } } }, { page: undefined, video: ['b.mp4', ['b.mp4']] }],
  ['the card, for a visitor', 0, { isMember: 'no', touristsVisible: '1' }, { card: 1, preview: undefined }],
  ['a picture, for visitors of other circles', 0, { isMember: 'no', touristsVisible: '2' }, { card: 0, preview: [0, expect.any(Array)] }],
])('opens %s', (_, index, props, outcome) => {
  expect(tap(index, props)).toMatchObject(outcome)
})

it('has a place for each of nine, and none for more', () => {
  const count = (length: number) => tiles({ cover: Array.from({ length }).fill(cover[0]) }).length
  // Lengths run from 0 to 10; the last shows no tiles at all instead of the first nine.
  expect(Array.from({ length: 11 }, (_, length) => count(length))).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0])
  // A cover may also be text with commas; the empty piece in the middle gets no tile.
  expect(tiles({ cover: 'a.png,,b.png' })).toHaveLength(2)
})
