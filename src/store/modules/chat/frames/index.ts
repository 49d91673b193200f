/*
 * Takes pushed text, lets `inSlices` pass it on to `handle`, and calls the one handler that fits
 * the frame's type. Handlers come from the modules by subject and share the same `chat`. Text that
 * isn't a record and unknown types are ignored; a handler that throws is logged.
 */
import type { ChatFrame } from '@contract'
import type { Chat, Handlers } from './handlers'
import { log } from '@/common/log'
import { parseRecord } from '@/common/tool'
import { calls } from '@/store/calls'
import { changeFrames } from './changes'
import { friendFrames } from './friends'
import { groupFrames } from './groups'
import { messageFrames } from './messages'
import { newsFrames } from './news'
import { requestFrames } from './requests'
import { inSlices } from './slices'

/** Where everything that the server pushes enters the app. */
export function useFrames(chat: Chat) {
  const handlers: Handlers = {
    ...messageFrames(chat),
    ...requestFrames(chat),
    ...friendFrames(chat),
    ...groupFrames(chat),
    ...changeFrames(chat),
    ...newsFrames(chat),
    // A rejected promise doesn't reach the try in `handle`, so the calls catch and log for
    // themselves.
    AudioVideo: frame => calls.get().then(call => call.AudioVideo(frame)).catch(error => log.warn('无法处理的消息', frame.type, error)),
    DroppedCall: frame => calls.get().then(call => call.DroppedCall(frame)).catch(error => log.warn('无法处理的消息', frame.type, error)),
  }
  // A Map knows only its own keys, so a type such as 'constructor' finds nothing.
  const table = new Map(Object.entries(handlers) as [string, (frame: ChatFrame) => void][])

  function handle(text: string) {
    const frame = parseRecord(text) as ChatFrame | undefined
    try {
      if (frame)
        table.get(frame.type)?.(frame)
    }
    catch (error) {
      // A frame without what its type promises; those after it count all the same.
      log.warn('无法处理的消息', frame?.type, error)
    }
  }

  const frames = inSlices(handle)
  return { receiveMessage: frames.add, forgetFrames: frames.clear }
}
