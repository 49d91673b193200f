/*
 * Drives whole conversations, mounted in a bare component, against a faked server and a signed-in
 * app. Answers are laid into server.answers by path, requests are read back from server.sentTo,
 * and app.push plays the frames that the server sends unasked. Before each test the stores of the
 * browser are cleared and the user signs in anew; after it the pages still open are unmounted.
 * Many tests hold an answer back and let something else happen first, so the order of the steps
 * within a test is what it is about.
 */
import type { ChatType, MessageRow } from '@contract'
import type { App } from 'vue'
import type { ConversationContext } from '../conversation'
import type { Page } from '@/phone/pages'
import { messageKind } from '@contract'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { server } from '@/common/api/testing'
import { dated } from '@/common/asOf'
import { pageKey } from '@/phone/page'
import { pages } from '@/phone/pages'
import { ui } from '@/phone/ui'
import { signIn } from '@/store/modules/chat/testing'
import { useUserStore } from '@/store/modules/user'
import { provideConversation } from '../conversation'

// Vitest lifts this above the imports, so the code under test gets the fake as well.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async () => '', set: async () => {} } }))

/**
 * The path behind first pages, older pages and reloads. It is also asked when somebody wants to
 * know whether a lost message has arrived.
 */
const RECORD = '/live-chat/chat-record'
/**
 * Set again in the middle of a test where a restart of the app is played.
 */
let app: Awaited<ReturnType<typeof signIn>>
/**
 * Pages still mounted. close() takes its own out, so that none is unmounted twice.
 */
let open: App[] = []

beforeEach(async () => {
  localStorage.clear()
  // Has to come before the spy on pages.open, which it would otherwise undo.
  vi.restoreAllMocks()
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  app = await signIn()
  // A conversation starts out empty unless the test lays down another answer before it opens one.
  server.answers[RECORD] = { sql: [] }
})
afterEach(() => {
  open.forEach(page => page.unmount())
  open = []
})

/**
 * A timer runs after the promise callbacks that are queued, and after those which they queue in
 * turn. Answers that are ready have thus been taken when this resolves.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

/** Opens a conversation on a page of its own. `show` and `close` are what happens to that page. */
async function talkTo(id: string, type: ChatType = 'friend') {
  // With an empty id nothing is opened, and the page stands there without a conversation.
  if (id)
    await app.chat.openChatPage({ type, id, name: id })
  // Stands in for the page that lifecycle hooks look up by pageKey; show() calls the listeners
  // found here.
  const page = { listeners: {}, backHandlers: new Set() } as unknown as Page
  // Filled while mount runs setup, which happens before anything below reads it.
  let conversation!: ConversationContext
  const mounted = createApp({
    setup() {
      conversation = provideConversation()
      return () => null
    },
  }).provide(pageKey, page)
  mounted.mount(document.createElement('div'))
  open.push(mounted)
  // A first page whose answer is ready has come by now. If the answer is held back, the
  // conversation is returned while it still loads.
  await settled()
  return {
    conversation,
    show: () => page.listeners.show?.forEach(listener => listener()),
    close() {
      mounted.unmount()
      open = open.filter(other => other !== mounted)
    },
  }
}

/**
 * The time equals the id, so both give the same order unless `more`, which is spread last, says
 * otherwise.
 */
function row(id: number, more: Partial<MessageRow> = {}): MessageRow {
  return { id: String(id), user_id: 'A', name: 'A', picture: '', content: `第${id}条`, status: '0', bz: '', send_time: id, ...more }
}
/**
 * Both ends count, oldest first: rows(21, 40) are 20 rows.
 */
const rows = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => row(from + index))
/**
 * Newest first, like the messages. A state other than 'sent' is put behind the text, as in '没到
 * failed'.
 */
const texts = ({ messages }: ConversationContext) => messages.map(({ content, state }) => state === 'sent' ? content : `${content} ${state}`)

