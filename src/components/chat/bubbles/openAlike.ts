import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'

/** From a card to others like it in the same conversation. Whoever looks at that very list stays there. */
export function openAlike({ id, type }: { id: string, type: string }, page: 'history' | 'room/set-up', query: Record<string, string | number | undefined>) {
  const address = pageUrl(`/pages/subPack/chat/${page}`, { id, type, ...query })
  if (pages.top?.url !== address)
    void pages.open(address)
}
