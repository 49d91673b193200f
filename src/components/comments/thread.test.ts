/*
 * Runs `useThread` against a made-up server and checks what a reader would see: the rows, the
 * replies that show, the button's words, the placeholder, and how often the server was asked.
 * `open` builds a source that works, swaps in whatever a test wants to behave differently, and
 * waits for the first page. The tests then aim with `answer`, speak with `send`, and look again
 * through `row` and `under`. Several keep their own record of what the server holds, so that it
 * can differ from the list when others write or an answer gets lost.
 */
import type { CommentRecord, ReplyRecord } from '@contract'
import type { CommentSource } from './thread'
import { expect, it, vi } from 'vitest'
import { ui } from '@/phone/ui'
import { useThread } from './thread'

vi.mock('@/services/signedIn', () => ({ signedIn: () => true }))
// Person 1 is the reader. Lost words are looked for among one's own only, so what `reply` makes
// for person 2 is not taken for them, while what `comment` and `thanks` make can be.
vi.mock('@/services/people', () => ({ isOwn: ({ user_id }: { user_id: string }) => user_id === '1' }))

const said = (id: string, user_id = '1') => ({ id, user_id, name: `人${user_id}`, picture: '', review: id, creation_time: '' })
const reply = (id: string): ReplyRecord => ({ ...said(id, '2'), name_: '人1' })
/**
 * Only the first reply comes along, and the count is text: `comment('a', 12)` holds 'a.0' and
 * '12'. The thread must make a number of it before adding one.
 */
const comment = (id: string, replies = 0): CommentRecord => ({ ...said(id), reply: replies ? [reply(`${id}.0`)] : [], reply_total_count: String(replies) })
const repliesTo = (id: string, count: number) => Array.from({ length: count }, (_, index) => reply(`${id}.${index}`))

async function open(changes: Partial<CommentSource> = {}) {
  const source: CommentSource = {
    comments: () => ({ list: [comment('a', 12), comment('b', 3), comment('c')], more: false }),
    replies: async ({ id }, num) => repliesTo(id, num),
    write: async content => [comment(content)],
    answer: async (_, to, content) => [reply(content)],
    latest: async () => [],
    remove: async () => {},
    repliesBelongTo: 'comment',
    step: 10,
    texts: { placeholder: '说点什么', answering: '回复：', to: '回复', remove: '是否删除数据？', replies: count => `展开${count}条评论` },
    ...changes,
  }
  const thread = useThread(source)
  // Whoever replaces `comments` has to give three rows on the first page, or this wait fails.
  await vi.waitFor(() => expect(thread.list.rows).toHaveLength(3))
  // Looks the row up anew at each call, because the thread may have replaced its rows since.
  const row = (id: string) => thread.list.rows.find(row => row.id === id)!
  return { thread, row, under: (id: string) => thread.repliesOf(row(id)).map(({ id }) => id) }
}

it('opens replies page by page and keeps one\'s own in sight', async () => {
  const { thread, row, under } = await open()
  expect([thread.moreOf(row('a')), thread.moreOf(row('c'))]).toEqual(['展开12条评论', ''])
  await thread.openReplies(row('a'))
  expect(under('a')).toHaveLength(10)
  thread.answer(row('a'), reply('a.3'))
  expect(thread.placeholder).toBe('回复：人2')
  thread.cancel!()
  expect([thread.placeholder, thread.cancel]).toEqual(['说点什么', undefined])
  thread.answer(row('a'), reply('a.3'))
  await thread.send('mine')
  // The new reply goes on top and `open` grows with it, from 10 to 11, so that none of the ten
  // that were showing drops out.
  expect([under('a')[0], under('a').length, thread.placeholder]).toEqual(['mine', 11, '说点什么'])
  await thread.openReplies(row('a'))
  expect([under('a').length, thread.moreOf(row('a'))]).toEqual([13, ''])

  thread.answer(row('b'))
  await thread.send('also mine')
  // Nobody has opened the replies of b, so one's own takes the single visible place of 'b.0', and
  // the count goes from 3 to 4.
  expect([under('b'), thread.moreOf(row('b'))]).toEqual([['also mine'], '展开4条评论'])
})

