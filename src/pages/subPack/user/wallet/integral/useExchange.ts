/*
 * Exchanges points for money or coins and keeps the balance on show up to date. The returned
 * function asks first, and only a yes starts `redeeming`, which sends the request through
 * `redeem`. After a lost answer `redeem` fetches the balance again to find out whether the points
 * have gone already.
 */
import type { Mall, MallCode, MallItem } from '@contract'
import type { Ref } from 'vue'
import { toCents } from '@contract/money'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { getFloatTwo } from '@/common/tool'
import { useAction } from '@/common/useAction'
import { toast } from '@/phone/ui'
import { takeOnce } from '../takeOnce'

/** Points have up to two decimals; what lies beyond does not count. */
const hundredths = (points: string) => toCents(getFloatTwo(points))

/** Turns points into money or coins, once the person has agreed to the price. Resolves with whether it went well. */
export function useExchange(info: Ref<Mall | undefined>, code: Ref<MallCode>) {
  const show = (integral: string) => info.value = { ...info.value!, integral }

  const redeem = takeOnce('points', async () => {
    const { integral } = (await $http.get('/home/shopping-mall', { code: code.value, page: 1, num: '10' })).data
    show(integral)
    return hundredths(integral)
  })

  const redeeming = useAction(async ({ value, integral }: MallItem, account_info?: string) => {
    // As JSON this also tells whether two exchanges are the same, so another price, value, code or
    // account makes a new one.
    const wish = { code: code.value, account_info, integral, value }
    // Whole hundredths keep the subtraction exact: 10.25 and 1.5 become 1025 and 150.
    const [had, price] = [hundredths(info.value!.integral), hundredths(integral)]
    const { answer, earlier } = await redeem(had, price, JSON.stringify(wish), () => $http.post('/home/points-redemption', wish))
    // For an earlier exchange the check has put the server's balance on show; subtracting here
    // could count the price twice.
    if (!earlier)
      show(String((had - price) / 100))
    toast(earlier ? '上次的兑换已经成功，这次没有重复兑换' : answer?.msg || '操作成功！')
  }, { failure: '操作失败，请稍后再试！', unheard: '网络异常，请先查看积分清单，确认未兑换再试' })

  return async (item: MallItem, account_info?: string) => {
    const [kind, unit, more] = code.value === '1' ? ['金额', '元', '<br>请确认提现支付宝账号无误！'] : ['金币', '金币', '']
    // A refusal rejects; turned into false, it ends quietly without a request.
    const agreed = await customModal.showModal({
      title: '温馨提示',
      content: `兑换${kind}：${item.value}${unit}，消耗${item.integral}积分， ${more}<br>是否确定兑换？`,
      confirmText: '确认',
    }).then(() => true, () => false)
    return agreed && redeeming.run(item, account_info)
  }
}
