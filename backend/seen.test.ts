import type { Endpoint } from './handler'
import type { Member } from './world/people/people'
import { expect, it } from 'vitest'
import { contentKind } from '../contract'
import { Refusal } from './handler'
import { routes } from './routes'
import { circleOf } from './world/circles/circles'
import { newContent } from './world/content/content'
import { contents } from './world/content/contents'
import { keepBought } from './world/content/gates'
import { matchesIn } from './world/partners/lists'
import { personOf } from './world/people/people'

const beginning = '第一步先看脚下。'.repeat(30)
const author = '1003'
const readers = { guest: undefined, outsider: '1002', buyer: '1001', member: '1006', author }

type Call = (call: { user?: Member, params: object, token: string, origin: string }) => unknown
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
    const content = newContent({ id: `9${label_id}`, label_id: contentKind[label_id], room_id, user_id: author, title: label_id, ...about })
    contents.unshift(content)
    return content
  }
  const items = [
    publish('knowledge', '201', { money: '9.9', content: `${beginning}最后一步叫收尾` }),
    publish('modelCard', '201', { money: '9.9', introduction: '外拍', tel: '13955550001', wechat: 'paiwo_55550001' }),
    publish('share', '205', { content: `${beginning}暗号是向日葵`, files: [{ code: '2', url: 'film/inside.mp4' }] }),
  ]
  keepBought(items[0]!, readers.buyer, 990)
  keepBought(items[1]!, readers.buyer, 990)
  await ask('POST /live-chat/room-chat', author, { receiver_id: '205', message: '今晚换到三楼教室' })

  const subjects = [
    ...items.map(({ id, label_id, room_id }) => ({ id, sid: id, label_id, label: label_id, room_id })),
    ...['201', '205'].map(id => ({ id, sid: id, room_id: id, chatId: id, type: 'room' })),
    { id: author, user_id: author },
  ]
  const seen: Record<string, string[]> = {}
  for (const [who, user_id] of Object.entries(readers)) {
    const said = await readBy(user_id, ...subjects)
    seen[who] = ['收尾', '13955550001', 'paiwo_55550001', '向日葵', 'inside.mp4"', '三楼教室'].filter(secret => said.includes(secret))
    expect(said).toContain(beginning.slice(0, 20))
  }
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
  const hidden = others.filter(id => !circle.administrators.includes(id))
  const { list } = await ask('GET /circle/list', undefined, { suggest: '2', page: '1', num: '50' }) as { list: { id: string, member: { user_id: string }[] }[] }
  const { details } = await ask('GET /lug/details', undefined, { user_id: owner }) as { details: { circle_list: { list: typeof list } } }
  for (const rows of [list, details.circle_list.list])
    expect(rows.find(({ id }) => id === '201')!.member.map(({ user_id }) => user_id)).toEqual([owner, ...circle.administrators])
  const matches = JSON.stringify(matchesIn('201', personOf('1006')!, { matching: '1' }))
  expect(hidden.filter(id => matches.includes(`"${id}"`))).toEqual([])
})

it('people talk about what is there and what they may read', async () => {
  const comment = (id: string, label: string) => ask('POST /circle/idea-comments', '1002', { id, label, content: '好' })
  const { id } = contents.find(content => content.label_id === contentKind.knowledge && content.money === '9.9')!
  for (const [subject, label] of [[id, contentKind.knowledge], ['404', contentKind.share], ['404', ''], ['1', '99']] as const)
    await expect(async () => comment(subject, label)).rejects.toThrow(Refusal)
  await comment(contents.find(({ label_id }) => label_id === contentKind.video)!.id, contentKind.video)
})
