import type { ContentLabel, ReleaseInfo, Suggestion } from '@contract'
import type { Draft } from '../draft'
import type { ReleaseIdeaParams } from '../record'
import type { ReleaseEdit, ReleaseRoom } from '../useRelease'
import type { FormState } from './state'
import { roleIn } from '@contract/roles'
import { $http } from '@/common/api/api'
import { isRefusal } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { lookAgain } from '@/store/modules/order/underway'
import { useUserStore } from '@/store/modules/user'
import { asNew, emptyRecord } from '../record'
import { readItem, readLoveCard, readSuggestion } from '../stored'

/** The ways into the form: something new, something that stands, or what the assistant has written. */
export function useOpening(room: ReleaseRoom, { form, blank, show }: FormState, draft: Draft) {
  const creating = useAction(async () => {
    const me = useUserStore().userInfo.user_id
    // Nobody should write a task anew that is only waiting for its card.
    void lookAgain()
    await $http.get('/zv/verification-release', {})
    const { circle_type = '' } = room.group
    const { data } = await $http.get('/circle/release', { code: '0', circle_type, room_id: room.id })
    if (['owner', 'administrator'].includes(roleIn(room.group, me)))
      form.AIShow = true
    const love = sameId(circle_type, 1)
    const stored = love || room.publishOnly ? undefined : await present(draft.load())
    form.draft = !!stored
    const kinds = listOf(data.type_list)
    // Among several tiles nothing is chosen until somebody chooses.
    const label = !love && form.labelShow && kinds.length > 1 ? '' : String(kinds[0]?.id ?? '')
    form.record = stored ?? { ...blank(), isType: love ? 'iconLove' : '', label, sex: '0' }
    show('创建', data)
  }, { failure: '数据获取失败' })

  /** A draft of an item that was deleted since goes out as a new one. */
  async function present(written?: ReleaseIdeaParams) {
    if (!written?.id)
      return written
    const { id, label } = written
    const gone = await $http.get('/circle/release', { code: '0', id, label, circle_type: room.group.circle_type ?? '' })
      .then(({ data }) => !data.details, isRefusal)
    return gone ? asNew(written) : written
  }

  const editing = useAction(async ({ bzObj: { id = '', label_id: label = '' }, type }: ReleaseEdit) => {
    form.labelShow = false
    form.draft = false
    if (type === 'iconLove') {
      const { data } = await $http.get('/circle-love/release', { code: '0', id, room_id: room.id })
      Object.assign(form, readLoveCard(data, blank()))
      show('编辑', data as Partial<ReleaseInfo>)
    }
    else {
      const { data } = await $http.get('/circle/release', { code: '0', id, label, circle_type: room.group.circle_type ?? '' })
      Object.assign(form, readItem(data.details ?? { id, label_id: label }, blank()))
      show('编辑', data)
    }
  }, { failure: '数据获取失败' })

  async function circleEditHandle(item: ReleaseEdit) {
    if (item.bzObj.code === 'Love_improve_card')
      form.loveImproveCard = '1'
    await editing.run(item)
  }

  /** What people have made of each suggestion. */
  const taken = new WeakMap<Suggestion, ReleaseIdeaParams>()

  return {
    circleEditHandle,
    /** A new item; in a love circle everybody has one card, which this opens once it is there. */
    async circleReleaseTap() {
      if (Number(room.loveCard) > 0)
        await circleEditHandle({ bzObj: { id: String(room.loveCard) }, type: 'iconLove' })
      else
        await creating.run()
    },
    /** Something written for the person, of one of the `kinds`. */
    takeSuggestion(suggestion: Suggestion, kinds: ContentLabel[]) {
      const before = taken.get(suggestion)
      // What may be out already is not begun anew.
      form.record = before?.tried ? before : readSuggestion(suggestion, emptyRecord())
      taken.set(suggestion, form.record)
      show('创建', { type_list: kinds })
    },
  }
}
