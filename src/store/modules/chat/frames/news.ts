/*
 * Maps frame types to handlers, each passing its frame on to the store that keeps the subject.
 * Circle frames go straight to the chat's own `updateCircle`. The other stores are looked up
 * inside the handlers, when a frame arrives, and no state is held here.
 */
import type { Chat, Handlers } from './handlers'
import { sameId } from '@/common/tool'
import { useIndexStore } from '@/store/modules/index'
import { useOrderStore } from '@/store/modules/order'
import { useRecruitStore } from '@/store/modules/recruit'
import { useRedEnvelopeStore } from '@/store/modules/redEnvelope'
import { useSoftwareUpdatesStore } from '@/store/modules/softwareUpdates'

/** News for other parts of the app: orders, circle cards, invitations, notices. */
export function newsFrames(chat: Chat) {
  return ({
    coachOrderCreate: frame => useOrderStore().setOrder(frame),
    venueOrderCreate: frame => useOrderStore().setOrder(frame),
    recruitOrderCreate: frame => useOrderStore().setOrder(frame),

    roomPrompt: chat.updateCircle,
    roomAnte: chat.updateCircle,
    gift_ante: chat.updateCircle,
    RoomExhibitionChart: chat.updateCircle,
    // Code 4 marks a room, whose id arrives as `sid`; `updateCircle` expects it as `room_id`.
    EmptyMessages({ type, code, sid = '' }) {
      if (sameId(code, 4))
        chat.updateCircle({ type, room_id: sid })
    },

    recruit_info({ state }) {
      if (state === 'success')
        useRecruitStore().SET_D_STATE('1')
    },
    // `type` is taken out so that it does not reach the store with the invitation.
    SpeedDatingIm({ type, ...invitation }) {
      useIndexStore().SET_TOGETHER_GO_ONLINE({ show: true, ...invitation })
    },
    GoldCoinsRedEnvelope(frame) {
      useRedEnvelopeStore().OPEN_RED_ENVELOPE(frame)
    },
    // A list goes to the end of the bar: with ['a'] showing, ['b', 'c'] gives ['a', 'b', 'c'].
    Horn({ list }) {
      if (Array.isArray(list) && list.length)
        chat.updateNoticeBarList(list)
    },
    VersionUpdate() {
      void useSoftwareUpdatesStore().checkUpdate()
    },
  }) satisfies Partial<Handlers>
}
