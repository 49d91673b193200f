/*
 * Runs the app against answers rewritten on their way to the page, in shapes a less tidy server
 * might send. A row of `servers` is a name and a chain of changes; `changed` applies the chain
 * throughout an answer, and `changeAnswers` hooks it into the page's requests. The same walk
 * through the app is then played for each row, and a last test strips or zeroes single fields.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './app'

/**
 * Called on values of every kind, so a change hands back untouched what it is not about.
 */
type Change = (value: unknown) => unknown

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)
const isUnset = (value: unknown) => value === '' || value === null
const isEmpty = (value: unknown) => Array.isArray(value) && !value.length

/**
 * '1002' becomes 1002, while '007', '38.00' and '' stay text. Fifteen digits are the limit because
 * every such number is still exact in JavaScript.
 */
const numbers: Change = value => typeof value === 'string' && /^(?:0|[1-9]\d{0,14})$/.test(value) ? Number(value) : value
const nullRows: Change = value => Array.isArray(value) ? [null, ...value] : value
/**
 * Drops only '' and null; 0 and false stay.
 */
const left = (record: object) => Object.fromEntries(Object.entries(record).filter(([, value]) => !isUnset(value)))

/** How servers write what the local one writes neatly. */
const servers: [name: string, ...changes: Change[]][] = [
  ['codes as numbers, rows of null, empty lists as text, and leaves out the rest', value => isRecord(value) ? left(value) : value, value => isEmpty(value) ? '' : value, nullRows, numbers],
  ['0 for what is not set, and empty lists as records', value => isUnset(value) ? 0 : value, value => isEmpty(value) ? {} : value, numbers],
]

/**
 * Works from the inside out: fields and rows are changed before the record or list that holds
 * them. With the second row of `servers`, { a: '', b: [], c: '5' } becomes { a: 0, b: {}, c: 5 }.
 */
function changed(value: unknown, changes: Change[]): unknown {
  const inner = Array.isArray(value)
    ? value.map(row => changed(row, changes))
    : isRecord(value) ? Object.fromEntries(Object.entries(value).map(([name, field]) => [name, changed(field, changes)])) : value
  // Each change gets the result of the one before, so order counts: after `nullRows` an empty list
  // would be [null] and no longer empty.
  return changes.reduce((result, change) => change(result), inner)
}

async function changeAnswers(page: Page, changes: Change[]) {
  // Catches only what this page sends; requests made by the test itself keep their plain answers.
  // Status, headers and the fields beside `data` stay as they were.
  await page.route('**/api/**', async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    await route.fulfill({ response, json: { ...reply, data: changed(reply.data, changes) } })
  })
}

for (const [name, ...changes] of servers) {
  test(`people get on with a server that writes ${name}`, async ({ phone }) => {
    const { top } = phone
    const button = (text: string) => top.getByRole('button', { name: text, exact: true })
    // The wait for the text comes first, since the second check would pass at once on a page that
    // is still blank.
    const reads = async (text: string) => {
      await expect(top).toContainText(text)
      await expect(top).not.toContainText(/undefined|null|NaN|\[object/)
    }
    await phone.signIn()
    await changeAnswers(phone.page, changes)

    await phone.open()
    await reads('周三羽毛球夜场')
    await top.getByRole('navigation').getByText('消息').click()
    await reads('阿杰')
    await top.getByText('阿杰', { exact: true }).click()
    await top.getByRole('textbox', { name: '消息' }).fill('七点见')
    await button('发送').click()
    await reads('七点见')

    await phone.open('/pages/subPack/order/index')
    await reads('是否确认前往赴约？')
    await button('确认赴约').click()
    await phone.page.getByRole('button', { name: '确定', exact: true }).last().click()
    await expect(button('确认赴约')).toHaveCount(0)
    await reads('等待对方支付尾款')

    await phone.open('/pages/user/details?user_id=1001')
    await reads('小林')
  })
}

test('pages stand on as little as a server has to say', async ({ phone }) => {
  const { top } = phone
  const button = (text: string) => top.getByRole('button', { name: text, exact: true })
  await phone.signIn()
  // Set only where an answer already has the field. An undefined title vanishes in JSON, so {
  // title: 'x', sex: 1 } arrives as { sex: 0 }.
  const least = { title: undefined, sex: 0, real_person: '0', previous_issue: '0', next_issue: '0' }
  await changeAnswers(phone.page, [value => isRecord(value) ? { ...value, ...Object.fromEntries(Object.entries(least).filter(([name]) => name in value)) } : value])

  await phone.open('/pages/subPack/chat/room/love?id=5052')
  await expect(button('联系TA')).toBeVisible()
  await phone.open('/pages/subPack/chat/room/makeOrder?id=5002&code=6')
  await expect(button('立即私聊')).toBeVisible()
  await expect(top).not.toContainText(/[上下]一期/)
  await phone.open('/pages/subPack/pair/voice?callType=voice')
  await expect(button('立即通话')).toBeVisible()
  await expect(top).not.toContainText('真人')

  await phone.open('/pages/subPack/order/appointmentCoach?id=1003')
  // Days of the next month lie ahead whenever the test runs.
  await button('下个月').click()
  await top.getByRole('button', { name: /^周二/ }).nth(1).click()
  await top.getByRole('button', { name: '18:00 - 18:30' }).click()
  await button('上门教学').click()
  await button('立即预约').click()
  await button('提交订单').click()
  await phone.shows('pages/subPack/order/payOrder')
})
