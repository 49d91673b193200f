/*
 * Checks the words for WeChat: renamed kinds, massage by its type, and '活动' for an unknown kind.
 */
import { expect, it } from 'vitest'
import { shareText } from './share'

it.each([['1', '活动:周六'], ['5', '约单:周六'], ['11', '热聊:周六'], ['15', '按摩:肩颈'], ['99', '信息:周六'], ['', '活动:周六']])('tells what kind %s is outside the app', (label_id, words) => {
  expect(shareText({ label_id, title: '周六', type_str: '肩颈' })).toBe(`我正在使用ZolvanAPP发布${words}，快来和我一起吧~~~`)
})
