import { afterPaying } from '@/common/afterPaying'
import { $http } from '@/common/api/api'
import { isUnanswered } from '@/common/feedback'

/** What the server needs to post the card of a task once it is paid for; `key` is its `mess_param`. */
export interface TaskCard { key: string, SignUrl: string, at: number }

/** So long a payment may take to arrive. */
const PATIENCE = 86_400_000

const cards = afterPaying<TaskCard>('taskCards')

export const taskCards = {
  ...cards,

  /** Asking twice posts it once. */
  async post(user_id: string, card: TaskCard): Promise<void> {
    try {
      await $http.post('/circle/release-mess', { mess_param: card.key, SignUrl: card.SignUrl })
    }
    catch (reason) {
      if (!isUnanswered(reason) && Date.now() - card.at > PATIENCE)
        await cards.drop(user_id, card)
      throw reason
    }
    await cards.drop(user_id, card)
  },

  /** Posts what has been paid for meanwhile; tells how many came out. */
  async postAll(user_id: string): Promise<number> {
    const posted = await Promise.allSettled((await cards.of(user_id)).map(card => taskCards.post(user_id, card)))
    return posted.filter(({ status }) => status === 'fulfilled').length
  },
}
