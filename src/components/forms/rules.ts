import { shallowRef } from 'vue'
import { check } from '@/common/useAction'

/** What must hold, and what people read when it does not. */
export type Rule = [line: string, holds: unknown, words: string]

/** `demand` ends an action at the first rule that fails; `missing` tells the lines of the form where that is. */
export function useRules() {
  const missing = shallowRef<{ line: string }>()

  function demand(rules: Rule[]) {
    const [line = '', , words = ''] = rules.find(([, holds]) => !holds) ?? []
    missing.value = { line }
    check(!words, words)
  }

  return { missing, demand }
}
