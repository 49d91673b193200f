import type { ReleaseRoom } from '../useRelease'
import type { FormState } from './state'
import { pageUrl } from '@/phone/address'
import { onHide } from '@/phone/page'
import { pages } from '@/phone/pages'

/** Writes with the person, on a page of its own. */
export function useAssistant(room: ReleaseRoom, { form, close }: FormState) {
  let asks = false
  // Where its page can't open, what was written stays.
  onHide(() => asks && close())

  return {
    async openAI() {
      const { label } = form.record
      const url = pageUrl('/pages/subPack/chat/room/ai', { room_id: room.id, label_id: label, roomOpen: room.publishOnly ? '1' : '', roomLength: room.publishOnly?.roomLength ?? '' })
      if (room.publishOnly)
        return void pages.open(url)
      asks = true
      const published = await pages.ask(url)
      asks = false
      if (published)
        room.published?.()
    },
  }
}
