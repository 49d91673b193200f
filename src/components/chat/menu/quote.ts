import type { Quote } from '@contract'
import type { Run } from '@/common/chat/markup'
import type { ChatMessage } from '@/common/chat/message'
import { parseChatMessage, runLabel } from '@/common/chat/markup'

/** A message as the next one will quote it. */
export function quoteOf({ id, type, sender: { name }, content }: ChatMessage, sessionId: string): Quote {
  const runs = parseChatMessage(content, { emoji: 'v2' })
  return { sessionId, sessionType: type, id, name, content, value: `${name}：${summary(runs)}` }
}

function summary(runs: Run[]): string {
  const file = runs.find(run => run.type === 'file')
  if (file)
    return `【文件】${file.fileName}`
  if (runs.some(run => run.type === 'images'))
    return '【图片】'
  return runs.some(run => run.type === 'a') ? '【标签】' : runs.map(runLabel).join('')
}

/** The words alone, for lists that hold no pictures. */
export function plainText({ content }: ChatMessage): string {
  return parseChatMessage(content).filter(run => run.type === 'text' || run.type === 'unite' || run.type === 'a').map(runLabel).join('').trim()
}
