import type { Locator } from '@playwright/test'
import type { Phone } from './app'
import { Buffer } from 'node:buffer'
import { expect } from './app'

/** What people do and see in most tests. */
export const button = (phone: Phone, name: string | RegExp) => phone.top.getByRole('button', { name, exact: true })

/** The app says it in passing, or in a question. */
export const told = (phone: Phone, text: string | RegExp) => expect(phone.page.locator('[role=status], [role=alertdialog], [role=dialog]').filter({ hasText: text }).last()).toBeVisible()

/** The forms that have gone to a path. */
export const sent = async (phone: Phone, path: string) => (await phone.requests(path)).filter(({ method }) => method === 'POST').map(({ fields }) => fields)

/** The page, or what lies over it: a sheet, a wheel, a question. */
export const screen = (phone: Phone) => phone.top.or(phone.page.getByRole('dialog')).or(phone.page.getByRole('alertdialog')).filter({ visible: true }).last()

/** Words to tap, or a field with what is written into it. */
export type Step = string | [field: string, text: string]

export async function go(phone: Phone, ...steps: Step[]) {
  for (const step of steps) {
    // A tap on a sheet that still rises, or on one that goes, is lost.
    await expect(phone.page.locator('.van-popup[class*="-active"], .overlay[class*="-active"]')).toHaveCount(0)
    if (typeof step === 'string') {
      const named = (role: 'button' | 'radio' | 'checkbox') => screen(phone).getByRole(role, { name: step, exact: true })
      await named('button').or(named('radio')).or(named('checkbox')).last().click()
    }
    else {
      await screen(phone).getByPlaceholder(step[0]).or(screen(phone).getByLabel(step[0], { exact: true })).last().fill(step[1])
    }
  }
}

/** Into a conversation, by its name. */
export async function talkTo(phone: Phone, name: string) {
  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ has: phone.page.getByText(name, { exact: true }) }).first().click()
  await phone.shows('pages/subPack/chat/chat')
}

/** From the conversations to the contacts. What moves on while it is tapped gets scrolled by the test, which would turn back. */
export async function contacts(phone: Phone) {
  await button(phone, '通讯录').click()
  await expect.poll(() => phone.top.locator('.pager').evaluate(({ scrollLeft, clientWidth }) => scrollLeft / clientWidth)).toBe(1)
}

/** Goes on in a field with a word that the keyboard still puts together. */
export async function spell(phone: Phone, word: string) {
  const keys = await phone.page.context().newCDPSession(phone.page)
  await keys.send('Input.imeSetComposition', { text: word, selectionStart: word.length, selectionEnd: word.length })
}

/** Android's. */
export const backKey = (phone: Phone) => phone.page.evaluate(() => window.phone.backKey())

const types: Record<string, string> = { png: 'image/png', mp4: 'video/mp4', avi: 'video/avi', mov: 'video/quicktime' }

/** The smallest picture, or what passes for a film. */
export function file(name = 'a.png') {
  return {
    name,
    mimeType: types[name.split('.').at(-1)!]!,
    buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64'),
  }
}

/** From the album, as soon as the app asks where files come from. */
export async function fromAlbum(phone: Phone, ...files: { name: string, mimeType: string, buffer: Buffer }[]) {
  const chooser = phone.page.waitForEvent('filechooser')
  await phone.page.getByText('从手机相册选择').click()
  await (await chooser).setFiles(files)
}

/** A form asks for patience until its files are through. */
export function confirmFiles(form: Locator) {
  return expect(async () => {
    if (await form.isVisible())
      await form.getByRole('button', { name: '确定' }).click()
    await expect(form).toBeHidden({ timeout: 2000 })
  }).toPass()
}
