/*
 * Calls the route handlers directly, without HTTP, signature or login, and checks who can read
 * what. The first test publishes items with secrets in them, then collects what five kinds of
 * reader get from the GET routes and looks for the secrets in that text. The others check single
 * rules: hidden members, visitors of a circle, numbers for sale and comments. All of them change
 * the same world, so what one test adds is still there for the next.
 */
import type { Endpoint } from './handler'
import type { Member } from './world/people/people'
import { expect, it } from 'vitest'
import { contentKind, messageKind } from '../contract'
import { Refusal } from './handler'
import { routes } from './routes'
import { messages, portrait } from './world/chat/chats'
import { circleOf } from './world/circles/circles'
import { newContent } from './world/content/content'
import { contents } from './world/content/contents'
import { keepBought } from './world/content/gates'
import { matchesIn } from './world/partners/lists'
import { personOf } from './world/people/people'

/**
 * 8 characters 30 times make 240. Secrets are put behind this text, so that a reader who gets just
 * the opening of an item does not meet them.
 */
const beginning = '第一步先看脚下。'.repeat(30)
const author = '1003'
const readers = { guest: undefined, outsider: '1002', buyer: '1001', member: '1006', author }

type Call = (call: { user?: Member, params: object, token: string, origin: string }) => unknown
/**
 * Handlers are called as they are, so a refusal arrives here as a thrown Refusal and not as a
 * reply with a code. Without a user_id the caller is a guest.
 */
function ask(endpoint: string, user_id: string | undefined, params: object) {
  return (routes[endpoint as Endpoint] as Call)({ user: user_id ? personOf(user_id) : undefined, params, token: '', origin: '' })
}

/** All that somebody can read about an item, a circle and a person, wherever it stands. */
async function readBy(user_id: string | undefined, ...subjects: object[]) {
  let said = ''
  for (const endpoint of Object.keys(routes).filter(name => name.startsWith('GET '))) {
    for (const subject of subjects) {
      for (const code of ['', '1', '2', 'room']) {
        try {
          // += reads said before the await, so the calls have to run one by one; side by side they
          // would overwrite each other's text.
          said += JSON.stringify(await ask(endpoint, user_id, { page: '1', num: '500', suggest: '2', city: '', code, ...subject }))
        }
        catch (reason) {
          // Not every endpoint is for everybody, or for this.
          if (!(reason instanceof Refusal) && !(reason instanceof TypeError))
            throw reason
        }
      }
    }
  }
  return said
}

it('what is locked, said inside or sold stands nowhere but where it belongs', async () => {
  const publish = (label_id: keyof typeof contentKind, room_id: string, about: object) => {
    // The id is built from the name of the kind, as in '9knowledge', and about comes last so that
    // it can override the fields before it.
    const content = newContent({ id: `9${label_id}`, label_id: contentKind[label_id], room_id, user_id: author, title: label_id, ...about })
    contents.unshift(content)
    return content
  }
  const items = [
    publish('knowledge', '201', { money: '9.9', content: `${beginning}最后一步叫收尾` }),
    publish('modelCard', '201', { money: '9.9', introduction: '外拍', tel: '13955550001', wechat: 'paiwo_55550001' }),
    publish('share', '205', { content: `${beginning}暗号是向日葵`, files: [{ code: '2', url: 'film/inside.mp4' }] }),
    publish('activity', '205', { content: `${beginning}暗号是向日葵`, illustrations: [{ code: '2', url: 'film/inside.mp4' }], frequency: '4' }),
    publish('love', '205', { content: `${beginning}暗号是向日葵`, files: [{ code: '2', url: 'film/inside.mp4' }] }),
  ]
  // 990 is the price of 9.9 in cents.
  keepBought(items[0]!, readers.buyer, 990)
  keepBought(items[1]!, readers.buyer, 990)
  await ask('POST /live-chat/room-chat', author, { receiver_id: '205', message: '今晚换到三楼教室' })

  // The same id is given under several names, because the routes do not agree on what they call
  // it.
  const subjects = [
    ...items.map(({ id, label_id, room_id }) => ({ id, sid: id, label_id, label: label_id, room_id })),
    ...['201', '205'].map(id => ({ id, sid: id, room_id: id, chatId: id, type: 'room' })),
    { id: author, user_id: author },
  ]
  const seen: Record<string, string[]> = {}
  for (const [who, user_id] of Object.entries(readers)) {
    const said = await readBy(user_id, ...subjects)
    // The quote after inside.mp4 counts the film just where its address ends there; an address
    // that goes on after .mp4, as that of a snapshot does, is no match.
    seen[who] = ['收尾', '13955550001', 'paiwo_55550001', '向日葵', 'inside.mp4"', '三楼教室'].filter(secret => said.includes(secret))
    // Everybody must have read the open beginning, or an empty list of secrets could merely mean
    // that nothing was answered.
    expect(said).toContain(beginning.slice(0, 20))
  }
  // Buying opens the two paid items but not circle 205, and membership of 205 opens its items and
  // chat but not what is sold. Only the author has both.
  expect(seen).toEqual({
    guest: [],
    outsider: [],
    buyer: ['收尾', '13955550001', 'paiwo_55550001'],
    member: ['向日葵', 'inside.mp4"', '三楼教室'],
    author: ['收尾', '13955550001', 'paiwo_55550001', '向日葵', 'inside.mp4"', '三楼教室'],
  })
})

