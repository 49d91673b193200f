/*
 * Reads texts aloud and translates them out of a fixed stock of sound files, phrases and lines. A
 * plain text gets its sound at once; for an item a job is opened, and the client asks for it until
 * the sound is handed over. Translation follows the same split: chat text has known phrases
 * swapped, articles are looked up line by line. Items pass one check of what the reader has
 * unlocked before any of their text is used.
 */
import type { ReadableDetails, SpeechEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Member } from '../../world/people/people'
import { refuse } from '../../handler'
import { stillOf } from '../../pictures/address'
import { detailsFor, opened } from '../../world/content/details'
import { english } from '../../world/content/english'
import { gatesFor, isClosed } from '../../world/content/gates'
import { table } from '../../world/table'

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

/** Readings in the making, and how often each was asked for. */
const jobs = table<{ id: string, title: string, name: string, img: string, url: string, asked: number }>(() => [])

/** A reader and a translator who know what is said in this small world. */
export const speech: Handlers<keyof SpeechEndpoints> = {
  'POST /bai-ai/bai-ai-voice': ({ user, params }) => {
    // The file is picked by the text's length, a quarter of it rounded up and held between 2 and
    // 59: 40 characters give sound/10-high.wav, or the low one for voice '3'. Blank text is
    // refused.
    const sound = (text: string) => text.trim()
      ? `sound/${Math.min(59, Math.max(2, Math.ceil(text.length / 4)))}-${params.voice === '3' ? 'low' : 'high'}.wav`
      : refuse(2001, '没有可朗读的内容')
    if ('txt' in params)
      return { url: sound(params.txt) }
    const { title, content, author_info: { name }, file_arr } = readable(params, user)
    // Ids follow the length of the list, which keeps them unique as long as no job is removed.
    const id = String(jobs.length + 1)
    // The sound is worked out before the push happens, so an item with blank content is refused
    // and leaves no job behind.
    jobs.push({ id, title, name, img: stillOf(file_arr[0]?.url), url: sound(content), asked: 0 })
    return { url: '', job: id }
  },

  'GET /bai-ai/response-voice': ({ params }) => {
    const reading = jobs.find(({ id }) => id === (params as { job?: string }).job) ?? refuse(2001, '音频生成失败，请重试')
    const { url, title, name, img } = reading
    // The counter goes up before it is compared, so the first two requests are told to wait and
    // the third gets the sound.
    return ++reading.asked < 3 ? { url: '', code: 'wait' } : { url, code: '0', title, name, img }
  },

  'POST /bai-ai/bai-ai-translate': ({ user, params }) => {
    const [text, translate] = 'q' in params ? [params.q ?? '', talkIn] : [articleOf(readable(params, user)), articleIn]
    const dst = translate(text, params.to)
    // An unchanged text means that nothing in it was known, which is reported as a refusal instead
    // of being passed off as a translation.
    return dst === text ? refuse(2001, '暂时无法翻译该内容') : { dst }
  },
}

function talkIn(text: string, to: string) {
  // Punctuation is swapped only if some phrase is known. Otherwise a foreign text would come back
  // with nothing but its marks changed and count as translated.
  const known = phrases.some(pair => pair.some(words => text.includes(words))) ? [...phrases, ...marks] : []
  return known.reduce((text, [zh, en]) => to === 'en' ? text.replaceAll(zh, en) : text.replaceAll(en, zh), text).trim()
}

const articleOf = ({ title, content }: ReadableDetails) => `${title}\n${content}`
/**
 * A line has to match in full, and unknown lines stay as they are, so an article can come back
 * partly translated. For a target other than 'en' the text is returned unchanged, which the caller
 * refuses.
 */
const articleIn = (text: string, to: string) => to === 'en' ? text.split('\n').map(line => english.get(line) ?? line).join('\n') : text

/** What its reader may see of an item. */
function readable({ id, label: label_id }: { id: string, label: string }, user?: Member) {
  const content = opened({ id, label_id }, user)
  // The gates are judged first, so a closed item is refused before its details are put together.
  return isClosed(gatesFor(content, user?.user_id), content) ? refuse(2001, '请先解锁该内容') : detailsFor(content, user?.user_id)
}
