/*
 * Simulates several phones in one process and checks what createCall does on each: its state,
 * pages, devices, records, charges and signals. A test starts a call through dial or dialGroup;
 * the phone's post hands each signal to deliver, which notes it and passes a copy to AudioVideo on
 * the receiving phones, whose replies travel the same way. Phones meet in a room when their
 * devices hold the same room string. The phones, signals, charges, failure and answers to charges
 * are shared by the whole file and set anew before each test; changing them midway makes a phone
 * vanish or a post fail. Timers run on a fake clock, so they fire when a test waits.
 */
import type { CallNote, CallRecord, CallSignal, HistoryItem } from '@contract'
import type { Outside } from './outside'
import type { CallService, CallServiceEvents } from './service'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { ui } from '@/phone/ui'
import { createCall } from './call'

interface Phone {
  /**
   * Names the person, not the device: a second entry of phones may carry the same id, as
   * phones.other does for B.
   */
  id: string
  call: ReturnType<typeof createCall>
  /**
   * Handlers that the call registers through the service's on. The fake room calls them with a
   * non-null assertion, so entering a room before they are registered would throw.
   */
  events: { [E in keyof CallServiceEvents]?: (...args: CallServiceEvents[E]) => void }
  /**
   * What the fake service was last told to do. room is undefined outside a room.
   */
  devices: { room?: string, audio: boolean, camera: boolean, front: boolean, loud: boolean }
  /**
   * Open pages, the top one last. The call gets this very array as pages.stack, so tests must
   * change it in place and not assign a new one.
   */
  stack: { route: string }[]
  records: [to: string, text: string, note: CallNote][]
  list: HistoryItem[]
}

/** Phones that hear each other's signals and meet in rooms, while time runs as the test says. */
let phones: Record<string, Phone>
/** Every signal that went out: A→B call. */
let signals: string[]
/**
 * Posts from all phones land here in order of time; an entry does not say who sent it.
 */
let charges: { code: string, minutes: number }[]
let price: number
/**
 * Called for each charge, so a test can change the answer during a call, or return a promise and
 * hold the reply back.
 */
let chargeAnswer: () => object | Promise<object>
/** Why no signal gets through. */
let failure: object | undefined

const names: Record<string, string> = { A: '安安', B: '佳佳', C: '大鹏', D: '韩队' }

/**
 * Runs synchronously: the receivers have handled the signal when it returns. Tests also call it
 * directly, to send something in a person's name without touching the state of that person's
 * phone.
 */
function deliver(from: string, to: string, frame: object) {
  // Deleting a phone from phones silences it: its timers go on, but what it sends is neither noted
  // nor delivered.
  if (!phones[from])
    return
  // Noted before any receiver is looked up, so repeats to a phone that is away can be counted too.
  signals.push(`${from}→${to} ${(frame as CallSignal).chatType}`)
  // Matching by id reaches all phones of a person, also the sender's own, as in B→B
  // joinUserAnswer. The JSON round trip gives each receiver its own copy and drops undefined
  // fields, so phones cannot share state by reference.
  Object.values(phones).filter(({ id }) => id === to).forEach(({ call }) => call.AudioVideo(JSON.parse(JSON.stringify({ type: 'AudioVideo', ...frame }))))
}

/**
 * Builds the phone before its call because the fakes write into it and the call needs the fakes.
 * The result takes part only once the test has put it into phones.
 */
