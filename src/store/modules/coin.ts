import { defineStore } from 'pinia'
import { ref } from 'vue'
import { useRootStore } from '@/store/store'

/** What can be bought: the price in yuan and, on iPhones, the product at Apple. */
interface RechargeTier { money: number, id?: string }

/** Apple's share. */
const appleTax = 0.3
const appleTiers = [3, 12, 58, 98, 498, 888].map(money => ({ money, id: `zv_coin_${money}` }))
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

  /** What an amount buys. */
  const coinsFor = (cents: number): number => cents * conversion.value / 100

  return { conversion, coinRecharge, SET_CONVERSION, coinsFor }
})
