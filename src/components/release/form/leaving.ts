import type { Draft } from '../draft'
import type { ReleaseRoom } from '../useRelease'
import type { FormState } from './state'
import { askToDiscard } from '@/common/askToDiscard'
import { pageUrl } from '@/phone/address'
import { usePage } from '@/phone/page'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { isSuggestion } from '../kinds'

/** The ways out of the form: published, given up, or kept as a draft. */
export function useLeaving(room: ReleaseRoom, { form, close, isUnsaved, settle }: FormState, draft: Draft) {
  const page = usePage()

  /** The person is done with the form. Where there is nothing behind it, the page goes as well. */
  function closePopup() {
    if ((room.publishOnly && !isSuggestion(form.record)) || form.loveImproveCard === '1')
      void page.close()
    else
      close()
  }

  return {
    closePopup,

    async leave() {
      form.confirming = false
      if (!isUnsaved() || await askToDiscard())
        closePopup()
    },

    /** The item is out: the form goes, or the page when something else opens in its place. */
    async finish(next?: () => Promise<boolean>) {
      const { label, id } = form.record
      const leave = next ?? (room.publishOnly && (() => pages.relaunch(pageUrl('/pages/index/index', { releaseLabel: label }))))
      if (!leave) {
        close()
        void (id ? room.changed?.(id) : room.published?.())
        return
      }
      // Time to read that it went well. Whoever has gone elsewhere meanwhile is left there, and finds no full form later.
      await new Promise(resolve => setTimeout(resolve, 300))
      if (pages.top?.id !== page.id || !await leave())
        closePopup()
    },

    saveDraft() {
      if (!form.record.title)
        return toast('请至少输入标题')
      if (!draft.save(form.record))
        return toast('手机存储空间不足，草稿未能保存')
      form.draft = true
      settle()
      const { image_list, video_list, audio_file } = form.record
      const unfinished = [...image_list, ...video_list, ...audio_file].some(({ url }) => !url)
      const { group_name } = room.group
      toast([
        '草稿已保存',
        unfinished && '未传完的文件除外',
        // The tab bar's form begins anew; the circle's own goes on with it.
        room.publishOnly && group_name && `可在“${group_name}”里继续`,
      ].filter(Boolean).join('，'))
    },

    deleteDraft() {
      draft.remove()
      toast('草稿已删除')
      closePopup()
    },
  }
}

export type Leaving = ReturnType<typeof useLeaving>
