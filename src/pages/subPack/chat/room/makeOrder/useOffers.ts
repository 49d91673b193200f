import type { ContentKind, OrderKindDetails } from '@contract'
import type { Offer } from './offers'
import type { Loaded } from '@/common/useLoaded'
import type { Shown } from '@/store/modules/things'
import { purpose } from '@contract'
import { $http } from '@/common/api/api'
import { sent } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { contactAuthor, mayContact } from '@/components/content/actions'
import { differencesOf } from '@/components/content/differences'
import { dialog, toast } from '@/phone/ui'
import { pay } from '@/services/pay'
import { signedIn } from '@/services/signedIn'
import { calls } from '@/store/calls'
import { orderKindOf } from './kinds'
import { offersOf } from './offers'

/** Without `run` there is nothing left to do. */
interface Button { text: string, run?: () => unknown }

/** What others than the author do with something: signing up, writing, calling, buying a number. Sheets open on the page. */
export function useOffers(item: Loaded<Shown<OrderKindDetails>>, sheets: Record<'book' | 'takeTasks', () => unknown>) {
  const signingUp = useAction(async () => {
    const hasWorked = () => item.reload().then(() => item.data?.registration_status === '1')
    await sent($http.post('/about-order/entry', { id: item.data!.id }), hasWorked)
    item.data!.registration_status = '1'
    toast('报名成功，请耐心等待对方同意！', { duration: 2000 })
    // They stand among the others at once.
    void item.reload()
  })
  const signUp = async () => signedIn() && await dialog({ title: '提示', content: '确定对该约单报名？', confirmText: '确定' }) && signingUp.run()

  const writing = useAction(async () => {
    const { id, label_id, broker_info: broker, ...about } = item.data!
    if (await mayContact({ id, label_id }))
      await contactAuthor(broker ? { ...about, user_id: broker.user_id, author_info: broker } : about)
  })
  const write = () => signedIn() && writing.run()

  const calling = useAction(async () => {
    (await calls.get()).SET_IS_OPEN_VIDO_BOX(true)
    await contactAuthor(item.data!, 'activeDetails')
  })

  /** Buys the author's numbers. */
  async function reach() {
    const { id, label_id, money = '', consultingServicePay } = item.data!
    if (consultingServicePay === '1')
      return write()
    const content = `极速联系需要支付￥${money},支付后可查看对方联系方式。若对方提供虚假信息或涉嫌诈骗与其他违法行为时请在我的-我的投诉填写投诉信息，我们会第一时间处理`
    if (!signedIn() || !await dialog({ title: '提示', content, confirmText: '确定' }))
      return
    void pay({
      type: purpose.fastContact,
      money,
      id,
      label_id: label_id as ContentKind,
      from: orderKindOf(label_id).from,
      success() {
        // They are paid for, whether or not they can be fetched at once; the page may have lost them meanwhile.
        if (item.data)
          item.data.buy_static = '1'
        void item.reload()
      },
    })
  }

  const buttons: Partial<Record<Offer, (item: OrderKindDetails) => Button>> = {
    signUp: ({ registration_status }) => registration_status === '1' ? { text: '已报名' } : { text: '立即报名', run: signUp },
    call: () => ({ text: '立即通话', run: () => signedIn() && calling.run() }),
    takeTasks: () => ({ text: '领取任务', run: sheets.takeTasks }),
    reach: () => ({ text: '极速联系', run: reach }),
    book: ({ state }) => String(state) === '0' ? { text: '立即预约', run: sheets.book } : { text: '休息中' },
    chat: () => ({ text: '立即私聊', run: write }),
  }

  /** The first one is filled. Where an author is named, a talk begins `beside` the name when there is more to do at the foot. */
  function buttonsOf(data: OrderKindDetails) {
    const offers = offersOf(data).filter(offer => buttons[offer])
    const beside = offers.length > 1 && differencesOf(data.label_id).author
    return { beside, foot: offers.filter(offer => !beside || offer !== 'chat').map(offer => buttons[offer]!(data)) }
  }

  return { write, buttonsOf }
}
