import type { ChatFrame, MessageFrame } from '@contract'

/** What parts of the app tell each other without knowing who listens. A subject can add its events beside it. */
declare module '@/phone/events' {
  interface AppEvents {
    consentAgreement: [agreed: true]
    AppModalConfirm: []
    AppModalCancel: []

    /** For the open conversation: the message list, the page, a message that has come or has been sent. */
    handleChatListFun: [kind: ChatFrame['type'] | 'refresh' | 'unite' | 'hasNotice', change?: object]
    onChatPageEvent: [kind: 'revoke', change: ChatFrame]
    chatListenMessage: [message: MessageFrame]
    setMsgId: [sent: { id: string | number, bz?: unknown }]

    verifyHandle: [action: 'refresh']
  }
}
