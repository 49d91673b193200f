/*
 * Uses the app through nothing but the browser's accessibility tree: what is heard, where the
 * focus is and what can be pressed all come from there. listen wraps one phone in these senses and
 * actions, and the test walks with them through a circle, a booking, a birthday and a call, while
 * a second phone plays the other person. After a step the focus is checked first, because that is
 * where such a person goes on.
 */
import type { Phone } from './app'
import { formatDate2 } from '../src/common/tool/dates'
import { expect, test } from './app'
import { button, talkTo } from './steps'

const pressed = ['button', 'checkbox']

/** Somebody who sees nothing: they know what the browser tells a reader, and act on that. */
async function listen({ page }: Phone) {
  const devtools = await page.context().newCDPSession(page)
  // Read afresh on each call, since the tree changes with the page. Ignored nodes and the page's
  // root are left out, and so never count as focused.
  const nodes = async () => (await devtools.send('Accessibility.getFullAXTree')).nodes.filter(({ ignored, role }) => !ignored && role?.value !== 'RootWebArea').map(({ role, name, properties, backendDOMNodeId }) => ({
    role: String(role?.value),
    name: String(name?.value ?? ''),
    focused: properties?.some(({ name, value }) => name === 'focused' && value.value),
    backendNodeId: backendDOMNodeId,
  }))
  const names = async (of: string[]) => (await nodes()).filter(({ role }) => of.includes(role)).map(({ name }) => name)

  async function act(roles: string[], wanted: string, action: string) {
    // Waits until the name is there, then reads the tree again for the node, turns its id into the
    // page's own element and runs the action with that element as this.
    await expect.poll(() => names(roles)).toContain(wanted)
    const { backendNodeId } = (await nodes()).find(({ role, name }) => roles.includes(role) && name === wanted)!
    const { object: { objectId } } = await devtools.send('DOM.resolveNode', { backendNodeId })
    await devtools.send('Runtime.callFunctionOn', { objectId, functionDeclaration: `function () { ${action} }` })
  }

  return {
    /** Where they go on once something has opened or closed. */
    isAt: (name: string) => expect.poll(async () => (await nodes()).find(({ focused }) => focused)?.name).toBe(name),
    /** In this order. */
    hears: (...words: string[]) => expect.poll(async () => (await names(['StaticText'])).filter(name => words.includes(name))).toEqual(words),
    /** There is nothing else to press. */
    finds: (...buttons: string[]) => expect.poll(() => names(pressed)).toEqual(buttons),
    async press(...buttons: string[]) {
      // One after the other, as a button may appear only through the one before. The focus goes
      // along with the click, so that isAt can tell where it has moved.
      for (const name of buttons)
        await act(pressed, name, 'this.focus(); this.click()')
    },
    async write(text: string) {
      // insertText types into whatever has the focus, so the field must get it first.
      await act(['textbox'], '消息', 'this.focus()')
      await page.keyboard.insertText(text)
      await this.press('发送')
    },
  }
}

test('somebody who sees nothing follows a circle, talks there, books a partner, changes their birthday and takes a call', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  await talkTo(jie, '环湖骑行')
  const ear = await listen(phone)
  await phone.open()
  await ear.press('圈子')
  await ear.isAt('圈子')
  await ear.press('首页')
  await ear.isAt('首页')
  await ear.press('+ 关注', '进入')
  await ear.isAt('环湖骑行')
  await ear.write('大家好')
  await ear.hears('已发送')
  await ear.write('周日见')
  await ear.hears('大家好', '周日见')
  await jie.top.getByRole('textbox').fill('欢迎')
  await button(jie, '发送').click()
  await ear.hears('阿杰：')

  await phone.open('/pages/user/details?user_id=1002')
  await ear.isAt('阿杰')
  await ear.press('预约篮球，免费')
  await ear.isAt('确认订单')
  // The twelfth day from now. The button is named by weekday and date: getDay() 0 gives 周日, 6
  // gives 周六.
  const day = new Date(Date.now() + 12 * 24 * 3600 * 1000)
  await ear.press(`周${'日一二三四五六'[day.getDay()]} ${formatDate2(day, 'MM月dd日')}`, '14:00', '请选择地址')
  await ear.isAt('选择位置')
  await ear.press('确定')
  await ear.isAt('四川省成都市青羊区西御河街道天府广场')
  await ear.press('我已阅读并同意', '1h', '免费预约')
  await ear.isAt('已付意向金 ￥0.00元')

  await phone.open('/pages/subPack/util/account/personalInfo')
  await ear.isAt('用户信息')
  await ear.press('必填 生日')
  await ear.isAt('生日')
  // Once chosen, the year is read out under a new name, and is pressed again under that one.
  await ear.press('2000年', '已选中 2000年', '确认')
  await ear.isAt('必填 生日')
  // What was open before is heard as well.
  await phone.rests()
  await ear.press('必填 生日')
  await ear.isAt('生日')
  await ear.press('确认')
  await ear.press('下一步', '保存')
  await ear.hears('保存成功')

  await talkTo(jie, '小林')
  await button(jie, '通话').click()
  await jie.page.getByRole('dialog').getByRole('button', { name: '语音通话' }).click()
  await ear.isAt('阿杰')
  await ear.press('接听')
  await ear.isAt('温馨提示')
  // Only the notice can be pressed while it is open, not the call beneath it. Closing it brings
  // the focus back to the call.
  await ear.finds('空白处', '知道了')
  await ear.press('知道了')
  await ear.isAt('阿杰')
})