it('hidden members stay hidden on every list of circles and of their people', async () => {
  const circle = circleOf('201')!
  circle.blurred_avatar = '1'
  const [owner, ...others] = circle.members
  // Neither the owner, who is the first member, nor an administrator: these are the people that a
  // circle with blurred avatars may not show.
  const hidden = others.filter(id => !circle.administrators.includes(id))
  const { list } = await ask('GET /circle/list', undefined, { suggest: '2', page: '1', num: '50' }) as { list: { id: string, member: { user_id: string }[] }[] }
  const { details } = await ask('GET /lug/details', undefined, { user_id: owner }) as { details: { circle_list: { list: typeof list } } }
  // Both lists must hold exactly the owner and then the administrators, in this order.
  for (const rows of [list, details.circle_list.list])
    expect(rows.find(({ id }) => id === '201')!.member.map(({ user_id }) => user_id)).toEqual([owner, ...circle.administrators])
  const faces = JSON.stringify(portrait('room', '201', '1006'))
  // 1006 is the one looking and may see their own face. The quotes around the address keep it from
  // matching inside a longer one.
  expect(hidden.filter(id => id !== '1006' && faces.includes(`"${personOf(id)!.picture}"`))).toEqual([])
  const matches = JSON.stringify(matchesIn('201', personOf('1006')!, { matching: '1' }))
  expect(hidden.filter(id => matches.includes(`"${id}"`))).toEqual([])
})

it('visitors read what a circle shows them, and find nothing else by searching', async () => {
  const [owner, visitor] = [circleOf('207')!.members[0]!, '1002']
  await ask('POST /live-chat/room-chat', owner, { receiver_id: '207', message: '钥匙在门垫下' })
  // Relies on the message just sent being the last one in messages.
  await ask('POST /live-chat/message-top', owner, { code: '1', sid: '207', mess_id: messages.at(-1)!.id })
  await ask('POST /live-chat/notice', owner, { code: '1', sid: '207', type: '2', content: '钥匙换了地方' })
  const record = (reader: string) => ask('GET /live-chat/chat-record', reader, { id: '207', code: 'room', page: '1', num: '20' })
  // The owner does find the words, so the empty fields of the visitor below are the rule at work
  // and not a failed setup.
  expect(JSON.stringify(await record(owner)).match(/钥匙/g)).toHaveLength(2)
  expect(await record(visitor)).toMatchObject({ is_member: 'no', mess_top: '', notice: '' })

  // The searched word stands behind the 240 open characters. A hit would tell a visitor what the
  // closed part says, even if the text itself were left out.
  contents.unshift(newContent({ id: '999', label_id: contentKind.activity, room_id: '205', user_id: author, title: '小课', content: `${beginning}收尾时拉伸髂腰肌`, frequency: '4' }))
  const found = async (reader: string) => (await ask('GET /lug-activity/list', reader, { keyword: '髂腰肌' }) as { list: object[] }).list.length
  expect([await found(visitor), await found(readers.member)]).toEqual([0, 1])
})

it('a number that somebody sells cannot be passed on', async () => {
  await ask('POST /live-chat/room-chat', '1001', { receiver_id: '201', message: '[微信号]', status: messageKind.weChat, bz: JSON.stringify({ wechat: 'lin_577', money: '5' }) })
  // ask is not async, so a handler that throws at once would do so before expect has a promise to
  // look at. The async arrow turns both cases into a rejection.
  await expect(async () => ask('POST /live-chat/send-card-information', '1008', { message_id: messages.at(-1)!.id, receiver_id: '1001' })).rejects.toThrow(Refusal)
})

it('people talk about what is there and what they may read', async () => {
  const comment = (id: string, label: string) => ask('POST /circle/idea-comments', '1002', { id, label, content: '好' })
  // Finds a paid item by its price, 9.9, such as the one that the first test put in front.
  const { id } = contents.find(content => content.label_id === contentKind.knowledge && content.money === '9.9')!
  const locked = await ask('POST /circle/idea-comments', author, { id, label: contentKind.knowledge, content: '欢迎提问' }) as { data: { id: string } }
  // 1002 has not bought the item, so the author's comment on it may not be answered through either
  // route.
  for (const path of ['circle/idea-comments-reply', 'dynamic/dynamic-comment-reply'])
    await expect(async () => ask(`POST /${path}`, '1002', { id: locked.data.id, content: '好' }), path).rejects.toThrow(Refusal)
  // A locked item, an id that does not exist, an empty label and an unknown label.
  for (const [subject, label] of [[id, contentKind.knowledge], ['404', contentKind.share], ['404', ''], ['1', '99']] as const)
    await expect(async () => comment(subject, label)).rejects.toThrow(Refusal)
  // The counterpart of the refusals: an open video takes a comment, and a Refusal here would fail
  // the test.
  await comment(contents.find(({ label_id }) => label_id === contentKind.video)!.id, contentKind.video)
})
