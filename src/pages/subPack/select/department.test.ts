/*
 * Mounts the real page on small made-up stores, taps rows by their names and compares what the
 * page hands to `pages.answer`. Each case gives the query, the taps, the people already in or
 * chosen before, and the expected result. That result has three parts: folders with their people,
 * the people by themselves, and the number of buttons in the strip of chosen ones.
 */
import type { PickedPeople } from '@/services/pickers'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { pageKey } from '@/phone/page'
import { pages } from '@/phone/pages'
import { useChatStore } from '@/store/modules/chat'
import { useSelectStore } from '@/store/modules/select'
import department from './department.vue'

// Without sizes it would draw no rows.
vi.mock('virtua/vue', () => ({
  Virtualizer: ({ data }: { data: unknown[] }, { slots }: { slots: { default: (row: object) => unknown } }) => data.map(item => slots.default({ item })),
}))

/** 阿杰 and 小米 are friends and recent contacts, 苏苏 is only a contact; ids come as numbers or text. */
function people() {
  // Needs an active Pinia, so pick sets one before it calls this.
  const chat = useChatStore()
  const friend = (friend_id: string | number, name: string) => ({ friend_id, name, picture: '', friend_remark: '', status: '0' }) as never
  chat.friendList = [
    { id: '0', name: '我的好友', list: [friend('2', '阿杰'), friend('3', '小米')] },
    { id: '-1', name: '公司', list: [friend('9', '客服')] },
  ]
  // Ids 2 and 3 are numbers here and text in friendList, so a case with 阿杰 or 小米 also checks that
  // both forms count as one person. The names are found by id - 2: 4 gives 苏苏.
  chat.historyList = [2, 3, 4].map(id => ({ type: 'friend', friend_id: id, name: ['阿杰', '小米', '苏苏'][id - 2], picture: '' }) as never)
}

/** Taps on rows (the first with that name) and says what the caller hears. */
async function pick(query: object, taps: string[], { disabled = [] as string[], checked = [] as string[] } = {}) {
  // A new Pinia for each case keeps choices from leaking into the next. The app gets no Pinia of
  // its own and falls back on this one.
  setActivePinia(createPinia())
  people()
  useSelectStore().setDisabledDepartment(disabled)
  useSelectStore().setDefaultDepartment(checked.map(user_id => ({ user_id })))
  const answer = vi.spyOn(pages, 'answer').mockResolvedValue(true as never)
  const place = document.createElement('div')
  const app = createApp(department)
  app.provide(pageKey, { query: { friend: '1', ...query }, listeners: {}, backHandlers: new Set() } as never)
  app.mount(place)
  for (const name of [...taps, '确定']) {
    // A labelled row is tapped on the button inside it, or on itself if it has none. Without such
    // a row the name is taken as the text of a button, as may happen with '确定'.
    const row = place.querySelector(`[aria-label="${name}"]`)
    const button = row?.querySelector('button') ?? row ?? [...place.querySelectorAll('button')].find(button => button.textContent.trim() === name)
    ;(button as HTMLElement).click()
    // The next tap has to find the page as this one left it.
    await nextTick()
  }
  // Counted before unmounting, which empties the place.
  const strip = place.querySelectorAll('[aria-label="已选择"] button').length
  app.unmount()
  const { folders, people: chosen } = answer.mock.lastCall![1] as PickedPeople
  return [folders.map(({ department, personnel }) => [department, ...personnel.map(({ name }) => name)].join(' ')).join(', '), chosen.map(({ name }) => name).join(' '), strip]
}

it.each<[string, object, string[], object, unknown[]]>([
  ['somebody in two folders is one person', {}, ['阿杰'], {}, ['我的好友 阿杰, 最近联系 阿杰', '阿杰', 1]],
  ['a contact stays when a friend comes and goes', {}, ['苏苏', '阿杰', '阿杰'], {}, ['最近联系 苏苏', '苏苏', 1]],
  ['a whole folder, but for those who are in already', {}, ['最近联系'], { disabled: ['3'] }, ['我的好友 阿杰, 最近联系 阿杰 苏苏', '阿杰 苏苏', 2]],
  ['those who were chosen before', {}, [], { checked: ['4', '3'], disabled: ['3'] }, ['最近联系 苏苏', '苏苏', 1]],
  ['one person', { mode: 'radio' }, ['阿杰', '小米'], {}, ['我的好友 小米', '小米', 1]],
  ['one person, and then nobody', { mode: 'radio' }, ['阿杰', '阿杰'], {}, ['我的好友', '', 0]],
  ['folders', { mode: 'group' }, ['最近联系(已有成员3人)'], {}, ['最近联系', '', 0]],
  ['one folder', { mode: 'radioGroup' }, ['最近联系(已有成员3人)', '我的好友(已有成员2人)'], {}, ['我的好友', '', 0]],
  ['nobody is there', { friend: '' }, [], {}, ['', '', 0]],
])('%s', async (_, query, taps, given, result) => {
  expect(await pick(query, taps, given)).toEqual(result)
})
