/*
 * Keeps the sound and the translation of one page. The player's `track` is the voice made by the
 * server or else the author's recording; single paragraphs play through the shared `sound`, under
 * keys that begin with this page's. Making a voice means asking once and then polling, which goes
 * on while the page is hidden and ends when it is unloaded. Leaving stops the paragraphs and lets
 * the screen sleep.
 */
import type { ReadableDetails, Spoken } from '@contract'
import type { Loaded } from '@/common/useLoaded'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { $http } from '@/common/api/api'
import { stillOf } from '@/common/tool/media'
import { check, useAction } from '@/common/useAction'
import { keepScreenOn } from '@/phone/device'
import { onHide, onShow, onUnload, usePage } from '@/phone/page'
import { sound } from '@/phone/sound'
import { actionSheet } from '@/phone/ui'
import { playSound } from '@/services/media'

/** What the player of a page plays. */
export interface Track { url: string, name?: string, artist?: string, picture?: string }

const voices = [{ title: '男声', id: 3 }, { title: '女声', id: 111 }]
const languages = [{ title: '英语转中文', id: 'zh' }, { title: '中文转英语', id: 'en' }] as const

/**
 * Milliseconds. With 60 polls the wait ends after about five minutes, not counting the requests
 * themselves.
 */
const POLL = 5000
const MOST_POLLS = 60

/** What its author has recorded. */
export function recordingOf({ audioUrl, audio_file, title, name, file_arr: [cover] }: ReadableDetails): Track | undefined {
  // An empty `audioUrl` falls through to `audio_file` as well.
  const url = audioUrl || audio_file
  return url ? { url, name: title, artist: name, picture: cover && (cover.code === '2' ? stillOf(cover.url) : cover.url) } : undefined
}

/** Has the text of a page read aloud and translated. The server may take minutes: meanwhile people read on, or leave. */
export function useReading(from: Loaded<ReadableDetails>) {
  const me = `reading ${usePage().id}`
  let gone = false
  let hidden = false

  const spoken = shallowRef<Track>()
  // A voice made here replaces the recording for as long as the page lives.
  const track = computed(() => spoken.value ?? (from.data && recordingOf(from.data)))
  // A voice that gets ready while the page is hidden must not keep the screen on.
  watch(() => track.value?.url, url => url && !hidden && keepScreenOn(true, me))

  function leave() {
    hidden = true
    // The sound is shared by all pages, so what others play is left alone.
    if (sound.key.startsWith(me))
      sound.stop()
    keepScreenOn(false, me)
  }
  onShow(() => void (hidden = false))
  onHide(leave)
  // Being `gone` ends the polling, which hiding does not.
  onUnload(() => {
    gone = true
    leave()
  })

  const reading = useAction(async (voice: number) => {
    const { id, label_id: label } = from.data!
    const { data: first } = await $http.post('/bai-ai/bai-ai-voice', { code: 0, id, label, voice })
    // The first answer may already carry the address; its name is then an object, unlike in later
    // answers.
    let ready: Spoken & { name?: string } | undefined = first.url ? { ...first, name: first.name?.name } : undefined
    for (let polls = 0; !ready && polls < MOST_POLLS; polls++) {
      await new Promise(resolve => setTimeout(resolve, POLL))
      // Looked at after the wait, as the page may have been closed meanwhile. It ends quietly,
      // without the message for a timeout.
      if (gone)
        return
      // The first answer goes back whole as the query.
      const { data } = await $http.get('/bai-ai/response-voice', first)
      ready = data.code === 'wait' ? undefined : data
    }
    // Reached without a voice after the last poll; nothing is set then.
    check(ready, '音频生成超时，请稍后再试')
    const { url, title, name, img } = ready
    spoken.value = { url, name: title, artist: name, picture: img }
  }, { mask: false })

  const translation = ref('')
  const translating = useAction(async (to: 'zh' | 'en') => {
    const { id, label_id: label } = from.data!
    translation.value = (await $http.post('/bai-ai/bai-ai-translate', { code: 0, id, label, to })).data.dst
  }, { mask: false })

  /** Paragraphs that were read before, by their place. */
  const addresses: string[] = []
  const keyOf = (index: number) => `${me} ${index}`
  /** The last paragraph that was tapped, and what played then: an answer that comes later interrupts nothing newer. */
  let wanted = { index: -1, over: '' }
  const speaking = useAction(async (index: number, txt: string) => {
    // Asked for once: later taps on this paragraph use the kept address.
    addresses[index] ??= (await $http.post('/bai-ai/bai-ai-voice', { code: 1, txt, voice: 3 })).data.url
    // Tap paragraph 2, then 3 before it is ready: `wanted.index` is 3, so the answer for 2 is kept
    // but not played. Another sound begun since the tap is not interrupted either.
    if (!hidden && wanted.index === index && ['', wanted.over].includes(sound.key))
      void playSound(addresses[index], keyOf(index))
  }, { mask: false, each: index => index })

  return reactive({
    track,
    translation,
    /** What is being made, in words. */
    waiting: computed(() => reading.busy ? '正在生成音频,请耐心等待' : translating.busy ? '正在生成翻译,请耐心等待' : ''),

    async readAloud() {
      // An index outside the list finds no voice, and nothing is made.
      const voice = voices[await actionSheet(voices.map(({ title }) => title), { title: '有声阅读' })]
      if (voice)
        void reading.run(voice.id)
    },
    async translate() {
      const language = languages[await actionSheet(languages.map(({ title }) => title), { title: '翻译' })]
      if (language)
        void translating.run(language.id)
    },

    isSpeaking: (index: number) => sound.key === keyOf(index) && !sound.paused,
    isMaking: (index: number) => speaking.isBusy(index, ''),
    /** One paragraph: a tap plays it, the next one holds it. */
    speak(index: number, text: string) {
      // Noted before the request, since `speaking` compares it with what plays once the answer is
      // here.
      wanted = { index, over: sound.key }
      // A paragraph that is already loaded is held or goes on, without a request.
      if (sound.key === keyOf(index))
        sound.pause(!sound.paused)
      else if (text)
        void speaking.run(index, text)
    },
  })
}
export type Reading = ReturnType<typeof useReading>
