/*
 * Lets the person pick the kind of an item and passes the pick to `change`, which clears what the
 * new kind no longer asks. The massage kind needs the server's consent first; a refusal with a
 * message becomes a dialog, and the old kind stays. `form.labelShow` flips after a pick or a tap,
 * unless the kind is fixed.
 */
import type { Answers } from './answers'
import type { FormState } from './state'
import { contentKind } from '@contract'
import { $http } from '@/common/api/api'
import { useAction } from '@/common/useAction'
import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { isSuggestion } from '../kinds'

/** What is to be published: an activity, a task, something for sale … */
export function useKind({ form }: FormState, change: Answers['change']) {
  const choosing = useAction(async (label: string) => {
    if (label === contentKind.massage && !await mayOfferServices())
      return
    // `kindOf` looks at `isType` before the label, so both change together; picking another kind
    // also overwrites an earlier 'iconLove'.
    change({ label, isType: label === contentKind.love ? 'iconLove' : label })
    form.labelShow = !form.labelShow
  })

  async function mayOfferServices() {
    try {
      await $http.get('/circle/massage-broker', {})
      return true
    }
    catch (reason) {
      const { msg = '' } = (reason ?? {}) as { msg?: string }
      // Only the server knows that somebody is no merchant.
      if (!msg)
        throw reason
      // Not awaited, so the choice ends while the dialog is still open.
      void offerMerchants(msg)
      return false
    }
  }

  async function offerMerchants(content: string) {
    const answer = await dialog({ title: '提示', content, cancelText: '成为商家', confirmText: '绑定商家', closable: true })
    if (answer !== undefined)
      void pages.open(answer ? '/pages/subPack/user/invite/index?massage=1&subsectionCode=8&subsectionIndex=1' : '/pages/subPack/user/clubs/settled?massage=1&identity=1')
  }

  const labelFixed = () => isSuggestion(form.record) || (!!form.record.id && !!form.record.label)

  return {
    labelFixed,
    labelShowClick() {
      if (!labelFixed())
        form.labelShow = !form.labelShow
    },
    labelValue: (label: string) => void choosing.run(label),
  }
}
