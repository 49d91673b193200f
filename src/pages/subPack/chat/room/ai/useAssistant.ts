/*
 * Keeps a separate talk for each kind of text and asks the server for drafts. When the kinds have
 * loaded, one is chosen, the introduction is typed out and a first draft follows unless the talk
 * has begun. Each request adds a waiting bubble that later becomes a suggestion or a notice.
 * Bubbles are what the person sees; turns are what the server is sent, without notices and waiting
 * marks.
 */
import type { AssistantTurn, Suggestion } from '@contract'
import type { Line } from './typist'
import { computed, onScopeDispose, reactive, ref, shallowReactive, watch } from 'vue'
import { $http } from '@/common/api/api'
import { failToast, isUnanswered } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { typist } from './typist'

export interface Bubble extends Line {
  kind: 'waiting' | 'notice' | 'suggestion' | 'own'
  suggestion?: Suggestion
}

const FAILURE = '数据获取失败'
const MOST_TURNS = 5

/** The talk with the writing assistant: one for each kind that it writes, as long as the page is open. */
export function useAssistant({ room_id = '', label_id = '' }: { room_id?: string, label_id?: string }) {
  const labels = useLoaded(() => $http.get('/zv-ai/get-label', {}), { failure: FAILURE })
  const label = ref('')
  const talks = shallowReactive(new Map<string, ReturnType<typeof newTalk>>())
  const intro = reactive<Line>({ text: '我是您的AI内容发布助手可以帮您生成一些如：活动、知识、分享等内容', shown: '' })
  // Requests outlive the page; this keeps a late answer from showing a toast or starting a timer.
  let left = false

  function newTalk() {
    return { bubbles: reactive<Bubble[]>([]), turns: [] as AssistantTurn[], typist: typist() }
  }

  function talk() {
    if (!talks.has(label.value))
      talks.set(label.value, newTalk())
    return talks.get(label.value)!
  }

  watch(() => labels.data?.list, async (list = []) => {
    if (label.value || !list.length)
      return
    label.value = String((list.find(({ id }) => sameId(id, label_id)) ?? list[0]!).id)
    // Stopping the typist clears its timer without resolving this promise, so no draft is asked
    // for once the page is closed.
    await talk().typist.write(intro)
    begin()
  })

  /** The first draft comes unasked. */
  function begin() {
    if (!talk().bubbles.length)
      void ask()
  }

  async function ask() {
    // Taken before the first wait, so that the answer lands in the talk it was asked in, even when
    // another kind is chosen meanwhile.
    const { bubbles, turns, typist } = talk()
    // Reactive before it is pushed: later changes go through the proxy and reach the screen.
    const answer = reactive<Bubble>({ kind: 'waiting', text: '', shown: '' })
    bubbles.push(answer)
    /** An answer takes the place of its own waiting mark. */
    const note = (text: string) => {
      typist.finish()
      Object.assign(answer, { kind: 'notice', text, shown: text })
    }
    try {
      // A copy, since turns may be added or cut while the request is under way.
      const { data } = await $http.post('/zv-ai/content-release', { room_id, label_id: label.value, user_content: [...turns] })
      if (left)
        return
      if (data.res === 'info')
        return note(data.txt)
      const { fullText = '' } = data.data
      Object.assign(answer, { kind: 'suggestion', text: fullText, suggestion: data.data })
      if (!fullText)
        return failToast(null, FAILURE)
      turns.push({ content: fullText, role: 'system' })
      void typist.write(answer)
    }
    catch (reason) {
      if (left)
        return
      failToast(reason, FAILURE)
      // Whoever may not ask would wait and try again for nothing.
      note((!isUnanswered(reason) && (reason as { msg?: string }).msg) || '请求超时')
    }
  }

  function send(text: string) {
    const { bubbles, turns } = talk()
    bubbles.push({ kind: 'own', text, shown: text })
    turns.push({ content: text, role: 'user' })
    // Six turns lose the oldest one; with three the count is -2, and `splice` removes nothing.
    turns.splice(0, turns.length - MOST_TURNS)
    void ask()
  }

  function choose(id: string) {
    label.value = id
    begin()
  }

  onScopeDispose(() => {
    left = true
    talks.forEach(({ typist }) => typist.stop())
  })

  return { labels, label, intro, bubbles: computed(() => talks.get(label.value)?.bubbles ?? []), choose, send }
}
