import type { ChatType, UserInfo } from '@contract'
import type { ChatMessage } from './chat/message'
import type { FrontOption, Permissions } from './preferences'
import { storage } from '@/phone/storage'
import { isObject } from './tool/data'

export interface Draft { content: string }

function stored<T>(key: string) {
  return {
    set: (value: T) => storage.set(key, value),
    /** '' when nothing is stored. */
    get: (): T | '' => storage.get<T>(key),
    clear: () => storage.remove(key),
  }
}

export const token = stored<string>('token')
export const userInfo = stored<Partial<UserInfo>>('userInfo')
export const accountPhone = stored<string>('accountPhone')
/** From a file's path on the server to its saved copy on the phone. */
export const chatDownloadFileSaveList = stored<Record<string, string>>('chatDownloadFileSaveList')
export const systemPermissions = stored<Permissions>('systemPermissions')
export const frontOption = stored<FrontOption>('frontOption')
/** The form that the browser payment page submits, as markup. */
export const orderFrom = stored<string>('orderFrom')

/** '1' once the user knows that circles can be pinned. */
export const CircleLongPress = stored<'1'>('CircleLongPress')
/** '1' once the user has seen the rewarded tasks. */
export const isTaskShow = stored<'1'>('isTaskShow')
/** How home's list was last chosen to look: '1' two columns, '2' rows. */
export const indexSwitch = stored<'1' | '2'>('indexSwitch')
/** True once the user was asked to rate the app. */
export const appRated = stored<true>('app_rated')

/** Something for each conversation. */
function perConversation<T>(key: string) {
  const all = stored<Record<string, T>>(key)
  const name = (type: ChatType, id: string | number) => `${type}_${id}`

  function read() {
    const values = all.get()
    return isObject(values) ? values : {}
  }

  return {
    ...all,
    getAll: all.get,
    getOne: (type: ChatType, id: string | number): T | null => read()[name(type, id)] ?? null,
    setOne: (type: ChatType, id: string | number, value: T) => all.set({ ...read(), [name(type, id)]: value }),
    clearOne(type: ChatType, id: string | number) {
      const { [name(type, id)]: value, ...others } = read()
      if (value)
        all.set(others)
    },
  }
}

/** What was typed into a conversation and not sent. */
export const chatInputNotSent = perConversation<Draft>('chatInputNotSent')
/** Texts that were sent, but never reached the server. */
export const chatTextNotSent = perConversation<ChatMessage[]>('chatTextNotSent')
