/*
 * Leads a viewer of an activity to the confirmation of a sign-up, into the group, or to the lists
 * of applicants. Everything is read from `from`, which may be out of date, so signing up reloads
 * it when the viewer already seems to take part and when the server turns the request down. The
 * returned functions need `from.data` to be loaded.
 */
import type { FramedActivity } from './record'
import type { Loaded } from '@/common/useLoaded'
import { $http } from '@/common/api/api'
import { check, useAction } from '@/common/useAction'
import { pageUrl } from '@/phone/address'
import { useEvent } from '@/phone/events'
import { pages } from '@/phone/pages'
import { dialog, toast } from '@/phone/ui'
import { chat } from '@/services/chat'
import { isOwn } from '@/services/people'
import { signedIn } from '@/services/signedIn'
import { wordFor } from './record'

/** Where a person's sign-up leads: to its confirmation, and into the group. Others sign up and are chosen meanwhile: how things stand is new whenever the page shows again. */
export function useSignUp(from: Loaded<FramedActivity>, code = '') {
  const word = wordFor(code)

  useEvent('groupJoined', () => void from.reload())

  // The answer itself is not used; the confirmation opens only if this request succeeds.
  const asking = useAction(async ({ id }: FramedActivity) => {
    await $http.get('/lug-activity/get-event-registration-price', { id })
    void pages.open(pageUrl('/pages/subPack/index/activity/confirmOrder', { id, ...code && { code } }))
  }, { failure: '操作失败', inDialog: 'others' })

  const looking = useAction(from.reload)

  async function signUp() {
    if (!signedIn())
      return
    // A function, so that the second call sees the data as reloaded.
    const takesPart = () => !!from.data && String(from.data.activity.registration_status) !== '0'
    if (takesPart()) {
      // They may have been turned away meanwhile.
      await looking.run()
      return takesPart() && toast(`您已参与本次${word}`)
    }
    const { data } = from
    const { activity: { remaining_quota }, label_id, money } = data!
    // A quota of 0 stops here whether it comes as number or text.
    if (String(remaining_quota) === '0')
      return toast(`当前${word}人数已满`)
    const name = { 1: '活动', 3: '约课' }[label_id as string]
    const content = `平台仅收取信息服务费${money}元，${name}具体费用线下支付，因个人原因无法参加信息服务费不退还！`
    // Kinds without a name in the table above skip the question about the fee.
    const goesOn = !name || await dialog({ title: '提示', content, cancelText: '取消', confirmText: '确定' })
    if (goesOn && !await asking.run(data!))
      void from.reload()
  }

  const entering = useAction(async ({ user_id, title: name, activity: { registration_status, room_id, group_id: id } }: FramedActivity) => {
    // The organiser enters whatever the status; anybody else needs status 2.
    check(isOwn({ user_id }) || registration_status === '2', `被选中后才能进入${word}群！`)
    check(Number(room_id) > 0 || Number(id) > 0, `${word}发布者还未创建${word}群`)
    const { openChatCircle, openChatPage } = await chat()
    // A room goes before a group: with `room_id` 5 and `group_id` 8 the circle opens.
    await (Number(room_id) > 0 ? openChatCircle({ room_id, name }) : openChatPage({ type: 'group', id, name }))
  })

  return {
    signUp,
    enterGroup: () => signedIn() && void entering.run(from.data!),
    showApplicants: (list: '1' | '2') => pages.open(pageUrl('/pages/subPack/index/morePartner', { id: from.data!.id, code: list })),
  }
}
