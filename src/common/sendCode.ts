import type { Ref } from 'vue'
import { failToast } from './feedback'

interface CodeInput { timing: () => void, reset: () => void }

/** Tells a code input that has asked for a code how the sending went: it counts down, or may ask again. */
export async function sendCode(input: Readonly<Ref<CodeInput | null | undefined>>, sending: Promise<unknown>): Promise<void> {
  try {
    await sending
    input.value?.timing()
  }
  catch (reason) {
    failToast(reason, '发送失败')
    input.value?.reset()
  }
}
