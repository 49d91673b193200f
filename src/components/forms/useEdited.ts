import type { Ref } from 'vue'
import type { Loaded } from '@/common/useLoaded'
import { computed, ref, watch } from 'vue'
import { persist } from '@/common/feedback'
import { comesBack } from '@/services/wayBack'

/** What the server has, while somebody edits it. What would be sent tells whether anything has changed. */
export function useEdited<D, F, R>(answer: Loaded<D>, formOf: (data: D) => F, requestOf: (form: F) => R) {
  const form = ref() as Ref<F | undefined>
  const stored = ref('')
  const current = () => form.value ? JSON.stringify(requestOf(form.value)) : ''

  watch(() => answer.data, (data) => {
    if (!data)
      return
    try {
      form.value = formOf(data)
      stored.value = current()
    }
    catch (reason) {
      // Without a record there is nothing to edit, and an empty form would replace what the server has.
      console.error(reason)
      Object.assign(answer, { state: 'failed', data: undefined })
    }
  }, { flush: 'sync' })

  comesBack({ form }, () => answer.data)

  return {
    form,
    changed: computed(() => current() !== stored.value),
    async save<T>(send: (request: R) => Promise<T>): Promise<T> {
      // What is written meanwhile has yet to be saved.
      const sent = current()
      const request = requestOf(form.value!)
      const reply = await persist(() => send(request))
      stored.value = sent
      return reply
    },
  }
}
