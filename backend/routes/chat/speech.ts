import type { SpeechEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse } from '../../handler'

/** Phrases that people use here; longer ones first, so that they win over their parts. */
const phrases = Object.entries({
  今晚八点老地方: 'Eight tonight, the usual place',
  还差两个人: 'we are two people short',
  今晚谁带球: 'Who brings the ball tonight',
  刚开了一筒新的: 'I just opened a new tube',
  今天打得过瘾: 'That was a great game today',
  下周继续: 'same again next week',
  明早六点半: 'Tomorrow at half past six',
  断桥集合: 'meet at the Broken Bridge',
  帐篷我带两顶: 'I bring two tents',
  谁有炉子: 'who has a stove',
  天气预报说周末晴: 'The forecast says a sunny weekend',
  可以出发: 'we can go',
  我带: 'I do',
  收到: 'Got it',
  到: 'Here',
}).sort(([a], [b]) => b.length - a.length)

const marks = Object.entries({ '，': ', ', '。': '. ', '？': '? ', '！': '! ' })

/** A reader and a translator who know what is said in this small world. */
export const speech: Handlers<keyof SpeechEndpoints> = {
  'POST /bai-ai/bai-ai-voice': ({ params: { txt = '', voice } }) => {
    if (!txt.trim())
      refuse(2001, '没有可朗读的内容')
    return { url: `sound/${Math.min(59, Math.max(2, Math.ceil(txt.length / 4)))}-${voice === '3' ? 'low' : 'high'}.wav` }
  },

  'POST /bai-ai/bai-ai-translate': ({ params: { q = '', to } }) => {
    const dst = [...phrases, ...marks].reduce((text, [zh, en]) => to === 'en' ? text.replaceAll(zh, en) : text.replaceAll(en, zh), q).trim()
    return dst === q.trim() ? refuse(2001, '暂时无法翻译该内容') : { dst }
  },
}
