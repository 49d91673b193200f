/*
 * Gathers what the call code needs from the rest of the app behind one interface, and supplies the
 * real implementation, which the call store hands to createCall. The stores are looked up inside
 * the methods, at each use, so loading this module needs no store yet and the user is the one
 * signed in at that moment.
 */
import type { CallNote, CallRecord, CallSignal, HistoryItem, Person } from '@contract'
import { messageKind } from '@contract'
import { $http } from '@/common/api/api'
import { newMessage } from '@/common/chat/message'
import { writeSignUrl } from '@/common/chat/signUrl'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { useChatStore } from '@/store/modules/chat'
import { conversationId } from '@/store/modules/chat/entries'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'
import { callService } from './service'
import { genTestUserSig } from './signature'

/** Everything around a call that is not the call. Tests let several phones talk without any of it. */
export interface Outside {
  me: () => Person
  service: typeof callService
  genTestUserSig: (user_id: string) => Promise<{ sdkAppId: number, userSig: string }>
  http: typeof $http
  /** Hands a signal to people; their ids are joined by commas. */
  post: (param: CallSignal, user_id: string) => Promise<unknown>
  pages: Pick<typeof pages, 'stack' | 'open' | 'redirect' | 'close'>
  clock: Clock
  /** Writes how a call ended into its conversation, in the user's name. */
  write: (call: Pick<CallRecord, 'roomType' | 'roomId'>, text: string, note: CallNote) => Promise<void>
  /** Puts a conversation on top of the list unless it is there already. */
  list: (entry: HistoryItem) => void
}

/** Both timers give what stops them. */
export interface Clock {
  now: () => number
  after: (ms: number, job: () => void) => () => void
  every: (ms: number, job: () => void) => () => void
}

const endpoints = { friend: '/live-chat/casual-chat', group: '/live-chat/group-chat' } as const

export const app: Outside = {
  me() {
    const { user_id = '', name = '', picture = '' } = useUserStore().userInfo
    return { user_id, name, picture }
  },
  service: callService,
  genTestUserSig,
  http: $http,
  post: (param, user_id) => $http.post('/live-chat/to-user', { param, user_id }),
  pages,
  clock: {
    now: Date.now,
    // The returned stop may be called after the job has run, even from within it: clearing a timer
    // that has fired does nothing.
    after(ms, job) {
      const timer = setTimeout(job, ms)
      return () => clearTimeout(timer)
    },
    every(ms, job) {
      const timer = setInterval(job, ms)
      return () => clearInterval(timer)
    },
  },

  // The outbox learns of the message before the request leaves, then hears either forget or taken.
  // The conversation list and the event follow only once the request has succeeded.
  async write({ roomType: type, roomId: receiver_id }, content, note) {
    const chat = useChatStore()
    const me = useUserStore().userInfo
    const client_id = useRootStore().webSocket?.client_id ?? ''
    const SignUrl = writeSignUrl({ content, uid: me.user_id ?? '', ChatId: receiver_id, ChatCode: type })
    // The local message carries the note as an object; the request below sends the same note as
    // JSON text.
    const message = newMessage({ content, status: messageKind.call, bz: note, SignUrl }, { type, me })
    chat.outbox.sent(message, receiver_id, client_id)
    try {
      await $http.post(endpoints[type], { receiver_id, client_id, message: content, code: 1, quote: '', quote_message_id: '', status: messageKind.call, bz: JSON.stringify(note), SignUrl })
    }
    catch {
      // A failed request ends here without an error for the caller. Nothing tries again, as
      // useRecord has already marked the call as recorded.
      return chat.outbox.forget(message)
    }
    chat.outbox.taken(message)
    chat.sendMessageUpDateHistory({ id: receiver_id, type, message: content })
    events.emit('update_session_list', message, receiver_id)
  },

  list(entry) {
    const chat = useChatStore()
    // A new call brings only a placeholder, message '-' with a count of 0, so an entry that exists
    // is left as it stands.
    if (chat.findConversation(entry.type, conversationId(entry)) < 0)
      chat.addUpdateHistoryList(entry)
  },
}
