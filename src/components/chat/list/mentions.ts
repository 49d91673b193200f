/*
 * Reduces the pending lists of a chat record to the single most urgent line, worded with the
 * length of the list it came from.
 */
import type { ChatRecordReply, MentionEntry } from '@contract'
import { listOf } from '@/common/tool/data'

export type MentionList = 'activity_ante' | 'gift_ante' | 'ante'

/** What calls for the reader: notices of activities come first, then gifts, then mentions. */
export function nextMention(info: Partial<ChatRecordReply>): { list: MentionList, entry: MentionEntry, text: string } | undefined {
  const texts: Record<MentionList, (entry: MentionEntry) => string> = {
    activity_ante: ({ label }) => `${label ?? ''}通知`,
    gift_ante: () => '礼物红包',
    ante: () => '有人@我',
  }
  // Object.entries keeps the order of the literal above, so that order is the ranking. Three gifts
  // and five mentions give '礼物红包 X3'.
  for (const [list, text] of Object.entries(texts) as [MentionList, (entry: MentionEntry) => string][]) {
    const [entry, ...more] = listOf(info[list])
    if (entry)
      return { list, entry, text: `${text(entry)} X${more.length + 1}` }
  }
}
