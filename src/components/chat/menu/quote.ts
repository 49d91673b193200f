import type { Quote } from '@contract'
import type { Run } from '@/common/chat/markup'
import type { ChatMessage } from '@/common/chat/message'
import { parseChatMessage, runLabel } from '@/common/chat/markup'

/** A message as the next one will quote it. */
export function quoteOf({ id, type, sender: { name }, content }: ChatMessage, sessionId: string): Quote {
  const runs = parseChatMessage(content, { emoji: 'v2' })
  return { sessionId, sessionType: type, id, name, content, value: `${name}：${summary(runs)}` }
}

/** What a text is above all, when it holds more than words: the last of these. */
const telling = ['face', 'images', 'file', 'unite', 'associate', 'a'] as const
const mainly = (runs: Run[]) => telling.findLast(type => runs.some(run => run.type === type))

function summary(runs: Run[]): string {
  switch (mainly(runs)) {
    case 'images': return '【图片】'
    case 'file': return `【文件】${runs.map(run => run.type === 'file' ? run.fileName : '').join('')}`
    case 'a': return '【标签】'
    default: return runs.map(runLabel).join('')
  }
}

/** The words alone, for lists that hold no pictures, files and links; '' when the message is mainly one of these. */
export function plainText({ content }: ChatMessage): string {
  const runs = parseChatMessage(content)
  return ['images', 'file', 'a'].includes(mainly(runs) ?? '') ? '' : runs.filter(run => run.type === 'text' || run.type === 'unite').map(runLabel).join('').trim()
}
