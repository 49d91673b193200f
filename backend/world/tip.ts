import type { Message } from './chat/chats'
import { messageKind } from '../../contract/chat/messages'

const inApp = '?jumpMethod=local&Popup=no'

/** Buttons to pages of the app, in a message of customer service. */
export function tip(pages: (readonly [text: string, page: string, query: string])[]): Partial<Message> {
  return { status: messageKind.buttonTip, btnArr: pages.map(([btn_text, page, query]) => ({ btn_text, btn_type: '1', btn_url: `/pages/${page}${inApp}${query}` })) }
}
