/*
 * Makes the chat contract importable from one place: it re-exports the types of the neighbouring
 * modules and merges their endpoint maps into a single one.
 */
import type { CallEndpoints } from './calls'
import type { ContactEndpoints } from './contacts'
import type { ConversationEndpoints } from './conversations'
import type { JoiningEndpoints } from './joining'
import type { LeadingEndpoints } from './leading'
import type { ChatMemberEndpoints } from './members'
import type { MessageEndpoints } from './messages'
import type { OperationEndpoints } from './operations'
import type { ChatSettingsEndpoints } from './settings'
import type { SpeechEndpoints } from './speech'
import type { ToolEndpoints } from './tools'

export * from './calls'
export * from './contacts'
export * from './conversations'
export * from './frames'
export * from './joining'
export * from './leading'
export * from './members'
export * from './messages'
export * from './operations'
export * from './settings'
export * from './speech'
export * from './tools'
export * from './types'

/**
 * A new endpoint map must be listed here too, since `export *` alone adds no keys. Keys hold
 * method and path, so 'GET /live-chat/notice' and 'POST /live-chat/notice' stand side by side; the
 * same key with different types in two parents fails to compile.
 */
export interface ChatEndpoints extends
  CallEndpoints,
  ConversationEndpoints,
  ChatMemberEndpoints,
  ChatSettingsEndpoints,
  ContactEndpoints,
  JoiningEndpoints,
  LeadingEndpoints,
  MessageEndpoints,
  OperationEndpoints,
  SpeechEndpoints,
  ToolEndpoints {}