it('finds what it waited for by its id, and forgets the target only when it was answered', async () => {
  let finish = (_: ReplyRecord[]) => {}
  const answered = new Promise<ReplyRecord[]>(resolve => finish = resolve)
  const { thread, row, under } = await open({ answer: () => answered })
  thread.answer(row('b'))
  const sent = thread.send('late')
  // Moves b from the second place to the third while its answer is under way; a position
  // remembered from before would now point at a.
  thread.list.rows = [comment('new'), ...thread.list.rows]
  finish([reply('late')])
  expect(await sent).toBe(true)
  expect([under('b'), under('a')]).toEqual([['late'], ['a.0']])

  const comments = vi.fn(() => ({ list: [comment('a'), comment('b'), comment('c')], more: false }))
  const failing = await open({ comments, answer: async () => Promise.reject(new TypeError('line')) })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  failing.thread.answer(failing.row('c'))
  const lost = failing.thread.send('lost')
  // The target changes while 'lost' is still on its way. As that fails, `send` aims at c again,
  // whose author is 人1; 人2 in the placeholder would mean that the text had come back for the wrong
  // person.
  failing.thread.answer(failing.row('b'), reply('b.0'))
  expect(await lost).toBe(false)
  expect(failing.thread.placeholder).toBe('回复：人1')
  // It may have arrived all the same.
  expect(comments).toHaveBeenCalledTimes(2)
})

it('answers below a comment that has left the list meanwhile', async () => {
  const answer = vi.fn(async () => [reply('mine')])
  const { thread, row } = await open({ answer })
  thread.answer(row('b'), reply('b.0'))
  // The target still holds the comment itself, so the request can go out without the row.
  // Afterwards there is nothing left to add the reply to, and that counts as sent all the same.
  thread.list.rows = [row('a')]
  expect(await thread.send('mine')).toBe(true)
  expect(answer).toHaveBeenCalledWith(expect.objectContaining({ id: 'b' }), expect.objectContaining({ id: 'b.0' }), 'mine')
})

const lost = { errMsg: 'request:fail' }

it('says everything once, also when answers get lost', async () => {
  const server = [comment('a'), comment('b'), comment('c')]
  let isInSight = true
  const see = async () => isInSight ? server : Promise.reject(lost)
  const write = vi.fn(async (content: string) => {
    // Each text is stored before the failure, so it has arrived although the writer hears nothing.
    // The length in the id keeps equal words apart: '+1 3', then '+1 4'.
    server.unshift({ ...comment(`${content} ${server.length}`), review: content })
    throw lost
  })
  const { thread } = await open({ comments: async () => ({ list: [...server], more: false }), latest: see, write })
  const rows = () => thread.list.rows.map(({ review }) => review).join(' ')
  // The look finds '+1 3' above a, the newest row known before, and takes it for the answer that
  // was lost.
  expect([await thread.send('+1'), rows()]).toEqual([true, '+1 a b c'])
  // Only `latest` fails from here on; the list itself can still be loaded. Nobody can tell now
  // what became of the second '+1'.
  isInSight = false
  expect(await thread.send('+1')).toBe(false)
  isInSight = true
  expect(await thread.send('+2'), 'other words wait for nothing').toBe(true)
  // Three requests for four calls: the last '+1' is found to have arrived, so it only leads to the
  // toast and a reload.
  expect([await thread.send('+1'), ui.toast!.title, write.mock.calls.length]).toEqual([true, '刚才已经发出', 3])
  await vi.waitFor(() => expect(rows()).toBe('+2 +1 +1 a b c'))
})

const thanks = (id: string) => ({ ...reply(id), user_id: '1', review: '谢谢' })

/** Nobody can tell whether the same words have arrived: the person wants them to go out again. */
async function sendAgain(sent: Promise<boolean>) {
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(true)
  return sent
}

