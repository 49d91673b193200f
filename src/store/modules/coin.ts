import { defineStore } from 'pinia'
import { ref } from 'vue'
import { useRootStore } from '@/store/store'

interface RechargeTier { money: number, product?: string }

const appleTax = 0.3
const appleTiers = [3, 12, 58, 98, 498, 888].map(money => ({ money, product: `zv_coin_${money}` }))
const tiers = [1, 10, 50, 100, 500].map(money => ({ money }))

export const useCoinStore = defineStore('coin', () => {
  /** Coins for one yuan. */
  const conversion = ref(10)
  const coinRecharge = ref<RechargeTier[]>(tiers)

  function SET_CONVERSION() {
    const apple = useRootStore().device_system.osName === 'ios'
    conversion.value = apple ? 10 - 10 * appleTax : 10
    coinRecharge.value = apple ? appleTiers : tiers
  }

  return { conversion, coinRecharge, SET_CONVERSION }
})
