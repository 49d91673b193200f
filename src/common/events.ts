import type { ChatFrame, MessageFrame } from '@contract'
import type { ChatMessage } from './chat/message'

/** What parts of the app tell each other without knowing who listens. A subject can add its events beside it. */
declare module '@/phone/events' {
  interface AppEvents {
    consentAgreement: [agreed: true]
    /** Nobody is signed in: whoever knows something of a person forgets it. */
    signedOut: []
    AppModalConfirm: []
    AppModalCancel: []

    /** Somebody has taken the person into a group. */
    groupJoined: []
    /** For the open conversation: the message list, the page, a message that has come or has been sent. */
    handleChatListFun: [kind: ChatFrame['type'] | 'refresh' | 'unite' | 'hasNotice', change?: object]
    onChatPageEvent: [kind: 'revoke', change: Extract<ChatFrame, { type: 'revoke' }>]
    chatListenMessage: [message: MessageFrame]
    /** A message that another part of the app has sent, and to whom: a person's id or a group's. */
    update_session_list: [message: ChatMessage, to: string]
    setMsgId: [sent: { id: string | number, bz?: unknown, type: 'friend' | 'system', receive_id?: string }]

    verifyHandle: [action: 'refresh']

    /** The cards of the home tab have changed. Other words than 'refresh' mean nothing to it. */
    refreshIndex: [kind: 'refresh' | 'roomRedDot' | { type: 'refresh' }, change?: object]
    /** The shared filter has changed, for the list that opened the filter page. */
    indexChange: [action: 'refresh']
    /** Something that a circle shares was deleted. */
    refreshData: [change?: object]
    refreshAddress: []
    /** An appointment has begun. */
    refreshOrder: []
    /** For the list of notices: one was written. */
    refreshNoticeIndex: [action: 'refresh']

    /** Hours of a coach or a venue have been paid for. */
    hoursBooked: [provider: string]

    /** For the wallet: its amounts have changed elsewhere. */
    pageCallBack: [action: 'refresh']
  }
}
