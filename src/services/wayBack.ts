import type { Conversation } from '@/store/modules/chat/current'
import { hasInjectionContext, inject, onBeforeUnmount, onMounted, reactive, watch } from 'vue'
import { isObject } from '@/common/tool/data'
import { IsBasicUrl } from '@/common/tool/media'
import { app } from '@/phone/app'
import { device } from '@/phone/device'
import { events } from '@/phone/events'
import { pageKey } from '@/phone/page'
import { holdsWords, pages } from '@/phone/pages'
import { secrets } from '@/phone/secrets'
import { toast } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

/**
 * Android may end the app while somebody is at the camera or in the album, and start it anew when they come back. Until
 * then it is written down where they were, and what they had written there.
 */
interface Left {
  user_id: string
  time: number
  url: string
  /** The address does not name it. */
  conversation?: Conversation
  form?: Record<string, unknown>
}

const NAME = 'left'
const LONGEST = 30 * 60_000
const CONVERSATION = 'pages/subPack/chat/chat'

/** By the id of their page. */
const forms = new Map<number, object>()
let left: Left | undefined

const mayEnd = !device.simulated && device.info().osName === 'android'
if (mayEnd)
  watch(() => app.isChoosing, isChoosing => void (isChoosing ? secrets.set(NAME, whatIsHere()) : secrets.remove(NAME)), { flush: 'sync' })
events.on('signedOut', () => left = undefined)

const me = () => String(useUserStore().userInfo.user_id ?? '')

function whatIsHere() {
  // A page that answers another one means nothing without it.
  const page = pages.stack.findLast(page => !page.style.overlay && !pages.isAsked(page))!
  // What the conversation was opened for has happened.
  const { sendActiveCard, bzObj, roomActiveId, matching, ...conversation } = useChatStore().currentData
  return JSON.stringify({
    user_id: me(),
    time: Date.now(),
    url: page.url,
    conversation: page.route === CONVERSATION ? conversation as Conversation : undefined,
    form: holdsWords(page) ? forms.get(page.id) as Left['form'] : undefined,
  } satisfies Left, withoutLocalFiles)
}

/** Files of this phone go with the app; those that have arrived are shown from the server. */
function withoutLocalFiles(_: string, value: unknown) {
  if (Array.isArray(value))
    return value.filter(entry => !isLocal(entry) || entry.url)
  return isLocal(value) ? { ...value, path: IsBasicUrl(value.url) } : value
}

const isLocal = (value: unknown): value is { path: string, url: string } => isObject(value) && String(value.path).startsWith('blob:')

/** At the start: opens what was open when the phone ended the app. */
export async function leadBack(): Promise<void> {
  const text = mayEnd && await secrets.get(NAME)
  if (!text)
    return
  void secrets.remove(NAME)
  const found: Left = JSON.parse(text)
  if (found.user_id !== me() || Date.now() - found.time > LONGEST)
    return
  left = found
  await (found.conversation ? useChatStore().openChatPage(found.conversation) : pages.open(found.url))
  toast('手机刚才关闭了应用，请重新拍摄或选择')
}

const pageHere = () => hasInjectionContext() ? inject(pageKey, undefined) : undefined

/** For a setup: what somebody had written on this page when the phone ended the app, until its form takes it. */
export function leftHere() {
  const { url, conversation, form } = left ?? {}
  return url === pageHere()?.url && (!conversation || useChatStore().isOpen(conversation.type, conversation.id)) ? form : undefined
}

/** What somebody writes into these fields comes back with its page, as soon as what the form begins with `isLoaded`. */
export function comesBack(fields: object, isLoaded: () => unknown = () => true) {
  const form = reactive(fields)
  const page = pageHere()
  if (page) {
    forms.set(page.id, form)
    onBeforeUnmount(() => forms.delete(page.id))
  }
  let written = leftHere()
  if (written) {
    left = undefined
    onMounted(() => watch(isLoaded, (loaded) => {
      if (loaded) {
        Object.assign(form, written)
        written = undefined
      }
    }, { immediate: true }))
  }
  return () => form
}
