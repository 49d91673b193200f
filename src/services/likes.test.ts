/*
 * Checks that what a like shows and what the server holds agree again after refusals, lost answers
 * and late records. Most tests keep the server's side in a variable that the mocked post turns
 * round, as the real toggle only knows "the other way". A failing post may or may not have changed
 * it first, and the mocked get tells the code which.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { $http } from '@/common/api/api'
import { dated } from '@/common/asOf'
import { useThingsStore } from '@/store/modules/things'
import { toggleLike, toggleReview, toggleThumb, toggleWork } from './likes'

vi.mock('./signedIn', () => ({ signedIn: () => true }))

// The store is new for each test, but the sets and maps inside the likes module live on. Earlier
// calls are forgotten because one test counts its posts.
beforeEach(() => {
  setActivePinia(createPinia())
  vi.clearAllMocks()
})

it.each([
  ['refused', { code: 2001, msg: '', data: '' }],
  ['lost on its way', { errMsg: 'request:fail' }],
])('never leaves the server with the opposite of what shows after a like that was %s', async (_, reason) => {
  vi.spyOn($http, 'get').mockImplementation((async () => ({ data: { list: [] } })) as never)
  // A text in place of the number has to count as zero, for the first like to make it 1.
  const video = useThingsStore().content({ id: '1', label_id: '12', is_like: '0', like_num: '喜欢' })
  let likedOnServer = false
  const post = vi.spyOn($http, 'post').mockRejectedValueOnce(reason)
  post.mockImplementation((async () => void (likedOnServer = !likedOnServer)) as never)

  await toggleLike(video, { stays: true })
  expect(video).toMatchObject({ is_like: '1', like_num: 1 })
  // This tap must send nothing: the failed like left "not liked" as the server's known state, and
  // that is what shows again. A post here would switch the like on.
  await toggleLike(video, { stays: true })
  expect([video.is_like, likedOnServer]).toEqual(['0', false])
  await toggleLike(video, { stays: true })
  expect([video.is_like, likedOnServer]).toEqual(['1', true])
})

it('holds a like against answers that were asked for before the server knew of it', async () => {
  const things = useThingsStore()
  const record = (is_like: string) => ({ id: '7', label_id: '6', is_like, like_num: 4 })
  const shown = () => things.content({ id: '7', label_id: '6' }).is_like
  const answer = { agree: () => {}, drop: () => {} }
  // The request stays open until the test calls agree or drop, so records can come in while the
  // like is under way.
  const post = vi.spyOn($http, 'post').mockImplementation(() => new Promise((agree, drop) => Object.assign(answer, { agree, drop })) as never)

  const card = things.content(dated(record('0'), 0))
  const beforeTap = performance.now()
  const liking = toggleLike(card)
  const beforeAnswer = performance.now()
  things.content(dated(record('0'), beforeAnswer))
  expect(shown()).toBe('1')
  answer.agree()
  await liking
  // Both records were asked for before the server agreed, so they may not undo the like although
  // they come in after it.
  things.content(dated(record('0'), beforeTap))
  things.content(dated(record('0'), beforeAnswer))
  expect([shown(), post.mock.calls.length]).toEqual(['1', 1])

  // Taken back elsewhere since.
  things.content(dated(record('0'), performance.now()))
  expect([shown(), card.like_num]).toEqual(['0', 4])

  // Nobody knows whether this one has arrived, until the next record says so.
  const lost = toggleLike(card)
  // The toggle posts before it first waits, so drop already belongs to this second request.
  answer.drop()
  await lost
  expect(shown()).toBe('0')
  things.content(dated(record('1'), performance.now()))
  expect(shown()).toBe('1')
})

it.each([[toggleLike, 'is_like'], [toggleThumb, 'thumbs_up_me'], [toggleReview, 'is_like'], [(work: never) => toggleWork(work, '1'), 'is_like']] as const)('keeps a like whose answer was lost, and takes it back with the next tap (%o)', async (toggle, field) => {
  let likedOnServer = false
  // One answer serves all the lookups: the field itself for a post or a review, list for a
  // circle's content, works_list for a contest's work.
  vi.spyOn($http, 'get').mockImplementation((async () => ({ data: { [field]: likedOnServer ? '1' : '0', list: likedOnServer ? [{ id: '3' }] : [], works_list: [{ id: '3', is_like: likedOnServer ? '1' : '0' }] } })) as never)
  vi.spyOn($http, 'post').mockImplementation((async () => void (likedOnServer = !likedOnServer)) as never).mockImplementationOnce((async () => {
    // The change is made before the answer gets lost, so the lookup finds the wanted state and the
    // like is kept.
    likedOnServer = true
    throw new TypeError('no answer')
  }) as never)

  const thing = { id: '3', give: 0, like: 0, [field]: '0' } as never
  await toggle(thing)
  expect([thing[field], likedOnServer]).toEqual(['1', true])
  await toggle(thing)
  expect([thing[field], likedOnServer]).toEqual(['0', false])
})

it.each<[string, (thing: never) => Promise<unknown>, string, boolean, [string, boolean]]>([
  ['arrived, and does not show', toggleThumb, 'thumbs_up_me', true, ['1', true]],
  ['did not arrive, and shows', work => toggleWork(work, '1'), 'is_like', false, ['0', false]],
])('looks first how the server has a like of which nobody has heard: it %s', async (_, toggle, field, arrives, outcome) => {
  const lost = { errMsg: 'request:fail' }
  let likedOnServer = false
  // The first lookup fails as well, which leaves the thing doubtful until the next tap.
  vi.spyOn($http, 'get').mockImplementation((async () => {
    const is = likedOnServer ? '1' : '0'
    return { data: { [field]: is, works_list: [{ id: '3', is_like: is }] } }
  }) as never).mockRejectedValueOnce(lost)
  vi.spyOn($http, 'post').mockImplementation((async () => void (likedOnServer = !likedOnServer)) as never).mockImplementationOnce((async () => {
    likedOnServer = arrives
    throw lost
  }) as never)

  const thing = { id: '3', give: 0, [field]: '0' } as never
  await toggle(thing)
  // The second tap looks first and then has nothing to post. The thumb had gone back to 0, turns
  // to 1 and meets a 1 on the server; the work still showed 1, turns to 0 and meets a 0.
  await toggle(thing)
  expect([thing[field], likedOnServer]).toEqual(outcome)
})
