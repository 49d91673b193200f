/*
 * Checks what an activity offers to different viewers, how its fee reads and what sharing it
 * sends. The sharing tests replace the chooser by one that writes `chosen` into the choice it is
 * handed, then read what reached the test server. That choice lives in the share module, so it
 * outlasts a single call and carries over between activities of the same id.
 */
import type { ActivityDetails } from '@contract'
import type { ShareChoice } from '@/components/share/share'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { useThingsStore } from '@/store/modules/things'
import { offersOf, priceOf } from './offers'
import { framed } from './record'
import { shareActivity } from './share'

/** What people choose, and how many were ticked before they did. */
const { chosen, ticked } = vi.hoisted(() => ({ chosen: {} as Partial<ShareChoice>, ticked: [] as number[] }))
vi.mock('@/common/api/api', () => import('@/common/api/testing'))
// The dialog answers no, so sharing ends at its closing question and switches to no other tab.
vi.mock('@/phone/ui', async original => ({ ...await original<object>(), dialog: vi.fn(async () => false), toast: vi.fn() }))
// The count is taken before `chosen` overwrites the targets. `push` returns the new length, which
// is at least 1, so the answer is true, as if the person had confirmed.
vi.mock('@/components/share/share', async original => ({ ...await original<object>(), chooseShare: async (choice: ShareChoice) => !!ticked.push(choice.targets.length) && !!Object.assign(choice, chosen) }))

const activity = {
  details: { id: '9', label_id: '1', title: '夜骑', cover: ['a.mp4', 'b.png'], money: '25', channel: '2', address: '断桥', time: '周日 7:00' },
  user_info: { user_id: '7', name: '阿杰', picture: '', collect: '0' },
  label_id: '1',
  registration_status: '0',
  group_id: '0',
} as unknown as ActivityDetails

beforeEach(() => {
  setActivePinia(createPinia())
  server.reset()
})

// The order of the offers counts, since the first is the main one. `more` replaces whole top-level
// fields, which is why the contest and lesson rows spread `details` again.
it.each<[string, Partial<ActivityDetails>, boolean, string]>([
  ['its organiser', {}, true, ''],
  ['a stranger', {}, false, 'signUp'],
  ['who was refused', { registration_status: '3' }, false, 'signUp'],
  ['who has applied', { registration_status: '1' }, false, 'signedUp'],
  ['who waits while others talk', { registration_status: '1', group_id: '8' }, false, 'signedUp group'],
  ['who was selected', { registration_status: '2', group_id: '8' }, false, 'group signedUp'],
  ['the organiser of a contest', { details: { ...activity.details, channel: '1' } }, true, 'upload'],
  ['whoever sees an online lesson', { details: { ...activity.details, label_id: '3', channel: '1' } }, false, 'signUp'],
])('offers %s what they can do', (_, more, own, offers) => expect(offersOf({ ...activity, ...more }, own).join(' ')).toBe(offers))

// An empty fee is free because `Number('')` is 0.
it.each([['25', '￥25元/报名'], ['0', '免费报名'], ['', '免费报名']])('a fee of "%s" reads %s', (money, text) =>
  expect(priceOf({ ...activity, details: { ...activity.details, money } })).toBe(text))

it('films and pictures are its cover; where a picture is needed, a film gives its still', async () => {
  const shown = useThingsStore().content(framed(activity))
  expect(shown.file_arr.map(({ code }) => code)).toEqual(['2', '1'])
  const still = expect.stringContaining('a.mp4?x-oss-process=video/snapshot')

  // Two targets of different types must give one request each, to the address that belongs to
  // their type.
  Object.assign(chosen, { way: '2', targets: [{ id: 'A', type: 'friend' }, { id: 'g', type: 'group' }] })
  await shareActivity(shown, '团购')
  const [invitation] = server.sentTo('/live-chat/casual-chat') as { message: string, status: string, bz: string, SignUrl: string }[]
  expect(invitation).toMatchObject({ receiver_id: 'A', message: '分享团购', status: '7', SignUrl: expect.stringMatching(/^content=分享团购&.*&ChatId=A&ChatCode=friend$/) })
  expect(JSON.parse(invitation!.bz)).toEqual({ id: '9', title: '夜骑', cover: still, address: '断桥', time: '周日 7:00' })
  expect(server.sentTo('/live-chat/group-chat')).toHaveLength(1)

  Object.assign(chosen, { way: '4' })
  // In the feed every film becomes a still, while a picture keeps its path.
  await shareActivity(shown, '活动')
  expect(server.sentTo('/dynamic/release-dynamic')).toEqual([{ source: '1', source_id: '9', jurisdiction: '0', img: [still, 'b.png'], content: '夜骑', code: '1' }])
  expect(server.sentTo('/circle/content-sharing')).toEqual([])
})

it('whoever was chosen for one activity is not chosen for the next', async () => {
  const [one, other] = ['9', '10'].map(id => useThingsStore().content(framed({ ...activity, details: { ...activity.details, id } })))
  Object.assign(chosen, { way: '2', targets: [{ id: 'A', type: 'friend' }] })
  // The second round finds the one person ticked in the first; the third has another id and begins
  // with nobody. Earlier calls left counts in `ticked` too, so only the last two are compared.
  for (const shown of [one!, one!, other!])
    await shareActivity(shown, '活动')
  expect(ticked.slice(-2)).toEqual([1, 0])
})