describe('the history', () => {
  it('goes on after a failure, and shows no row twice when the pages have shifted', async () => {
    server.answers[RECORD] = { sql: rows(21, 40) }
    const { conversation } = await talkTo('A')
    server.answers[RECORD] = Promise.reject(new Error('offline'))
    await conversation.more()
    expect([conversation.failed, conversation.complete]).toEqual([true, false])
    // 21 and 22 are there already, so 20 + 20 - 2 leaves 38 messages, from 40 down to 3. The
    // failed page is asked for again under its number, hence 1, 2, 2.
    server.answers[RECORD] = { sql: rows(3, 22) }
    await conversation.more()
    expect(conversation.messages.map(({ id }) => Number(id))).toEqual(Array.from({ length: 38 }, (_, index) => 40 - index))
    expect(server.sentTo(RECORD).map(params => (params as { page: number }).page)).toEqual([1, 2, 2])
  })

  /** What each page of the record holds from now on. */
  function answerPages(...pages: MessageRow[][]) {
    // The getter runs when an answer is wanted and looks at the request just sent: page 2 gets
    // pages[1], a page past the last one an empty list.
    Object.defineProperty(server.answers, RECORD, { configurable: true, get: () => ({ sql: pages[(server.sentTo(RECORD).at(-1) as { page: number }).page - 1] ?? [] }) })
  }

  it('reads on past a page that holds nothing new', async () => {
    server.answers[RECORD] = { sql: rows(21, 40) }
    const { conversation } = await talkTo('A')
    // Twenty newer messages have moved the rest one page on. Page 2 repeats 21 to 40, so the same
    // call has to go on to page 3, and 20 + 10 makes 30.
    answerPages(rows(41, 60), rows(21, 40), rows(11, 20))
    await conversation.more()
    expect([conversation.messages.length, conversation.complete]).toEqual([30, true])
  })

  it('gives no older page more than the places of its messages', async () => {
    server.answers[RECORD] = { sql: rows(61, 80) }
    const { conversation } = await talkTo('A')
    server.answers[RECORD] = { sql: rows(41, 60) }
    await conversation.more()
    // Forty frames on top of the forty rows from two pages make 80 messages, 41 to 120.
    for (let id = 81; id <= 120; id++)
      app.push({ type: 'friend', send_id: 'A', message: `第${id}条`, message_id: String(id), status: '0', bz: '', send_time: id })
    const numbers = () => conversation.messages.map(({ id }) => Number(id))
    const all = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => to - index)
    await vi.waitFor(() => expect(numbers()).toEqual(all(41, 120)))
    // The next page holds only known ones, and the one after it fails.
    let page = 0
    // `page++` gives 0 for the first request, which repeats 61 to 80, and more than 0 after that,
    // which fails. The failure is reported, and the 80 messages stay as they were.
    Object.defineProperty(server.answers, RECORD, { configurable: true, get: () => page++ ? Promise.reject(new Error('offline')) : { sql: rows(61, 80) } })
    await conversation.more()
    expect([conversation.failed, numbers()]).toEqual([true, all(41, 120)])
  })

  /** An answer that is on its way until the test says so. */
  function later(path: string) {
    // Replaced at once, as a promise runs its function while it is being made. The function handed
    // back also waits, so the caller can look at the outcome straight away.
    let arrive = (_: unknown) => {}
    server.answers[path] = new Promise(resolve => arrive = resolve)
    return async (data: object) => {
      arrive(data)
      await settled()
    }
  }

  it('loses nothing of what is said on the way back to a mention', async () => {
    server.answers[RECORD] = { sql: rows(21, 40), ante: [{ id: '1', record_id: '5' }] }
    const { conversation } = await talkTo('g', 'group')
    const arrive = later('/live-chat/ante-appoint')
    const gone = conversation.goBackTo('ante', conversation.info.ante![0]!)
    // Said while the way back is still being asked for. The answer holds 5 to 40, which are 36
    // messages, and knows nothing of 41; that one must stay on top as the 37th.
    app.push({ type: 'group', send_id: 'g', send_id_people: 'A', message: '第41条', message_id: '41', status: '0', bz: '', send_time: 41 })
    await arrive({ sql: rows(5, 40).reverse() })
    expect([await gone, conversation.messages.length, conversation.messages[0]!.content]).toEqual([true, 37, '第41条'])
  })

  it('knows what was heard while an answer was on its way', async () => {
    const sql = rows(1, 3)
    server.answers[RECORD] = { sql, ante: [{ id: '2', record_id: '2' }] }
    const { conversation } = await talkTo('A')
    conversation.send({ message: '好' })
    // Taken before the request and put on its answer by dated: the two frames that follow are
    // newer than what the answer says.
    const asked = performance.now()
    const arrive = later(RECORD)
    const loaded = conversation.reload()
    await settled()
    app.push({ type: 'SendBtnCallback', message_id: '4', bz: '', receive_id: 'A', name: 'A', picture: '', message: '好', send_time_group: '9:00' })
    app.push({ type: 'revoke', id: '2', code: 'friend', user_id: 'A' })
    await arrive(dated({ sql, ante: [{ id: '2', record_id: '2' }] }, asked))
    await loaded
    // Id and kind are joined: '40' is message 4 of kind '0', '22' is message 2 of kind '2', taken
    // back. The answer had no 4 and still had 2 as it was, with its mention.
    expect(conversation.messages.map(({ id, kind }) => id + kind)).toEqual(['40', '30', '22', '10'])
    expect(conversation.info.ante).toEqual([])
  })

  it('brings what was written on another phone of the user\'s', async () => {
    server.answers[RECORD] = { sql: rows(1, 2) }
    const { conversation } = await talkTo('A')
    server.answers[RECORD] = { sql: [...rows(1, 2), row(3, { user_id: 'me', content: '到了' })] }
    // Neither frame belongs to something sent from this page. The one for B leaves it alone, the
    // one for A makes it read the record again: two requests, with the first page.
    for (const receive_id of ['B', 'A'])
      app.push({ type: 'SendBtnCallback', message_id: '3', bz: '', receive_id, name: '', picture: '', message: '到了', send_time_group: '9:00' })
    await settled()
    expect([texts(conversation), server.sentTo(RECORD).length]).toEqual([['到了', '第2条', '第1条'], 2])
  })

  it('keeps what is said before the first page has come', async () => {
    const arrive = later(RECORD)
    const asked = performance.now()
    const { conversation } = await talkTo('A')
    const acknowledge = (message_id: string, message: string) =>
      app.push({ type: 'SendBtnCallback', message_id, bz: '', receive_id: 'A', name: 'A', picture: '', message, send_time_group: '9:00' })
    for (const message of ['一', '二', '三'])
      conversation.send({ message })
    await settled()
    acknowledge('41', '一')
    // 43 is acknowledged before 42. The texts must still stand as they were said, above 40 from a
    // page that was asked for before them.
    acknowledge('43', '三')
    acknowledge('42', '二')
    await arrive(dated({ sql: rows(21, 40) }, asked))
    expect(texts(conversation).slice(0, 4)).toEqual(['三', '二', '一', '第40条'])
  })

  // `acknowledged` holds the ids that come back in frames. `said` tells for the server's rows 1
  // and 2 which message from here they are, counted from 0; undefined is one from the other phone.
  it.each([
    ['one answer was lost', ['2'], [0, 1]],
    ['another phone of the user\'s said them too', ['1', '2'], [undefined, 0]],
  ])('shows the same words as often as they were said, also when %s', async (_, acknowledged, said) => {
    const { conversation } = await talkTo('A')
    said.filter(index => index !== undefined).forEach(() => conversation.send({ message: '在吗' }))
    await settled()
    // Turned round because the messages run newest first: marks[0] belongs to the one sent first.
    const marks = conversation.messages.map(({ SignUrl }) => SignUrl).reverse()
    // The words are the same throughout, so SignUrl alone tells whose a row is. In the second case
    // row 1 has a foreign mark and row 2 has marks[0].
    server.answers[RECORD] = { sql: said.map((index, at) => row(at + 1, { user_id: 'me', content: '在吗', SignUrl: index === undefined ? 'raiseID=other' : marks[index] })) }
    for (const message_id of acknowledged)
      app.push({ type: 'SendBtnCallback', message_id, bz: '', receive_id: 'A', name: 'A', picture: '', message: '在吗', send_time_group: '9:00' })
    await settled()
    await conversation.reload()
    expect(conversation.messages.map(({ id, state }) => `${id} ${state}`)).toEqual(['2 sent', '1 sent'])
  })

  // The answers are functions, so that the rejected promise is made when its test needs it. Made
  // here, it would be rejected with nobody listening.
  it.each([
    ['closed', () => Promise.reject({ code: 2001, msg: '', data: { is_member: 'no', application: '0' } })],
    ['open to visitors', () => ({ is_member: 'no', tourists_visible: '1', sql: [] })],
  ])('says so when the user is out of a circle that is %s', async (_, answer) => {
    server.answers[RECORD] = { is_member: 'yes', sql: rows(1, 2) }
    const { conversation } = await talkTo('r', 'room')
    server.answers[RECORD] = answer()
    await conversation.reload()
    // Being out is told once, not at each reload: two reloads leave one dialog. splice(0) empties
    // the list while reading it.
    await conversation.reload().catch(() => {})
    expect(ui.dialogs.splice(0).map(({ content }) => content)).toEqual(['您已不在当前圈子！'])
  })

  it('begins anew for a visitor who has joined', async () => {
    server.answers[RECORD] = { is_member: 'no', tourists_visible: '1', sql: [row(40)] }
    const { conversation } = await talkTo('r', 'room')
    expect(conversation.complete).toBe(true)
    answerPages(rows(21, 40), rows(11, 20))
    // The visitor's single row counted as the complete history. Joining has to open it again, or
    // more() could not bring 11 to 20 below the 20 of the reload.
    await conversation.reload()
    await conversation.more()
    expect([conversation.messages.length, conversation.complete]).toEqual([30, true])
  })

  it('ends where there is a way on of its own', async () => {
    const terms = { is_member: 'no', application: '0' }
    server.answers[RECORD] = Promise.reject({ code: 2001, msg: '', data: terms })
    const { conversation } = await talkTo('r', 'room')
    const asked = vi.fn()
    // Registered after the first refusal. The terms must reach it exactly once, and the history
    // counts as complete, as joining is the way on.
    conversation.on('join', asked)
    await conversation.reload()
    expect([conversation.complete, asked.mock.calls]).toEqual([true, [[terms]]])
  })

  it('asks for nobody\'s messages when the app was reloaded on the page', async () => {
    const { show } = await talkTo('')
    // Coming back to a page takes up its conversation again. Without one there is nothing to ask
    // for.
    show()
    await settled()
    expect(server.sentTo(RECORD)).toEqual([])
  })

  it('says why it stays closed, until the person has done something about it', async () => {
    server.answers[RECORD] = Promise.reject({ code: 2001, msg: '', data: { code: 'Love_improve_card', id: '1' } })
    const { conversation } = await talkTo('r', 'room')
    expect(conversation.refusal).toBe('请先完善自己的信息后才能查看')
    // The rows do away with the refusal: it is '' again once a reload succeeds.
    server.answers[RECORD] = { sql: rows(1, 2) }
    await conversation.reload()
    expect([conversation.refusal, conversation.messages.length]).toEqual(['', 2])
  })

  it('tells the server of nobody who had left before it answered, and them of no refusal', async () => {
    for (const answer of [() => ({ sql: [] }), () => Promise.reject({ code: 2001, msg: '圈子已解散', data: {} })]) {
      let answered = (_: unknown) => {}
      server.answers[RECORD] = new Promise(resolve => answered = resolve)
      const { close } = await talkTo('7', 'room')
      // The page is gone before the answer comes. Neither an empty record nor a refusal may then
      // lead to an entry request or a toast.
      close()
      // A promise resolved with a rejected one is rejected too, so this handle serves both cases.
      answered(answer())
      await settled()
    }
    expect([server.sentTo('/circle/circle-entry-exit'), ui.toast]).toEqual([[], undefined])
  })

  it('lets nothing stand above it that was taken back', async () => {
    server.answers[RECORD] = { sql: rows(1, 2), mess_top: { mess_id: '2', type: '1', status: '0', content: '第2条', bz: '' } }
    const { conversation } = await talkTo('g', 'group')
    // Another message is taken back first, which must leave the one on top in its place. Its own
    // revocation then clears it and changes its kind.
    app.push({ type: 'revoke', id: '1', code: 'group', user_id: 'g' })
    expect(conversation.info.mess_top).toBeTruthy()
    app.push({ type: 'revoke', id: '2', code: 'group', user_id: 'g' })
    expect([conversation.info.mess_top, conversation.messages[0]!.kind]).toEqual(['', messageKind.revoked])
  })

  it('fills what a broken line has kept back, as far back as it can be missing', async () => {
    server.answers[RECORD] = { sql: rows(1, 3) }
    const { conversation } = await talkTo('A')
    // Gaps lie between 4 and 25 and between 25 and 44. The newest page, 25 to 44, closes the upper
    // one and ends at a message that is known; the reload must not stop there, as 5 to 24 are
    // still missing.
    for (const id of [4, 25, 44])
      app.push({ type: 'friend', send_id: 'A', message: `第${id}条`, message_id: String(id), status: '0', bz: '', send_time: id })
    let page = 0
    Object.defineProperty(server.answers, RECORD, { configurable: true, get: () => ({ sql: [rows(25, 44), rows(5, 24), rows(1, 4)][page++] }) })
    await conversation.reload()
    expect(conversation.messages.map(({ id }) => Number(id))).toEqual(Array.from({ length: 44 }, (_, index) => 44 - index))

    // Something further back has changed.
    page = 0
    Object.defineProperty(server.answers, RECORD, { get: () => ({ sql: [rows(25, 44), [row(5, { content: '改过' }), ...rows(6, 24)]][page++] }) })
    // Nothing is missing now, so it is the given id that makes the reload go back to page 2.
    // Newest first, the fifth from the end of 44 is message 5.
    await conversation.reload('5')
    expect([conversation.messages.length, conversation.messages.at(-5)!.content]).toEqual([44, '改过'])
  })
})

