/*
 * Mounts the settings page over a stubbed server and compares what it offers to a member, an
 * administrator and an owner, in a group and in a circle. `open` signs a person in, sets the
 * answers and mounts the page; `see` waits for its rows, reads rows and faces, and unmounts it.
 * The table then gives the expected result for each role.
 */
import type { Gathering } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { server } from '@/common/api/testing'
import { pageKey } from '@/phone/page'
import { useUserStore } from '@/store/modules/user'
import settings from './set-up.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const people = (count: number) => Array.from({ length: count }, (_, index) => ({ user_id: index + 1, name: `成员${index + 1}`, picture: '' }))

function open(type: Gathering, user_id: string, members: unknown) {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id })
  // Both addresses get the same answer, so one helper serves groups and circles. A rejected
  // promise passed as `members` makes the load fail instead.
  server.answers = { '/live-chat/group-members': members, '/live-chat/room-members': members }
  const place = document.createElement('div')
  const app = createApp(settings)
  app.provide(pageKey, { query: { id: '7', type }, listeners: {}, backHandlers: new Set() } as never)
  app.mount(place)
  return { place, close: () => app.unmount() }
}

/** What somebody sees in a group or circle of which 1 is the owner and 2 the administrator: its rows, and the faces above them. */
async function see(type: Gathering, user_id: string, count: number) {
  const { place, close } = open(type, user_id, { sql: people(count), master_id: 1, administrators: [{ user_id: 2 }], group_name: '夜骑', group_number: '7' })
  // The shortest expected list, that of a circle's member, has 8 rows, so more than 7 means that
  // the list has come.
  await vi.waitFor(() => expect(place.querySelectorAll('.zv-row').length).toBeGreaterThan(7))
  await new Promise(resolve => setTimeout(resolve))
  const rows = [...place.querySelectorAll('.zv-row .title')].map(title => title.textContent).join(' ')
  // Buttons with an `aria-label`, like the one that adds members, are no faces and are not
  // counted.
  const faces = [place.querySelectorAll('li button:not([aria-label])').length, !!place.querySelector('[aria-label="添加成员"]'), place.textContent.includes('查看更多群成员')]
  close()
  return [rows, ...faces]
}

// A group shows 15 places, and the button for adding takes one. With 15 people a member sees 15
// faces and no link to more; the owner sees 14, the button and the link.
it.each<[string, Gathering, string, number, unknown[]]>([
  ['a member of a group', 'group', '3', 15, ['群号 群名称 群备注 群公告 查看聊天内容 设置当前聊天背景 内容循环发布 投诉 清空聊天记录 退出该群', 15, false, false]],
  ['a member of a larger group', 'group', '3', 16, ['群号 群名称 群备注 群公告 查看聊天内容 设置当前聊天背景 内容循环发布 投诉 清空聊天记录 退出该群', 15, false, true]],
  ['the administrator of a group', 'group', '2', 14, ['群号 群名称 群备注 群公告 成员管理 查看聊天内容 设置当前聊天背景 禁言 内容循环发布 投诉 清空聊天记录 退出该群', 14, true, false]],
  ['the owner of a larger group', 'group', '1', 15, ['群号 群名称 群备注 群公告 管理员 查看聊天内容 设置当前聊天背景 禁言 内容循环发布 分成比例设置 投诉 清空聊天记录 解散该群', 14, true, true]],
  ['a member of a circle', 'room', '3', 20, ['圈子备注 圈子公告 查看聊天内容 设置当前聊天背景 内容循环发布 投诉 清空聊天记录 取消关注', 0, false, false]],
  ['the administrator of a circle', 'room', '2', 20, ['圈子备注 圈子公告 查看聊天内容 设置当前聊天背景 禁言 内容循环发布 投诉 清空聊天记录 取消关注', 0, false, false]],
  ['the owner of a circle', 'room', '1', 20, ['圈子备注 圈子公告 成员隐藏 圈子封面 管理员 圈子转让 查看聊天内容 设置当前聊天背景 禁言 修改基本信息 内容循环发布 分成比例设置 投诉 清空聊天记录 解散圈子', 0, false, false]],
])('offers %s what is theirs', async (_, type, user_id, count, seen) => {
  expect(await see(type, user_id, count)).toEqual(seen)
})

it('does not take its owner for a member when it could not load', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const { place, close } = open('group', '1', Promise.reject(new Error('offline')))
  // The offer to load again shows that the failure has arrived; looking for the missing row
  // earlier would prove nothing.
  await vi.waitFor(() => expect(place.textContent).toContain('重新加载'))
  expect(place.textContent).not.toContain('退出该群')
  close()
})
