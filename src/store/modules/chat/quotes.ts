import type { ChatType, Quote } from '@contract'
import { ref } from 'vue'
import { useUserStore } from '@/store/modules/user'

/** What the next message of a conversation will quote: the same on every page that shows it. */
export function useQuotes() {
  const quotes = ref<Record<string, Quote>>({})
  const key = (type: ChatType, id: string) => `${useUserStore().userInfo.user_id}_${type}_${id}`

  return {
    quoteItem: (type: ChatType, id: string): Quote => quotes.value[key(type, id)] ?? {},
    editQuoteItem: (type: ChatType, id: string, quote: Quote) => { quotes.value[key(type, id)] = quote },
  }
}
