import { deliver } from './delivery'
import { isConnected } from './sockets'
import { messages } from './world/chats'
import { friendship } from './world/friends'
import { entryOf } from './world/lists'
import { personOf } from './world/people'
import { onReset } from './world/table'

/** 小米 answers by herself, so that one person alone sees the app live. */
const her = '1006'

const greeting = '在吗？周六两点的场地只剩一个了，我先占上face[呲牙]'
const toQuestions = ['可以呀，我没问题', '我看看……晚点给你准信', '当然！算我一个', '应该行，你定时间']
const toPictures = ['拍得真好face[强]', '哇，这是哪里']
const toWords = ['好嘞，收到face[ok]', '哈哈哈哈，太真实了', '那就这么定了！', '我刚打完球，腿还是酸的face[捂脸]', '嗯嗯，到时候见']

/** Lines on their way, by the person who will get them. */
const typing = new Map<string, NodeJS.Timeout>()
let greets = true

// After a reset she only answers, so that nothing moves in a test by itself.
onReset(() => {
  greets = false
  typing.forEach(clearTimeout)
  typing.clear()
})

/** Says hello to the first of her friends whose app connects. */
export function greet(user_id: string) {
  if (!greets || !friendship(user_id, her))
    return
  greets = false
  write(user_id, greeting, 6000)
}

/** Answers a moment after the last line. */
export function answer(user_id: string, { receiver_id, message, status }: { receiver_id: string, message: string, status?: string }) {
  if (receiver_id !== her)
    return
  const lines = status === '15' ? toPictures : /[?？吗]/.test(message) ? toQuestions : toWords
  write(user_id, lines[messages.length % lines.length], 2000)
}

function write(user_id: string, message: string, delay: number) {
  // Whoever signs in as her writes for herself.
  if (isConnected(her))
    return
  clearTimeout(typing.get(user_id))
  typing.set(user_id, setTimeout(() => {
    typing.delete(user_id)
    entryOf(her, 'friend', user_id).message_count = 0
    deliver('friend', personOf(her)!, user_id, { message })
  }, delay).unref())
}