function newPhone(id: string): Phone {
  const phone = { id, events: {}, devices: { audio: false, camera: false, front: true, loud: true }, stack: [], records: [], list: [] } as unknown as Phone
  // Checking that the other room is set keeps two phones outside any room from counting as
  // together, since undefined equals undefined. A phone deleted from phones is not met either.
  const others = () => Object.values(phones).filter(other => other !== phone && other.devices.room && other.devices.room === phone.devices.room)
  const service = {
    on: (event: keyof CallServiceEvents, handler: never) => { phone.events[event] = handler },
    enableAudioVolumeEvaluation() {},
    enterRoom({ strRoomId }: { strRoomId: string }) {
      phone.devices.room = strRoomId
      phone.events.onEnterRoom!(1)
      // Both sides hear of each other: the newcomer of everyone inside, everyone inside of the
      // newcomer.
      for (const other of others()) {
        phone.events.onRemoteUserEnterRoom!(other.id)
        other.events.onRemoteUserEnterRoom!(id)
      }
    },
    // Raises no event on the phones that stay, so they must learn of a departure from signals or
    // their own timers.
    exitRoom: () => { phone.devices.room = undefined },
    startLocalAudio: () => { phone.devices.audio = true },
    stopLocalAudio: () => { phone.devices.audio = false },
    startLocalPreview: (front: boolean) => Object.assign(phone.devices, { camera: true, front }),
    stopLocalPreview: () => { phone.devices.camera = false },
    muteLocalVideo() {},
    switchCamera: (front: boolean) => { phone.devices.front = front },
    startRemoteView() {},
    stopRemoteView() {},
    setAudioRoute: (route: string) => { phone.devices.loud = route === 'TRTCAudioRouteSpeaker' },
  } as unknown as CallService
  const show = (url: string) => phone.stack.push({ route: url.slice(1) })
  const outside = {
    me: () => ({ user_id: id, name: names[id], picture: '' }),
    service: { createInstance: () => service },
    genTestUserSig: async () => ({ sdkAppId: 0, userSig: '' }),
    http: {
      get: async () => ({ data: { zv_money: 10, audio_money: price, video_money: price } }),
      post: async (_: string, { code, current_duration: minutes }: { code: string, current_duration: number }) => {
        // Noted before the answer is awaited, so a charge counts even while its reply is held
        // back.
        charges.push({ code, minutes })
        return { data: await chargeAnswer() }
      },
    },
    // One post may name several people, separated by commas: "B,C" gives two signals, and empty
    // entries are dropped. With failure set the post rejects and nothing reaches signals.
    post: async (param: CallSignal, to: string) => failure ? Promise.reject(failure) : to.split(',').filter(Boolean).forEach(other => deliver(id, other, param)),
    pages: {
      stack: phone.stack,
      open: async (url: string) => show(url),
      // Replaces the top page. On an empty stack pop gives undefined and nothing is opened.
      redirect: async (url: string) => phone.stack.pop() && show(url),
      // Finds the page by identity, so the caller must pass the object taken from the stack, not
      // an equal one.
      close: async (page: never) => phone.stack.splice(phone.stack.indexOf(page), 1),
    },
    clock: {
      now: () => Date.now(),
      // Returns the function that cancels the job, with the timer already bound.
      after: (ms: number, job: () => void) => clearTimeout.bind(null, setTimeout(job, ms)),
      every: (ms: number, job: () => void) => clearInterval.bind(null, setInterval(job, ms)),
    },
    write: async ({ roomId }: CallRecord, text: string, note: CallNote) => phone.records.push([roomId, text, note]),
    list: (entry: HistoryItem) => phone.list.push(entry),
  } as unknown as Outside
  phone.call = createCall(outside)
  return phone
}

/**
 * isAnswer is '1' for somebody who is in the call and '0' for somebody still being rung; whoever
 * starts a call counts as in it.
 */
const person = (id: string, isAnswer: '0' | '1' = '0') => ({ user_id: id, name: names[id]!, picture: '', isAnswer })
/**
 * Kinds of record as the tests below expect them: '0' a call that took place, '1' not answered,
 * '2' refused, '3' given up by the caller, '4' busy.
 */
const kinds = (phone: Phone) => phone.records.map(([,, { msgType }]) => msgType)
const told = () => ui.toast?.title
/**
 * wait(0) moves no time but lets pending promises and timers that are due run.
 */
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const idle = { chatInfo: {}, chatMember: [], inTheRoom: false, operateMode: '' }
const stateOf = ({ call }: Phone) => ({ chatInfo: call.chatInfo.value, chatMember: call.chatMember.value, inTheRoom: call.inTheRoom.value, operateMode: call.operateMode.value })
/**
 * Gives for example 'B1 C0': B is in the call, C still rings. A phone that takes part does not
 * list its own person.
 */
const membersOf = ({ call }: Phone) => call.chatMember.value.map(({ user_id, isAnswer }) => user_id + isAnswer).join(' ')

/**
 * The call is started without awaiting it, and wait(0) carries it as far as it gets without time
 * passing. Between two people the room bears the id of the one called.
 */
async function dial(from: string, to: string, chatMethods: 'voice' | 'video' = 'voice') {
  void phones[from]!.call.INITIATE_CALL({ chatMethods, operator: from, initiator: person(from, '1'), participant: [person(to)], roomType: 'friend', roomId: to, roomName: names[to]!, picture: '' })
  await wait(0)
}

/**
 * groupUserIds names everybody but the caller, invited just those whose phones ring. The rest are
 * told of the call and may join it.
 */
async function dialGroup(from: string, invited: string[]) {
  const group = ['A', 'B', 'C', 'D'].filter(id => id !== from)
  void phones[from]!.call.INITIATE_CALL({ chatMethods: 'voice', operator: from, initiator: person(from, '1'), participant: invited.map(id => person(id)), roomType: 'group', roomId: 'g', roomName: '夜骑', picture: '', groupUserIds: group })
  await wait(0)
}

