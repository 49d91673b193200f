/*
 * Expected parts are joined by spaces, so a missing province leaves a space in front.
 */
import { expect, it } from 'vitest'
import { partsOfAddress } from './address'

it.each([
  ['四川省成都市武侯区玉林路', '四川省 成都市 武侯区'],
  ['山东省济南市市中区经十路', '山东省 济南市 市中区'],
  ['北京市朝阳区工人体育场北路', ' 北京市 朝阳区'],
  ['浙江省湖州市安吉县', '浙江省 湖州市 '],
  ['', '  '],
])('%s', (address, parts) => {
  expect(Object.values(partsOfAddress(address)).join(' ')).toBe(parts)
})
