import type { ChatFrame } from '@contract'
import type { Contacts } from '../contacts'
import type { Conversations } from '../conversations'
import type { Current } from '../current'
import type { HandOffs } from '../handOffs'
import type { Lists } from '../lists'
import type { Unread } from '../unread'
import type { Outbox } from '@/common/chat/outbox'

/** One function for each type of frame. */
export type Handlers = { [F in ChatFrame as F['type']]: (frame: F) => void }

/** What the handlers work with. */
export interface Chat extends Unread, Contacts, Current, Conversations, Lists, HandOffs {
  outbox: Outbox
}