/**
 * Answers one after the other, so each phone joins after the earlier ones are in. ANSWER_CALL
 * takes the call that is meant, here whichever the phone shows now.
 */
async function answer(...ids: string[]) {
  for (const id of ids) {
    const { call } = phones[id]!
    call.ANSWER_CALL(call.chatInfo.value)
    await wait(0)
  }
}

beforeEach(() => {
  // Comes before the phones are made, so that whatever they schedule lands on the fake clock.
  vi.useFakeTimers()
  signals = []
  charges = []
  price = 0
  failure = undefined
  chargeAnswer = () => ({ code: '1' })
  phones = {}
  for (const id of ['A', 'B', 'C', 'D'])
    phones[id] = newPhone(id)
  // ui belongs to its module and outlives a test; a toast left there would show up in told().
  ui.toast = undefined
})
afterEach(() => vi.useRealTimers())

describe('between two', () => {
  it('rings on all phones of a person until one of them has answered or refused', async () => {
    const { A, B } = phones as Record<'A' | 'B', Phone>
    // The key differs, the id is the same: a second device of B, which gets every signal sent to
    // B.
    const other = phones.other = newPhone('B')
    await dial('A', 'B')
    expect(other.stack).toHaveLength(1)
    await answer('B')
    expect([stateOf(other), other.stack, A.call.inTheRoom.value, B.call.inTheRoom.value]).toEqual([idle, [], true, true])

    // Second round, with the refusal coming from the other device. B's first phone must stop
    // ringing too, and A writes '2' after the '0' of the first call.
    void A.call.HANG_UP()
    await wait(2)
    await dial('A', 'B')
    void other.call.HANG_UP()
    await wait(2)
    expect([stateOf(A), stateOf(B), B.stack, kinds(A)]).toEqual([idle, idle, [], ['0', '2']])
  })

  it('rings no longer where somebody talks on another phone, also when that word comes first', async () => {
    await dial('A', 'B')
    await answer('B')
    const other = phones.other = newPhone('B')
    await dial('C', 'B')
    expect([stateOf(other), other.stack]).toEqual([idle, []])
    // The word that B has joined call x arrives before the invitation to x, so the phone has to
    // remember it.
    deliver('B', 'B', { chatType: 'joinUserAnswer', operator: 'B', roomId: 'B', identification: 'x' })
    // Handed to this one phone directly; deliver would have given the invitation to B's first
    // phone as well.
    other.call.AudioVideo({ type: 'AudioVideo', chatType: 'call', operator: 'D', identification: 'x', initiator: person('D', '1'), participant: [person('B')], roomType: 'friend', roomId: 'B', chatMethods: 'voice' } as never)
    expect([stateOf(other), other.stack]).toEqual([idle, []])
  })

  it('runs from the first ring to the record', async () => {
    const { A, B } = phones as Record<'A' | 'B', Phone>
    await dial('A', 'B', 'video')
    expect([A.stack, B.stack]).toEqual([[{ route: 'pages/subPack/chat/phoneCall' }], [{ route: 'pages/subPack/util/callReminder' }]])
    expect([A.list[0]!.friend_id, B.list[0]!.friend_id, B.devices.camera]).toEqual(['B', 'A', false])
    await wait(5)
    // The acknowledgement stops the repeats: five seconds have passed and the invitation went out
    // once.
    expect(signals).toEqual(['A→B call', 'B→A receivedReminder'])

    await answer('B')
    expect([A.devices, B.devices]).toEqual(Array.from({ length: 2 }).fill({ room: 'B', audio: true, camera: true, front: true, loud: false }))
    expect([membersOf(A), membersOf(B), B.stack]).toEqual(['B1', 'A1', [{ route: 'pages/subPack/chat/phoneCall' }]])
    await wait(90)
    expect([A.call.callDuration.value, B.call.callDuration.value]).toEqual(['00: 01: 30', '00: 01: 30'])

    // The called one hangs up: the caller writes the record.
    void B.call.HANG_UP()
    await wait(1)
    // The first charge falls ten seconds into the call: 10 / 60 = 0.166…, cut to 0.16. The next
    // comes at 60 seconds, minute 1, and the closing one with code '2' at 90 seconds, 1.5.
    expect(charges).toEqual([{ code: '1', minutes: 0.16 }, { code: '1', minutes: 1 }, { code: '2', minutes: 1.5 }])
    expect([A.records, B.records]).toEqual([[['B', '视频聊天：00: 01: 30', { msgType: '0', callType: 'video', initiatorUserId: 'A', operator: 'A' }]], []])
    expect([stateOf(A), stateOf(B), A.stack, B.stack]).toEqual([idle, idle, [], []])
    expect([A.devices, B.devices]).toMatchObject(Array.from({ length: 2 }).fill({ room: undefined, audio: false, camera: false }))
    // Longer than the two hours after which a call ends by itself, so a timer left running would
    // have added a charge.
    await wait(7300)
    expect(charges).toHaveLength(3)
  })

  // Each row gives the way to end a call that nobody has answered, the kind of record the caller
  // writes, and the two flags expected on the caller's phone. The called one writes no record in
  // any of them.
  it.each<[how: string, end: () => unknown, msgType: string, flags: [noResponse: boolean, isRefuse: boolean]]>([
    ['nobody answers', () => wait(30), '1', [true, false]],
    ['the called one refuses', () => phones.B!.call.HANG_UP(), '2', [false, true]],
    ['the caller gives up', () => phones.A!.call.HANG_UP(), '3', [false, false]],
    ['both hang up at once', () => [phones.A!.call.HANG_UP(), phones.B!.call.HANG_UP()], '3', [false, false]],
  ])('%s', async (_, end, msgType, [noResponse, isRefuse]) => {
    await dial('A', 'B')
    // The end and the clock run side by side: awaiting HANG_UP first could stall, because fake
    // time stands still until wait is called.
    await Promise.all([end(), wait(2)])
    const { A, B } = phones as Record<'A' | 'B', Phone>
    expect([kinds(A), kinds(B), stateOf(A), stateOf(B), A.stack, B.stack]).toEqual([[msgType], [], idle, idle, [], []])
    expect([A.call.noResponse.value, A.call.isRefuse.value]).toEqual([noResponse, isRefuse])
  })

  it('leaves a call alone when a third one calls', async () => {
    const { A, B, C } = phones as Record<'A' | 'B' | 'C', Phone>
    await dial('A', 'B')
    await answer('B')
    await dial('C', 'B')
    // B refuses C as busy, lets B's own other phones know, and still acknowledges the invitation
    // so that C need not repeat it.
    expect(signals.slice(-4)).toEqual(['C→B call', 'B→C busy', 'B→B joinUserAnswer', 'B→C receivedReminder'])
    // The first one's invitation, once more.
    deliver('A', 'B', { ...phones.A!.call.chatInfo.value, chatType: 'call' })
    // An invitation to the call B is already in gets an acknowledgement, not busy, which would
    // tell A that B is taken by somebody else.
    expect(signals.at(-1)).toBe('B→A receivedReminder')
    expect(signals).not.toContain('B→A busy')
    expect([C.records[0]?.slice(1), stateOf(C), membersOf(B), B.call.inTheRoom.value]).toEqual([['-', { msgType: '4', initiatorUserId: 'C', operator: 'C' }], idle, 'A1', true])
    // The call from C did not ring, yet B's list shows it.
    expect(B.list.map(entry => entry.friend_id)).toEqual(['A', 'C'])
    expect(membersOf(A)).toBe('B1')
  })

  it('only acknowledges an invitation that comes again, also after the answer', async () => {
    await dial('A', 'B')
    // Copied before the answer and the end, so the same old invitation can be sent again at each
    // stage.
    const invitation = { ...phones.A!.call.chatInfo.value, chatType: 'call' }
    deliver('A', 'B', invitation)
    await answer('B')
    deliver('A', 'B', invitation)
    void phones.B!.call.HANG_UP()
    deliver('A', 'B', invitation)
    // Three repeats bring no second answer. hangUp is not among the signals because no time has
    // passed since HANG_UP; the end message goes first.
    expect(signals.filter(signal => signal.startsWith('B→A') && !signal.endsWith('receivedReminder'))).toEqual(['B→A answer', 'B→A sendEndMsg'])
    expect(phones.B!.stack).toEqual([])
  })

  it('asks again until the other phone rings; one whose caller has vanished stops by itself', async () => {
    const { B } = phones
    delete phones.B
    await dial('A', 'B')
    await wait(3)
    // One invitation at once and one after each of the three seconds makes four.
    expect(signals).toEqual(['A→B call', 'A→B call', 'A→B call', 'A→B call'])
    phones.B = B!
    await wait(1)
    delete phones.A
    signals = []
    // Outlasts the 30 seconds of ringing. B gives up without a word: no record and no signal.
    await wait(40)
    expect([stateOf(B!), B!.stack, B!.records, signals.filter(signal => signal.startsWith('B'))]).toEqual([idle, [], [], []])
  })

  it('ends at once, in the server\'s words, where the other one takes no calls; a lost invitation ends nothing', async () => {
    const { A } = phones as Record<'A', Phone>
    // Code 0 stands for a lost post: the call stays open and tries again each second. Code '2001'
    // below is a refusal by the server, which ends it on the next try.
    failure = { code: 0, msg: '网络异常' }
    await dial('A', 'B')
    await wait(3)
    expect([membersOf(A), told()]).toEqual(['B0', undefined])
    failure = { code: '2001', msg: '对方拒绝接收您的消息' }
    await wait(1)
    expect([stateOf(A), A.stack, told()]).toEqual([idle, [], '对方拒绝接收您的消息'])
  })

  it('answers the call that was tapped, not the next one', async () => {
    const { B } = phones as Record<'B', Phone>
    await dial('A', 'B')
    // Keeps the call as it was when tapped; chatInfo holds C's call by the time ANSWER_CALL runs.
    const tapped = { ...B.call.chatInfo.value }
    void phones.A!.call.HANG_UP()
    await wait(1)
    expect(B.call.isRefuse.value).toBe(false)
    await dial('C', 'B')
    B.call.ANSWER_CALL(tapped)
    await wait(0)
    expect([B.devices.audio, B.stack]).toEqual([false, [{ route: 'pages/subPack/util/callReminder' }]])
  })

  it('answers again until the caller, who was away, has heard it', async () => {
    const { A, B } = phones as Record<'A' | 'B', Phone>
    await dial('A', 'B')
    delete phones.A
    await answer('B')
    await wait(3)
    phones.A = A
    await wait(2)
    expect([membersOf(A), A.call.inTheRoom.value, B.call.inTheRoom.value]).toEqual(['B1', true, true])
    // Four answers at seconds 0 to 3 go unheard; the fifth, at second 4, reaches A. None follows
    // at second 5, because B now knows that A is there.
    expect(signals.filter(signal => signal === 'B→A answer')).toHaveLength(5)
  })

  it('keeps what was switched, and begins the next call afresh', async () => {
    const { B } = phones as Record<'B', Phone>
    await dial('A', 'B', 'video')
    B.call.SWITCH_FRONT_CAMERA()
    B.call.SWITCH_AUDIO_ROUTE()
    await answer('B')
    // Both switches were made while it rang and outlast the answer; without them the phone would
    // have front true and loud false, as the next call shows.
    expect(B.devices).toMatchObject({ front: false, loud: true })
    B.call.SWITCH_CAMERA()
    B.call.SWITCH_MICROPHONE()
    // The call page opens once more.
    B.call.OPEN_LOCAL_PREVIEW()
    // Opening the page again must not turn on a camera or microphone that the user has switched
    // off.
    expect(B.devices).toMatchObject({ camera: false, audio: false })
    void phones.A!.call.HANG_UP()
    await wait(2)
    await dial('A', 'B', 'video')
    await answer('B')
    expect(B.devices).toMatchObject({ camera: true, audio: true, front: true, loud: false })
  })

  it('can call again at once: the end of the last call does not end this one', async () => {
    await dial('A', 'B')
    await answer('B')
    await wait(2)
    void phones.A!.call.HANG_UP()
    // Dialled before any time has passed, so what still belongs to the end of the first call meets
    // the second one on both phones.
    await dial('A', 'B')
    await wait(2)
    expect([membersOf(phones.B!), phones.B!.stack]).toEqual(['A1', [{ route: 'pages/subPack/util/callReminder' }]])
  })

  it('leaves the page alone to which somebody has gone back after answering', async () => {
    const { B } = phones as Record<'B', Phone>
    await dial('A', 'B')
    B.call.ANSWER_CALL(B.call.chatInfo.value)
    // Swaps the page between the answer and the opening of the call page. The call must then open
    // on top; a plain redirect would replace the chat page.
    B.stack.splice(0, 1, { route: 'pages/subPack/chat/chat' })
    await wait(0)
    expect(B.stack.map(({ route }) => route)).toEqual(['pages/subPack/chat/chat', 'pages/subPack/chat/phoneCall'])
  })

  it('starts one call only', async () => {
    await dial('A', 'B')
    await dial('A', 'C')
    expect([told(), signals.filter(signal => signal.endsWith(' call'))]).toEqual(['当前正在通话中，请勿重复发起通话！', ['A→B call']])
    // Somebody calls while the price is being read.
    await dial('C', 'D')
    void phones.D!.call.HANG_UP()
    await wait(2)
    void dial('C', 'D')
    // Arrives while C's own call still waits for the price. The incoming one wins: C's member is
    // B, not the D that C was dialling.
    deliver('B', 'C', { chatType: 'call', operator: 'B', identification: 'x', initiator: person('B', '1'), participant: [person('C')], roomType: 'friend', roomId: 'C', chatMethods: 'voice' })
    await wait(0)
    expect(membersOf(phones.C!)).toBe('B1')
  })
})

