import type { SpeechEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Member } from '../../world/people'
import { refuse } from '../../handler'
import { stillOf } from '../../pictures/address'
import { detailsFor, opened } from '../../world/content/details'
import { gatesFor, isClosed } from '../../world/content/gates'
import { table } from '../../world/table'

/** Phrases that people use here; longer ones first, so that they win over their parts. */
const phrases = Object.entries({
  '今晚八点老地方': 'Eight tonight, the usual place',
  '还差两个人': 'we are two people short',
  '今晚谁带球': 'Who brings the ball tonight',
  '刚开了一筒新的': 'I just opened a new tube',
  '今天打得过瘾': 'That was a great game today',
  '下周继续': 'same again next week',
  '明早六点半': 'Tomorrow at half past six',
  '断桥集合': 'meet at the Broken Bridge',
  '帐篷我带两顶': 'I bring two tents',
  '谁有炉子': 'who has a stove',
  '天气预报说周末晴': 'The forecast says a sunny weekend',
  '可以出发': 'we can go',
  '反手总是下网？先看脚': 'Backhand into the net? Look at your feet',
  '很多人练了一年手腕，其实问题在最后一步。侧身、蹬地、转髋，球拍是最后到的。': 'Many people train the wrist for a year, but the trouble lies in the last step. Turn sideways, push off, turn the hips: the racket comes last.',
  '先不拿拍。站在中线上，右脚朝反手底角跨一大步，脚尖指向边线，数一秒再回来。十次里有八次站得稳，再把拍子拿起来。': 'Leave the racket for now. From the centre line take one long step with the right foot towards the backhand corner, toes to the side line, count one second and come back. Once you stand firm eight times out of ten, pick up the racket.',
  '接下来看击球点：它应该在身体前面一拳远的地方，不在头顶，也不在肩膀后面。对着墙练，听声音就知道对不对。': 'Then watch where you hit: a fist in front of the body, not above the head and not behind the shoulder. Practise against a wall; the sound tells you whether it was right.',
  '我带': 'I do',
  '收到': 'Got it',
  '到': 'Here',
}).sort(([a], [b]) => b.length - a.length)

const marks = Object.entries({ '，': ', ', '。': '. ', '？': '? ', '！': '! ' })

/** Readings in the making, and how often each was asked for. */
const jobs = table<{ id: string, title: string, name: string, img: string, url: string, asked: number }>(() => [])

/** A reader and a translator who know what is said in this small world. */
export const speech: Handlers<keyof SpeechEndpoints> = {
  'POST /bai-ai/bai-ai-voice': ({ user, params }) => {
    const sound = (text: string) => text.trim()
      ? `sound/${Math.min(59, Math.max(2, Math.ceil(text.length / 4)))}-${params.voice === '3' ? 'low' : 'high'}.wav`
      : refuse(2001, '没有可朗读的内容')
    if ('txt' in params)
      return { url: sound(params.txt) }
    const { title, content, author_info: { name }, file_arr } = readable(params, user)
    const id = String(jobs.length + 1)
    jobs.push({ id, title, name, img: stillOf(file_arr[0]?.url), url: sound(content), asked: 0 })
    return { url: '', job: id }
  },

  'GET /bai-ai/response-voice': ({ params }) => {
    const reading = jobs.find(({ id }) => id === (params as { job?: string }).job) ?? refuse(2001, '音频生成失败，请重试')
    const { url, title, name, img } = reading
    return ++reading.asked < 3 ? { url: '', code: 'wait' } : { url, code: '0', title, name, img }
  },

  'POST /bai-ai/bai-ai-translate': ({ user, params }) => {
    const isMessage = 'q' in params
    const { title = '', content } = isMessage ? { content: params.q ?? '' } : readable(params, user)
    const text = `${title}\n${content}`.trim()
    // Single words mean something else in an article.
    const known = phrases.filter(([zh]) => isMessage || zh.length > 8)
    const dst = [...known, ...known.some(pair => pair.some(words => text.includes(words))) ? marks : []].reduce((text, [zh, en]) => params.to === 'en' ? text.replaceAll(zh, en) : text.replaceAll(en, zh), text).trim()
    return dst === text ? refuse(2001, '暂时无法翻译该内容') : { dst }
  },
}

/** What its reader may see of an item. */
function readable({ id, label: label_id }: { id: string, label: string }, user?: Member) {
  const content = opened({ id, label_id }, user)
  return isClosed(gatesFor(content, user?.user_id), content) ? refuse(2001, '请先解锁该内容') : detailsFor(content, user?.user_id)
}