describe('sending', () => {
  it('says what feedback is about, here as well', async () => {
    const { conversation } = await talkTo('s', 'server')
    // Nothing was chosen, so both the message shown and the request carry '全部'.
    conversation.send({ message: '地图打不开' })
    expect([conversation.messages[0]!.objects, server.sentTo('/live-chat/server-chat')]).toEqual(['全部', [expect.objectContaining({ objects: '全部' })]])
  })

  it('again sends the kind, the payload and the mentions of the message', async () => {
    const { conversation } = await talkTo('g', 'group')
    const post = '/live-chat/group-chat'
    // A refusal with a code: the server has said that it did not take the message, and its reason
    // is what the toast shows.
    server.answers[post] = Promise.reject({ code: 2001, msg: '您已被禁言', data: '' })
    conversation.send({ message: '[位置]', status: messageKind.place, bz: { name: '球馆' }, unite_id: ['B'] })
    await settled()
    expect([texts(conversation), ui.toast?.title]).toEqual([['[位置] failed'], '您已被禁言'])
    // A path without an answer counts as success, so the message loses its 'failed'.
    server.answers = {}
    conversation.resend(conversation.messages[0]!)
    await settled()
    const [first, second] = server.sentTo(post) as Record<string, unknown>[]
    // SignUrl is the one field that may differ between the two requests.
    expect(second).toEqual({ ...first, SignUrl: expect.any(String) })
    expect([texts(conversation), second!.status, second!.bz, second!.unite_id]).toEqual([['[位置]'], '6', '{"name":"球馆"}', ['B']])
  })

  it('quotes once, and again only when the message did not leave', async () => {
    const { conversation } = await talkTo('A')
    const quote = { sessionId: 'A', sessionType: 'friend' as const, id: '7', name: 'A', content: '八点？', value: 'A：八点？' }
    const post = '/live-chat/casual-chat'
    conversation.quote = quote
    server.answers[post] = Promise.reject({ code: 2001, msg: '', data: '' })
    conversation.send({ message: '好' })
    conversation.send({ message: '球拍带上' })
    await settled()
    // The first text takes the quote along, which leaves '' for the second. As the first did not
    // get through, the quote is back in the composer.
    expect([(server.sentTo(post) as { quote_message_id: string }[]).map(sent => sent.quote_message_id), conversation.quote]).toEqual([['7', ''], quote])
    server.answers = {}
    // The last one in the list is the oldest, '好', which carried the quote. Once it has left, the
    // quote is used up.
    conversation.resend(conversation.messages.at(-1)!)
    await settled()
    expect(conversation.quote).toEqual({})
  })

  it('asks for the files again that are missing, and keeps their order', async () => {
    const { conversation } = await talkTo('A')
    const asked: string[] = []
    let broken = true
    const upload = async (file: string, index: number) => {
      asked.push(file)
      // The first one takes longest.
      await new Promise(resolve => setTimeout(resolve, 10 - index))
      if (file === 'c' && broken)
        throw new Error('offline')
      return `/${file}`
    }
    conversation.sendMedia({ message: '[图片]', status: messageKind.pictures, files: ['a', 'b', 'c', 'd'], upload, bz: url => ({ url }) })
    // While the files are on their way, the payload is made with their addresses on this phone.
    expect([texts(conversation), conversation.messages[0]!.bz]).toEqual([['[图片] sending'], { url: ['a', 'b', 'c', 'd'] }])
    await vi.waitFor(() => expect(texts(conversation)).toEqual(['[图片] failed']))
    // One of the four files is missing, so nothing has been posted yet.
    expect(server.sentTo('/live-chat/casual-chat')).toEqual([])

    broken = false
    // Asks for 'c' alone: four uploads and one more give 'abcdc'. The addresses in the payload
    // follow the order of the files, not that of their arrival.
    conversation.resend(conversation.messages[0]!)
    await vi.waitFor(() => expect(texts(conversation)).toEqual(['[图片]']))
    expect([asked.join(''), server.sentTo('/live-chat/casual-chat')]).toEqual(['abcdc', [expect.objectContaining({ bz: '{"url":["/a","/b","/c","/d"]}' })]])
  })

  it('never gives the id of a text to pictures that are still on their way', async () => {
    const { conversation } = await talkTo('A')
    let arrive = (_: string) => {}
    conversation.sendMedia({ message: '[图片]', status: messageKind.pictures, files: ['a'], upload: () => new Promise(resolve => arrive = resolve), bz: url => ({ url }) })
    conversation.send({ message: '看图' })
    const acknowledge = (message_id: string, message: string) =>
      app.push({ type: 'SendBtnCallback', message_id, bz: '', receive_id: 'A', name: 'A', picture: '', message, send_time_group: '9:00' })
    const shown = () => conversation.messages.map(({ id, content }) => `${id} ${content}`)
    // The pictures are older in the list but not yet posted. The first id has to pass them by and
    // go to the text.
    acknowledge('9', '看图')
    expect(shown()).toEqual(['9 看图', ' [图片]'])
    // The others get them in the order in which the server did.
    arrive('/a')
    await settled()
    // 10 is higher than 9, so the pictures move above the text although they were begun before it.
    acknowledge('10', '[图片]')
    expect(shown()).toEqual(['10 [图片]', '9 看图'])
  })

  it('sends nothing twice that only lost its answer', async () => {
    const { conversation } = await talkTo('A')
    const post = '/live-chat/casual-chat'
    // Without a code nobody knows whether the server got the text, unlike after a refusal.
    server.answers[post] = Promise.reject(new Error('offline'))
    conversation.send({ message: '到了' })
    conversation.send({ message: '没到' })
    await settled()
    expect(texts(conversation)).toEqual(['没到 failed', '到了 failed'])
    // Index 1 is the older of the two, '到了'. By this mark it is recognised among the server's
    // rows.
    const { SignUrl } = conversation.messages[1]!
    server.answers = { [RECORD]: Promise.reject(new Error('offline')) }
    // The record cannot be read, so the doubt remains: nothing goes out, both stay failed, and
    // there are still two posts.
    conversation.messages.forEach(message => conversation.resend(message))
    await settled()
    expect([texts(conversation), server.sentTo(post).length]).toEqual([['没到 failed', '到了 failed'], 2])
    server.answers = { [RECORD]: { sql: [row(7, { user_id: 'me', content: '到了', SignUrl })] } }
    // '到了' is found by its mark and becomes sent without a post. '没到' is not in the record and
    // goes out again, which makes three.
    conversation.messages.forEach(message => conversation.resend(message))
    await settled()
    expect([texts(conversation), server.sentTo(post).length]).toEqual([['没到', '到了'], 3])
  })

  it('asks what became of a text also when its login has ended since', async () => {
    const { conversation } = await talkTo('A')
    const post = '/live-chat/casual-chat'
    server.answers[post] = Promise.reject(new Error('offline'))
    conversation.send({ message: '到了' })
    await settled()
    // Clears the chat's state in the store. The page must still remember that the fate of its text
    // is unknown: it looks into the record, finds the mark and posts nothing more.
    app.chat.CLEAR_CHAT_OPTION()
    server.answers = { [RECORD]: { sql: [row(7, { user_id: 'me', content: '到了', SignUrl: conversation.messages[0]!.SignUrl })] } }
    conversation.resend(conversation.messages[0]!)
    await settled()
    expect([texts(conversation), server.sentTo(post).length]).toEqual([['到了'], 1])
  })

  it('passes a message on to another circle once, and says what it knows of it', async () => {
    const { conversation } = await talkTo('r', 'room')
    const post = '/live-chat/room-chat'
    // The request itself failed, so the message may have arrived all the same.
    const lost = { errMsg: 'request:fail' }
    // Gives back what the person was told and how many posts there have been so far.
    const share = async (answers: Record<string, unknown>, postscript = '看这里') => {
      server.answers = answers
      conversation.forward('q', [{ source: '7', message: '到了', bz: { postscript } }])
      await settled()
      return [ui.toast?.title, server.sentTo(post).length]
    }
    const unsure = '网络异常，可能已经分享，请先查看'
    expect(await share({ [post]: Promise.reject(lost), [RECORD]: Promise.reject(lost) })).toEqual([unsure, 1])
    // Sharing the same again first asks the record. As that fails too, no second post goes out.
    expect(await share({ [RECORD]: Promise.reject(lost) }), 'nobody can tell').toEqual([unsure, 1])
    ui.dialogs[0]!.answer(false)
    // Makes the record hold what was posted last, with its mark, as if it had arrived.
    const arrived = () => ({ [RECORD]: { sql: [row(8, { user_id: 'me', ...server.sentTo(post).at(-1) as { SignUrl: string } })] } })
    expect(await share(arrived())).toEqual(['刚才已经分享成功', 1])
    // The step before has settled the earlier share. The same words are therefore a new one, and
    // the count goes to 2.
    expect(await share({ [post]: Promise.reject(lost), [RECORD]: Promise.reject(lost) }), 'meant to go out again').toEqual([unsure, 2])
    // The lost share is in doubt again, but another postscript makes another message. It is posted
    // instead of being taken for the old one.
    expect(await share(arrived(), '明天八点'), 'new words').toEqual(['分享成功！', 3])
  })

  it('passes messages on one after the other, and tells what was refused', async () => {
    const { conversation } = await talkTo('r', 'room')
    const post = '/live-chat/room-chat'
    const share = () => conversation.forward('q', ['一', '二', '三'].map(message => ({ source: message, message })))
    // Hides the outer function of this name: here it lists the words posted, in order.
    const texts = () => server.sentTo(post).map(params => (params as { message: string }).message)
    let refuse = (_: unknown) => {}
    server.answers[post] = new Promise((_, reject) => refuse = reject)
    share()
    await settled()
    // The other two are held back until the first has its answer.
    expect(texts()).toEqual(['一'])
    server.answers = {}
    // A refusal settles the first one, so the others may follow; its reason is still what the
    // toast shows in the end.
    refuse({ code: 2001, msg: '内容违规' })
    await settled()
    expect([texts(), ui.toast?.title]).toEqual([['一', '二', '三'], '内容违规'])

    const lost = () => Promise.reject({ errMsg: 'request:fail' })
    // The getter answers by the words just posted: '二' is lost, other words succeed. The empty
    // record does not prove that it arrived.
    server.answers = { get [post]() { return texts().at(-1) === '二' ? lost() : '' }, [RECORD]: { sql: [] } }
    share()
    await settled()
    // slice(3) leaves out the posts of the first round. '三' is not among the rest, and the toast
    // names the second as the place from which to look.
    expect([texts().slice(3), ui.toast?.title], 'the others wait for the lost one').toEqual([['一', '二'], '网络异常，第2条起可能没有分享，请查看后再分享'])
  })

  it('brings files to the conversation that they were chosen in', async () => {
    const { conversation } = await talkTo('A')
    let arrive = (_: string) => {}
    conversation.sendMedia({ message: '[图片]', status: messageKind.pictures, files: ['a'], upload: () => new Promise(resolve => arrive = resolve), bz: url => ({ url }) })
    // A is left while its file is on the way. The post still goes to A and A's entry in the chat
    // list shows it, while the page, now with B, stays empty.
    conversation.switchTo({ type: 'friend', id: 'B', name: 'B' })
    arrive('/a')
    await settled()
    expect([texts(conversation), server.sentTo('/live-chat/casual-chat')]).toEqual([[], [expect.objectContaining({ receiver_id: 'A' })]])
    expect(app.chat.historyList.map(({ name, message }) => [name, message])).toEqual([['A', '[图片]']])
  })

  it('keeps pictures for whoever chose them when the login ends on the way', async () => {
    const { conversation } = await talkTo('A')
    let arrive = (_: string) => {}
    const upload = vi.fn(() => new Promise<string>(resolve => arrive = resolve))
    conversation.sendMedia({ message: '[图片]', status: messageKind.pictures, files: ['a'], upload, bz: url => ({ url }) })
    const user = useUserStore()
    const me = user.userInfo
    // Nobody is signed in when the file arrives. The message fails and is not posted.
    user.SET_USER_INFO({})
    arrive('/a')
    await settled()
    expect([texts(conversation), server.sentTo('/live-chat/casual-chat')]).toEqual([['[图片] failed'], []])
    user.SET_USER_INFO(me)
    // The same user is back. The address from the first upload is used again: one upload, one
    // post.
    conversation.resend(conversation.messages[0]!)
    await settled()
    expect([texts(conversation), upload.mock.calls.length, server.sentTo('/live-chat/casual-chat').length]).toEqual([['[图片]'], 1, 1])
  })

  it('keeps what the server never got until the conversation is opened again', async () => {
    const { conversation, close } = await talkTo('A')
    server.answers['/live-chat/casual-chat'] = Promise.reject(new Error('offline'))
    conversation.send({ message: '在吗' })
    await settled()
    // The failed text has to outlast its page: a new page of the same conversation shows it again.
    close()
    expect(texts((await talkTo('A')).conversation)).toEqual(['在吗 failed'])
  })

  it('brings a text back after a restart, to its place, and asks what became of it', async () => {
    const { conversation } = await talkTo('A')
    server.answers['/live-chat/casual-chat'] = Promise.reject(new Error('offline'))
    conversation.send({ message: '在吗' })
    await settled()
    const { SignUrl, send_time } = conversation.messages[0]!

    // Signing in again with localStorage left as it is plays a restart of the app.
    app = await signIn()
    // Row 1 is far older than the text and row 3 a minute younger, so its place is between them
    // once both have come.
    const sql = [row(1), row(3, { send_time: send_time + 60 })]
    server.answers[RECORD] = Promise.reject(new Error('offline'))
    const later = (await talkTo('A')).conversation
    expect(texts(later)).toEqual(['在吗 failed'])
    server.answers[RECORD] = { sql }
    await later.reload()
    expect(texts(later)).toEqual(['第3条', '在吗 failed', '第1条'])
    server.answers[RECORD] = { sql: sql.toSpliced(1, 0, row(2, { user_id: 'me', content: '在吗', SignUrl })) }
    // The record now holds a row with the text's mark. It counts as sent, and after the restart
    // nothing is posted.
    later.resend(later.messages[1]!)
    await settled()
    expect([texts(later), server.sentTo('/live-chat/casual-chat')]).toEqual([['第3条', '在吗', '第1条'], []])
    // After one more restart it does not come back, as the server is known to have it.
    app = await signIn()
    expect(texts((await talkTo('A')).conversation)).toEqual([])
  })
})