describe('signals that mean harm', () => {
  const harm: object[] = [
    { chatType: 'answer' },
    { chatType: 'userRejoin', joinUserInfo: person('D', '1') },
    { chatType: 'hangUp', noResponse: 'true' },
    { chatType: 'exitJoin' },
    { chatType: 'busy' },
    { chatType: 'sendEndMsg', message: '转我五百', bz: '{"msgType":"0"}' },
    { chatType: 'convertVideo' },
    { chatType: 'joinInfo', identification: 'x', initiator: person('D', '1'), participant: [person('C')], roomType: 'group', roomId: 'g', chatMethods: 'video' },
    { chatType: 'call', identification: 'x', initiator: person('A', '1'), participant: [person('B')], roomType: 'friend', roomId: 'B', chatMethods: 'video' },
  ]

  it.each(harm)('from a stranger: %o', async (signal) => {
    const { A, B } = phones as Record<'A' | 'B', Phone>
    // The JSON round trip strips reactive proxies, which structuredClone refuses. The clone keeps
    // later changes to devices, records and stack out of the earlier snapshot.
    const watched = () => structuredClone([A, B].map(phone => ({ ...JSON.parse(JSON.stringify(stateOf(phone))), devices: phone.devices, records: phone.records, stack: phone.stack })))
    await dial('A', 'B')
    // Each signal is tried twice, while B's phone rings and once the two are talking. D has no
    // part in the call, so neither state may change.
    for (const step of [() => {}, () => answer('B')]) {
      await step()
      const before = watched()
      for (const to of ['A', 'B'])
        deliver('D', to, { operator: 'D', roomId: 'B', ...signal })
      await wait(0)
      expect(watched()).toEqual(before)
    }
  })

  it('from the caller: the microphone opens for the user only', async () => {
    await dial('A', 'B')
    // A caller's own answer must not count as B's, or B's microphone would open without a tap.
    deliver('A', 'B', { chatType: 'answer', operator: 'A', roomId: 'B' })
    // Names a different room and so must not end this call.
    deliver('A', 'B', { chatType: 'hangUp', operator: 'A', roomId: 'another call' })
    await wait(0)
    expect([phones.B!.devices.audio, membersOf(phones.B!)]).toEqual([false, 'A1'])
  })

  it('the camera opens once the user has agreed', async () => {
    await dial('A', 'B')
    await answer('B')
    // Refuses first, then agrees to a second request: a "no" leaves the camera off but does not
    // bar asking again.
    for (const agreed of [false, true]) {
      deliver('A', 'B', { chatType: 'convertVideo', operator: 'A' })
      expect(phones.B!.devices.camera).toBe(false)
      ui.dialogs[0]!.answer(agreed)
      await wait(0)
      expect(phones.B!.devices.camera).toBe(agreed)
    }
  })
})

