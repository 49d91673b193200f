import type { ReleaseRequest } from '@contract'
import type { Draft } from '../draft'
import type { ReleaseRoom } from '../useRelease'
import type { Leaving } from './leaving'
import type { FormState } from './state'
import { contentKind } from '@contract'
import { $http } from '@/common/api/api'
import { writeSignUrl } from '@/common/chat/signUrl'
import { persist } from '@/common/feedback'
import { once } from '@/common/once'
import { check, useAction } from '@/common/useAction'
import { checkUploads, sendWithFiles } from '@/components/media/uploads'
import { pageUrl } from '@/phone/address'
import { showOverlay } from '@/phone/overlay'
import { onUnload } from '@/phone/page'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { isPublished } from '../isPublished'
import { isLoveCard, isSuggestion, whatIsMissing } from '../kinds'
import { itemRequest, loveCardRequest } from '../request'
import { checkTime } from '../sheets/time'
import { usePrepaying } from './paying'

const unheard = '网络异常，可能已经发布，请先到圈子里查看'

/** From a tap on the button until the item is out. */
export function usePublishing(room: ReleaseRoom, state: FormState, draft: Draft, finish: Leaving['finish']) {
  const { form, content } = state
  const { isOut, prepay } = usePrepaying(state, finish)

  const publishing = useAction(async () => {
    if (await isOut())
      return finish()
    const { record } = form
    // Nobody has confirmed it in its sheet.
    if (isSuggestion(record) && record.label === contentKind.activity)
      checkTime(record)
    const missing = whatIsMissing(content)
    check(!missing, missing)
    checkUploads(record.image_list, record.video_list, record.audio_file, record.certificate_image_list)
    const uid = String(useUserStore().userInfo.user_id ?? '')
    const target = { room_id: room.id, SignUrl: writeSignUrl({ uid, ChatId: room.id, ChatCode: 'room' }) }
    if (isLoveCard(record)) {
      const card = loveCardRequest(content, target)
      await post({ ...card, label: contentKind.love }, () => $http.post('/circle-love/release', card))
      form.loveImproveCard = ''
      return finish(() => pages.redirect(pageUrl('/pages/subPack/index/indexFind', { room_id: room.id })))
    }
    const request = itemRequest(content, target)
    const asks = !record.id && Number(room.publishOnly?.roomLength) > 1
    if (asks)
      void chooseCircle(request)
    else if (record.label === contentKind.task)
      void prepay(request)
    else
      await send(request)
  }, { unheard })

  /** What the person has said of it: the circle only where they are asked for one. */
  const written = ({ room_id, ...item }: ReleaseRequest) => JSON.stringify({ ...item, SignUrl: '', room_id: room.publishOnly && room_id })

  /** What has gone out stays with its record, and in the draft, until somebody hears of it: it goes out once, however often it is opened. */
  function memory() {
    const { record, draft: isDraft } = form
    const stored = isDraft ? draft.load() : undefined
    let words = record
    function keep(tried?: ReleaseRequest) {
      record.tried = tried
      if (isDraft)
        draft.update({ ...words, tried })
    }
    return {
      // The same draft may have gone out from a page above.
      get: () => stored?.tried ?? record.tried,
      set(_: string, tried: ReleaseRequest) {
        keep(tried)
        // After a no the draft is as it was: nobody has asked for it to be changed.
        words = stored ?? record
      },
      delete: () => keep(),
    }
  }

  async function postOnce(item: ReleaseRequest, ask: () => Promise<{ msg: string }>) {
    const { answer, earlier } = await once(isPublished, memory())(item, ask)
    check(!earlier || written(earlier) === written(item), '刚才的内容已经发布，再次点击会另外发布一条')
    return answer ?? { msg: earlier ? '刚才已经发布成功' : '' }
  }

  async function post(item: ReleaseRequest, ask: () => Promise<{ msg: string }>) {
    const { image_list, video_list, audio_file } = form.record
    const files = [image_list, video_list, audio_file]
    const { msg } = await sendWithFiles(files, () => item.code === '2' ? persist(ask) : postOnce(item, ask))
    toast(msg || '操作成功！')
  }

  async function send(request: ReleaseRequest) {
    await post(request, () => $http.post('/circle/release', request))
    if (form.draft)
      draft.remove()
    await finish()
  }
  const sendInto = useAction(send, { unheard })

  /** One who can publish into several circles chooses one; it stays open while the item is refused. */
  async function chooseCircle(request: ReleaseRequest) {
    const task = request.label === contentKind.task
    const room_id: string | undefined = await showOverlay(() => import('../CircleChooser.vue'), {
      confirm: (room_id: string) => task || sendInto.run({ ...request, room_id }),
    })
    if (task && room_id)
      void prepay({ ...request, room_id })
  }

  let tapped: ReturnType<typeof setTimeout> | undefined
  onUnload(() => clearTimeout(tapped))

  return {
    /** Taps that follow each other closely are one. */
    popupConfirm() {
      // It can still be touched while it goes.
      if (!form.open)
        return
      clearTimeout(tapped)
      form.confirming = true
      tapped = setTimeout(() => {
        // Whoever closes the form right after the tap does not publish.
        if (form.confirming)
          void publishing.run().finally(() => form.confirming = false)
      }, 500)
    },
  }
}