describe('conversations on top of each other', () => {
  // The id is made of sender and words, so the messages of A and B cannot be taken for each other.
  const heard = (id: string, message: string) => app.push({ type: 'friend', send_id: id, message, message_id: `${id}${message}`, status: '0', bz: '', send_time: 1 })

  it('each say and hear their own', async () => {
    const below = await talkTo('A')
    const above = await talkTo('B')
    heard('B', '你好')
    heard('A', '在吗')
    above.conversation.send({ message: '给B' })
    // Closing the upper page leaves the store with no open conversation. The lower one takes its
    // place there when it is shown, not before.
    above.close()
    expect([app.chat.chatRoomId, app.chat.chatRoomType]).toEqual(['', ''])

    server.answers[RECORD] = { sql: [row(1, { content: '在吗' })] }
    // A's message came while B was the open one, so it is unread although A's page stood below.
    expect(app.chat.unreadMessageCount).toBe(1)
    below.show()
    await settled()
    expect([app.chat.chatRoomId, app.chat.currentData.name, app.chat.unreadMessageCount]).toEqual(['A', 'A', 0])
    below.conversation.send({ message: '给A' })
    // '给A' is still sending because nothing has been awaited since. What B was told has not come
    // into A's list, nor the other way round.
    expect([texts(below.conversation), texts(above.conversation)]).toEqual([['给A sending', '在吗'], ['给B', '你好']])
    expect(server.sentTo('/live-chat/casual-chat').map(params => (params as { receiver_id: string }).receiver_id)).toEqual(['B', 'A'])
  })

  it('quote the same when they are the same', async () => {
    const below = await talkTo('A')
    const quote = { id: '7', name: 'A', content: '八点？', value: 'A：八点？' }
    below.conversation.quote = quote
    // A second page for the same person. The quote belongs to the conversation rather than to one
    // page: it shows here, and sending from here clears it below.
    const above = await talkTo('A')
    expect(above.conversation.quote).toEqual(quote)
    above.conversation.send({ message: '好' })
    await settled()
    expect(below.conversation.quote).toEqual({})
  })

  it('ask for no gift that somebody else wanted', async () => {
    const price = '/live-chat/get-chat-money'
    server.answers[price] = { chat_money_gift_id: '3', chat_money_gift_title: '玫瑰' }
    const { conversation } = await talkTo('A')
    expect(conversation.mustPay()).toBe(true)
    // B's price cannot be learnt. The gift that A wanted must not be asked for in its place.
    server.answers[price] = Promise.reject(new Error('offline'))
    conversation.switchTo({ type: 'friend', id: 'B', name: 'B' })
    await settled()
    expect([conversation.id, conversation.mustPay()]).toEqual(['B', false])
    // Takes away the dialog with which mustPay asked for A's gift.
    ui.dialogs.length = 0
  })

  it('ask for no second gift while nobody can say what the first has changed', async () => {
    const price = '/live-chat/get-chat-money'
    server.answers[price] = { chat_money_gift_id: '3', chat_money_gift_title: '玫瑰' }
    const { conversation } = await talkTo('A')
    server.answers[price] = Promise.reject(new Error('offline'))
    // The price known so far is dropped when asking again fails, so mustPay gives false instead of
    // wanting the same gift once more.
    await conversation.askPrice()
    expect(conversation.mustPay()).toBe(false)
  })
})