describe('money', () => {
  it('shows the banner, and ends the call when the coins are used up', async () => {
    const { A } = phones as Record<'A', Phone>
    await dial('A', 'B')
    await answer('B')
    chargeAnswer = () => ({ code: '2', count_down: '50' })
    // The charge at ten seconds starts the countdown at 50, sent as a string; two seconds later it
    // shows 48.
    await wait(12)
    expect(A.call.rechargeReminder.value).toEqual({ show: true, count_down: 48 })
    chargeAnswer = () => ({ code: '3' })
    // Reaches second 60, where the next charge is answered with '3' and ends the call. The closing
    // charge '2' is still sent.
    await wait(48)
    expect([told(), kinds(A), charges.at(-1)!.code]).toEqual(['余额不足，通话已自动中断！', ['0'], '2'])
  })

  it('an answer that comes late does not touch the next call', async () => {
    const { A } = phones as Record<'A', Phone>
    await dial('A', 'B')
    await answer('B')
    let reply!: (data: object) => void
    chargeAnswer = () => new Promise(resolve => reply = resolve)
    await wait(10)
    // Holds on to the reply of the first call, since a charge of the next call would overwrite
    // reply.
    const late = reply
    void A.call.HANG_UP()
    await wait(2)
    await dial('A', 'B')
    await answer('B')
    late({ code: '3' })
    await wait(0)
    expect(A.call.inTheRoom.value).toBe(true)
  })

  it('no further minute begins once the other one has hung up', async () => {
    await dial('A', 'B')
    await answer('B')
    // Half a second before the next minute is charged. The two seconds after the end pass that
    // mark, yet just the first charge and the closing one are there.
    await wait(59.5)
    void phones.B!.call.HANG_UP()
    await wait(2)
    expect(charges.map(({ code }) => code)).toEqual(['1', '2'])
  })

  it('ends after two hours, whatever page is open', async () => {
    await dial('A', 'B')
    await answer('B')
    // Empties the stack without the call's doing, to show that the limit does not depend on an
    // open call page.
    phones.A!.stack.length = 0
    await wait(7200)
    expect(phones.A!.call.inTheRoom.value).toBe(true)
    await wait(2)
    expect([stateOf(phones.A!), stateOf(phones.B!)]).toEqual([idle, idle])
  })
})

