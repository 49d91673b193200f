/*
 * Turns pictures, videos, a voice recording or a place from the phone into messages of the
 * conversation. Files go through conversation.sendMedia, which calls back to have them uploaded.
 * Pictures for a room are the exception: they are uploaded here first and wait for a caption. A
 * place has no file and is sent as soon as it is chosen.
 */
import type { ConversationContext } from '../conversation'
import type { PhoneFile } from '@/phone/http'
import { messageKind } from '@contract'
import { datedFolder, ossUpload } from '@/common/api/objectStorage'
import { failToast } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { extractDomain } from '@/common/tool/links'
import { loading, toast } from '@/phone/ui'
import { openLocation } from '@/services/places'
import { chooseUploads, sendUpload } from '@/services/upload'
import { useMediaStore } from '@/store/modules/media'
import { useUserStore } from '@/store/modules/user'

const MOST = 9
const kinds = {
  image: { status: messageKind.pictures, message: '[图片]' },
  video: { status: messageKind.video, message: '[视频]' },
} as const

/** What else than text goes from this phone into the conversation. */
export function useMedia(conversation: ConversationContext) {
  const bring = async (kind: 'image' | 'video', file: PhoneFile) => extractDomain(await sendUpload(kind, file, { mode: 'chat-image' }))

  async function sendMedia(kind: 'image' | 'video') {
    // Asked before the chooser opens, so that nobody picks files for a conversation that is still
    // closed to them.
    if (conversation.mustPay())
      return
    const files = await chooseUploads(kind, MOST)
    if (!files.length)
      return
    if (kind === 'image' && conversation.type === 'room')
      return sendWithCaption(files)
    conversation.sendMedia({
      ...kinds[kind],
      files: files.map(({ path }) => path),
      // sendMedia knows the paths alone; the index leads back to the chosen file.
      upload: (_, index) => bring(kind, files[index]!),
      bz: url => ({ url }),
    })
  }

  /** Circles see pictures with a few words. One that did not arrive keeps the others from nothing. */
  async function sendWithCaption(files: PhoneFile[]) {
    const me = useUserStore().userInfo.user_id
    loading.show('上传中', { mask: true })
    // Does not reject when an upload fails, so the loading sign is taken away in that case too.
    const results = await Promise.allSettled(files.map(file => bring('image', file)))
    loading.hide()
    // The login may have ended meanwhile, and somebody else's have begun.
    const now = useUserStore().userInfo.user_id
    // If somebody else is signed in now it ends silently, if nobody is a toast says so; the
    // caption is not asked for either way.
    if (!sameId(now, me))
      return now ? undefined : toast('发送失败')
    const failure = results.find(result => result.status === 'rejected')
    if (failure)
      failToast(failure.reason, '发送失败')
    // Keeps the order of choice: of three pictures whose second failed, the first and third go on.
    const url = results.flatMap(result => result.status === 'fulfilled' ? [result.value] : [])
    if (!url.length)
      return
    useMediaStore().SET_MEDIA_REMARK({
      url: url.map(url => ({ type: 'image', url })),
      confirm: ({ remark }) => conversation.send({ ...kinds.image, bz: { url, remark } }),
    })
  }

  function sendVoice({ file, duration }: { file: PhoneFile, duration: number }) {
    conversation.sendMedia({
      status: messageKind.voice,
      message: '[语音]',
      files: [file.path],
      upload: async () => extractDomain((await ossUpload(file, file.name, datedFolder())).data),
      bz: ([url]) => ({ url, duration }),
    })
  }

  function sendPlace() {
    void openLocation({
      needDefaultLocation: false,
      success: ({ latitude: lat, longitude: lng, name = '', address }) =>
        conversation.send({ status: messageKind.place, message: '[位置]', bz: { lat, lng, name, address } }),
    })
  }

  return { sendMedia, sendVoice, sendPlace }
}
