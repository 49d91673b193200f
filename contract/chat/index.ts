import type { ContactEndpoints } from './contacts'
import type { ConversationEndpoints } from './conversations'
import type { ChatMemberEndpoints } from './members'
import type { MessageEndpoints } from './messages'
import type { ChatSettingsEndpoints } from './settings'

export * from './calls'
export * from './contacts'
export * from './conversations'
export * from './frames'
export * from './members'
export * from './messages'
export * from './settings'
export * from './types'

export interface ChatEndpoints extends ConversationEndpoints, ChatMemberEndpoints, MessageEndpoints, ContactEndpoints, ChatSettingsEndpoints {}