it('sends again what is only found behind what was there before, and asks where that was not loaded', async () => {
  const request = vi.fn(async () => [reply('mine')]).mockRejectedValueOnce(lost)
  // Below b only 'b.0' was known. The reader's older 谢谢 stands behind it, so it cannot be the lost
  // one, and the words go out again without a question.
  const { thread, row } = await open({ answer: request, latest: async () => [reply('b.0'), thanks('old')] })
  thread.answer(row('b'))
  expect([await thread.send('谢谢'), await thread.send('谢谢'), request.mock.calls.length]).toEqual([false, true, 2])

  const write = vi.fn(async () => [comment('mine')]).mockRejectedValueOnce(lost)
  // `more: true` means that the reader has not seen everything. The 谢谢 from a later page may be
  // old or just sent, and as nothing settles it, the person is asked.
  const questions = await open({ oldestFirst: true, write, comments: () => ({ list: [comment('a'), comment('b'), comment('c')], more: true }), latest: async () => [comment('c'), thanks('later page')] })
  expect(await questions.thread.send('谢谢')).toBe(false)
  expect([await sendAgain(questions.thread.send('谢谢')), write.mock.calls.length]).toEqual([true, 2])
})

it('does not take an answer to one person for the same words to another', async () => {
  const answer = vi.fn(async () => [thanks('mine too')]).mockRejectedValueOnce(lost)
  const { thread, row } = await open({ answer, latest: () => Promise.reject(lost) })
  thread.answer(row('b'), reply('b.0'))
  expect(await thread.send('谢谢')).toBe(false)
  // Same words and same comment, but now for its author instead of the author of 'b.0'. The target
  // is part of the key, so the doubt about the first text does not hold up this one.
  thread.answer(row('b'))
  expect([await thread.send('谢谢'), answer.mock.calls.length]).toEqual([true, 2])
})

it('does not take words whose number never came for the same ones that were lost on their way', async () => {
  // The first answer succeeds but is empty, so the thread never learns that reply's id. When the
  // second gets lost, the 谢谢 that is found could be either of them.
  const answer = vi.fn(async () => [] as ReplyRecord[]).mockResolvedValueOnce([]).mockRejectedValueOnce(lost)
  const { thread, row } = await open({ answer, latest: async () => [thanks('mine'), reply('b.0')] })
  for (const isSent of [true, false]) {
    thread.answer(row('b'))
    expect(await thread.send('谢谢')).toBe(isSent)
  }
  expect([await sendAgain(thread.send('谢谢')), answer.mock.calls.length]).toEqual([true, 3])
})

it('shows the next reply in place of a deleted one', async () => {
  const remove = vi.fn(async () => {})
  // Answers as if 'b.0' were gone already: asked for the 2 that are left, it gives 'b.1' and
  // 'b.2', and the first of them takes the free place.
  const { thread, row, under } = await open({ remove, replies: async ({ id }, num) => repliesTo(id, 3).slice(1, num + 1) })
  expect([thread.mayRemove('1', row('b'), reply('b.0')), thread.mayRemove('2', row('b'), reply('b.0'))]).toEqual([true, false])
  const removed = thread.remove(row('b'), reply('b.0'))
  // `remove` waits for this dialog, so it has to be answered before the promise is awaited.
  ui.dialogs[0]!.answer(true)
  await removed
  expect(remove).toHaveBeenCalledWith('2', 'b.0')
  expect([under('b'), thread.moreOf(row('b'))]).toEqual([['b.1'], '展开2条评论'])
})

it('reaches what others wrote while one was writing', async () => {
  const all = ['mine', 'x', 'y', 'a', 'b', 'c'].map(id => comment(id))
  const { thread } = await open({
    comments: page => ({ list: page === 1 ? all.slice(3) : all, more: false }),
    write: async () => all.slice(0, 2),
    // After writing there are five rows, mine, x, a, b and c, but six comments. That difference
    // takes the list out of 'ended', and the next page brings y; the five that are known are left
    // out.
    total: () => all.length,
  })
  await thread.send('mine')
  await thread.list.next()
  expect(thread.list.rows.map(({ id }) => id).sort()).toEqual(all.map(({ id }) => id).sort())
  await thread.list.next()
  expect(thread.list.state).toBe('ended')
})

