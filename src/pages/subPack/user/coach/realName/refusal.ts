import { isUnanswered } from '@/common/feedback'

/** For `catch`: the server's words say what they are about. */
export function about(subject: string) {
  return (reason: { msg?: string } | undefined): never => {
    if (reason?.msg && !isUnanswered(reason))
      reason.msg = `${subject}：${reason.msg}`
    throw reason
  }
}