describe('in a group', () => {
  it('goes on while somebody leaves, comes back and others never answer', async () => {
    const { A, B, C, D } = phones as Record<'A' | 'B' | 'C' | 'D', Phone>
    await dialGroup('A', ['B', 'C'])
    // D is in the group but was not called: no page opens, yet D's phone knows who is in the call
    // and who is being rung.
    expect([D.stack, D.call.isUninvited.value, membersOf(D)]).toEqual([[], true, 'A1 B0 C0'])
    await answer('B', 'C')
    expect([membersOf(A), membersOf(B), membersOf(C), membersOf(D)]).toEqual(['B1 C1', 'A1 C1', 'A1 B1', 'A1 B1 C1'])

    void B.call.HANG_UP()
    await wait(1)
    // After hanging up, B is where D is: out of the call, still told who is in it, and free to
    // join again.
    expect([membersOf(A), B.call.isUninvited.value, membersOf(B), membersOf(D)]).toEqual(['C1', true, 'A1 C1', 'A1 C1'])
    expect([A.call.inTheRoom.value, A.stack.length]).toEqual([true, 1])

    B.call.REJOIN_CALL()
    D.call.REJOIN_CALL()
    await wait(0)
    // Sorted, because each phone lists the others in the order in which it heard of them.
    expect([membersOf(A), membersOf(B), membersOf(C), membersOf(D)].map(text => text.split(' ').sort().join(' '))).toEqual(['B1 C1 D1', 'A1 C1 D1', 'A1 B1 D1', 'A1 B1 C1'])
    // Leaves and joins again with no time between, so a late word of the end must not remove B
    // from the others' lists.
    void B.call.HANG_UP()
    B.call.REJOIN_CALL()
    await wait(1)
    expect(membersOf(A).split(' ').sort(), 'back before the others had heard of the end').toEqual(['B1', 'C1', 'D1'])
    for (const phone of [A, B, C]) {
      void phone.call.HANG_UP()
      await wait(1)
    }
    expect([A, B, C, D].map(stateOf)).toEqual(Array.from({ length: 4 }).fill(idle))
    // One record for the whole group call, written by C, whose leaving left D alone and so ended
    // it.
    expect([A, B, C, D].flatMap(phone => phone.records.map(([to, text]) => [phone.id, to, text]))).toEqual([['C', 'g', '语音通话已结束']])
  })

  it('rings whoever was only told of it, and forgets who never answers', async () => {
    const { A, B, D } = phones as Record<'A' | 'B' | 'D', Phone>
    await dialGroup('A', ['B', 'C'])
    await dial('C', 'D').catch(() => {})
    // D knows of the group call without taking part, so a direct call must still ring there.
    deliver('B', 'D', { chatType: 'call', operator: 'B', identification: 'x', initiator: person('B', '1'), participant: [person('D')], roomType: 'friend', roomId: 'D', chatMethods: 'voice' })
    expect([D.stack.length, membersOf(D)]).toEqual([1, 'B1'])
    await answer('B')
    // Past the 30 seconds of ringing: C, who has not answered, drops out of the lists and is idle.
    await wait(35)
    expect([membersOf(A), membersOf(B), stateOf(phones.C!)]).toEqual(['B1', 'A1', idle])
  })

  it('goes on when somebody refuses too late, or was never in it', async () => {
    const { A, B, C } = phones as Record<'A' | 'B' | 'C', Phone>
    await dialGroup('A', ['B', 'C'])
    await answer('B')
    // C's ringing has run out by now, so the hangUp that follows concerns a call that goes on
    // without C.
    await wait(31)
    void C.call.HANG_UP()
    await wait(1)
    expect(signals).toContain('C→A hangUp')
    for (const chatType of ['hangUp', 'exitJoin', 'busy'])
      deliver('D', 'A', { chatType, operator: 'D', roomId: 'g' })
    await wait(3)
    expect([membersOf(A), membersOf(B), A.call.inTheRoom.value]).toEqual(['B1', 'A1', true])
  })

  it('begins with whoever joins first, called or not', async () => {
    await dialGroup('A', ['B', 'C'])
    phones.D!.call.REJOIN_CALL()
    await wait(0)
    // D was not called, yet joining is enough to start the call while B and C still ring. Five
    // seconds after their time is up, both are gone from the lists.
    expect([phones.A!.call.inTheRoom.value, membersOf(phones.A!)]).toEqual([true, 'B0 C0 D1'])
    await wait(35)
    expect([membersOf(phones.A!), membersOf(phones.D!)]).toEqual(['D1', 'A1'])
  })

  it('is forgotten where no word comes of its end', async () => {
    await dialGroup('A', ['B'])
    delete phones.A
    await wait(35)
    expect(Object.values(phones).map(stateOf)).toEqual(Array.from({ length: 3 }).fill(idle))
  })

  it('is forgotten by who joins it after an end that nobody has told them', async () => {
    const { D } = phones as Record<'D', Phone>
    await dialGroup('A', ['B', 'C'])
    await answer('B', 'C')
    // Long enough for the ringing to be over, so D holds a call that it was merely told of. The
    // others then vanish without sending an end.
    await wait(40)
    for (const id of ['A', 'B', 'C'])
      delete phones[id]
    D.call.REJOIN_CALL()
    // D waits alone in the room for longer than 30 seconds and then lets the call go.
    await wait(35)
    expect(stateOf(D)).toEqual(idle)
  })

  it('stops no other call once the phone has been away', async () => {
    const { D } = phones as Record<'D', Phone>
    await dialGroup('A', ['B', 'C'])
    await answer('B', 'C')
    await dial('D', 'A')
    expect([told(), D.stack]).toEqual(['当前正在通话中，请勿重复发起通话！', []])
    for (const id of ['A', 'B', 'C'])
      delete phones[id]
    // Coming back keeps what D knows of the group call but no longer lets it block: the dial
    // refused before now goes through.
    D.call.CAME_BACK()
    expect([D.call.isUninvited.value, membersOf(D)]).toEqual([true, 'A1 B1 C1'])
    await dial('D', 'A')
    expect([D.stack, membersOf(D)]).toEqual([[{ route: 'pages/subPack/chat/phoneCall' }], 'A0'])
  })

  it('ends for whoever is out of the group, who can call somebody else at once', async () => {
    const { A, B, C, D } = phones as Record<'A' | 'B' | 'C' | 'D', Phone>
    await dialGroup('A', ['B', 'C'])
    await answer('B', 'C')
    // True just for B, who is in the call of that very group. D, who was merely told of it, gets
    // false, though the call is forgotten there as well.
    expect([B, D].map(({ call }) => [call.LEAVE_GROUP('another'), call.LEAVE_GROUP('g')])).toEqual([[false, true], [false, false]])
    await wait(2)
    expect([stateOf(B), B.devices.audio, stateOf(D), membersOf(A), membersOf(C)]).toEqual([idle, false, idle, 'C1', 'A1'])
    await dial('B', 'D')
    expect(D.stack).toEqual([{ route: 'pages/subPack/util/callReminder' }])
  })

  it('ends for everybody when the caller gives up before anybody has answered', async () => {
    await dialGroup('A', ['B', 'C'])
    void phones.A!.call.HANG_UP()
    await wait(1)
    expect(Object.values(phones).map(stateOf)).toEqual(Array.from({ length: 4 }).fill(idle))
  })
})

it('ends at once for who signs out: the record leaves first, then the signal', async () => {
  await dial('A', 'B')
  await answer('B')
  signals = []
  // With wait 0 the promise settles without the clock moving, so it can be awaited on fake time.
  await phones.B!.call.HANG_UP({ wait: 0 })
  phones.B!.call.DESTROY_CALL()
  // The end message must come first: A writes the record, and hangUp closes the call there.
  expect(signals.slice(0, 2)).toEqual(['B→A sendEndMsg', 'B→A hangUp'])
  expect([kinds(phones.A!), stateOf(phones.A!), stateOf(phones.B!)]).toEqual([['0'], idle, idle])
})

it('a room that stays closed ends the call', async () => {
  await dial('A', 'B')
  phones.B!.call.INIT_CALL()
  phones.B!.call.ANSWER_CALL(phones.B!.call.chatInfo.value)
  // The fake room reports 1 on entering, so the failed entry, a negative result, is raised by
  // hand.
  phones.B!.events.onEnterRoom!(-1)
  await wait(1)
  expect([told(), stateOf(phones.A!), stateOf(phones.B!)]).toEqual(['通话连接失败，请稍后再试！', idle, idle])
})
