import type { Envelope, SaidRecord } from '@contract'
import { sent } from '@/common/feedback'
import { useUserStore } from '@/store/modules/user'

/** What people say, as threads know it. */
export const recordOf = ({ user, content: review, ...said }: SaidRecord) => ({ ...said, ...user, name_: '', review })

/** The server only gives its number. */
function written(id: string, content: string): SaidRecord {
  const { user_id = '', name = '', picture = '' } = useUserStore().userInfo
  return { id, user_id, user: { name, picture }, content, creation_time: '刚刚' }
}

/**
 * What somebody says. Where no answer comes back it may stand there all the same: then `find` gives it, and it is not
 * written twice.
 */
export async function say(request: Promise<Envelope<string>>, content: string, find: () => Promise<SaidRecord | undefined>, idOf: (answer: Envelope<string>) => string = ({ data }) => data) {
  let found: SaidRecord | undefined
  const answer = await sent(request, async () => {
    found = await find()
    return found?.content === content
  })
  return recordOf(answer ? written(idOf(answer), content) : found!)
}