it('adds to what is read from the beginning below a new comment, for whoever goes on answering', async () => {
  const all = repliesTo('a', 4)
  const { thread, row, under } = await open({
    oldestFirst: 'replies',
    keepsTarget: true,
    comments: () => ({ list: [{ ...comment('a', 4), reply: all.slice(0, 2) }, comment('b'), comment('c')], more: false }),
    replies: async () => all,
  })
  thread.answer(row('a'))
  await thread.send('mine')
  expect(thread.placeholder).toBe('回复：人1')
  await thread.send('mine too')
  expect([under('a'), thread.moreOf(row('a'))]).toEqual([['a.0', 'a.1', 'mine', 'mine too'], '展开6条评论'])
  all.push(reply('mine'), reply('mine too'))
  await thread.openReplies(row('a'))
  // Where only the replies stand oldest first, they come all at once and replace what was there.
  // Adding them instead would leave 'a.2' and 'a.3' behind one's own.
  expect([under('a'), thread.moreOf(row('a'))]).toEqual([['a.0', 'a.1', 'a.2', 'a.3', 'mine', 'mine too'], ''])
  thread.cancel!()
  await thread.send('new')
  expect(thread.list.rows[0]!.id).toBe('new')
})

it('reads from the beginning: pages of replies follow each other, and what was written stands last', async () => {
  const pages: number[] = []
  const server = repliesTo('a', 12)
  const page = (at: number) => server.slice((at - 1) * 10, at * 10)
  const later: CommentRecord[] = [comment('d'), comment('mine')]
  const remove = vi.fn(async () => {})
  let fails = true
  const { thread, row, under } = await open({
    oldestFirst: true,
    remove,
    texts: { placeholder: '', answering: '', to: '', replies: count => `加载更多（${count}）` },
    comments: at => at === 1 ? { list: [{ ...comment('a', 12), reply: page(1) }, comment('b', 2), comment('c')], more: true } : { list: later, more: false },
    async replies(_, at) {
      pages.push(at)
      if (fails)
        throw { code: 2001, msg: '稍后再试' }
      return page(at)
    },
    write: async content => [comment(content)],
  })
  await thread.send('mine')
  await thread.list.next()
  // The second page brings 'mine' once more. It is dropped there and keeps the place it got when
  // it was written.
  expect(thread.list.rows.map(({ id }) => id)).toEqual(['a', 'b', 'c', 'mine', 'd'])

  thread.answer(row('a'))
  await thread.send('my answer')
  expect([under('a').at(-1), row('a').reply_total_count]).toEqual(['my answer', 13])
  // A failed page is asked for again, and what has been deleted moves the others up.
  await thread.openReplies(row('a'))
  fails = false
  server.push(reply('my answer'))
  server.splice(3, 1)
  await thread.remove(row('a'), reply('a.3'))
  await thread.openReplies(row('a'))
  await thread.openReplies(row('a'))
  // Page 2 fails, so it does not count as loaded. Deleting 'a.3' steps back from page 1 to 0,
  // since 'a.10' has moved up to the first page; then pages 1 and 2 follow.
  expect(pages).toEqual([2, 1, 2])
  expect([under('a').length, new Set(under('a')).size, thread.moreOf(row('a'))]).toEqual([12, 12, ''])
  // Nobody was asked first.
  expect(remove).toHaveBeenCalledWith('2', 'a.3')
})

it('keeps answers open when a question beside them is deleted and the next one moves up', async () => {
  const server = [comment('a', 12), comment('b'), comment('c'), comment('d')]
  const { thread, row, under } = await open({
    oldestFirst: true,
    // Copies, so that opened replies stay out of `server`. A page that is asked for again brings a
    // with 'a.0' alone, and only the row that was kept still has the others.
    comments: () => ({ list: server.slice(0, 3).map(one => ({ ...one })), more: server.length > 3 }),
    replies: async () => repliesTo('a', 12).slice(10),
    remove: async () => server.splice(1, 1),
    texts: { placeholder: '', answering: '', to: '', replies: String },
  })
  await thread.openReplies(row('a'))
  const opened = under('a')
  await thread.remove(row('b'))
  // Asks for page 1 again, because d has moved up to it; page 2 would miss d. Here the first page
  // adds to the rows instead of replacing them.
  await thread.list.next()
  expect([thread.list.rows.map(({ id }) => id), under('a')]).toEqual([['a', 'c', 'd'], opened])
})
