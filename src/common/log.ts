import { $config } from '@/settings'

/** What lets others sign in, and what is for the eyes of a reviewer: papers, faces and accounts. */
const names = 'pwd|pass|token|auth|sign|code|captcha|receipt|identity|legalPerson|license|qualifications|picture|video_file|face|bankCard|bank_number'
const secret = new RegExp(names, 'i')
const inText = new RegExp(`([?&"']?[\\w-]*(?:${names})[\\w-]*["']?\\s*[=:]\\s*["']?)[^&"'\\s,}]+`, 'gi')

/** A copy without anything that would let a reader of the log pass for the user. */
export function withoutSecrets(value: unknown, depth = 0): unknown {
  if (value instanceof Error)
    return value
  if (typeof value === 'string')
    return value.replace(inText, '$1***')
  if (typeof value !== 'object' || value === null || depth > 4)
    return value
  if (Array.isArray(value))
    return value.map(item => withoutSecrets(item, depth + 1))
  return Object.fromEntries(Object.entries(value).map(([key, item]) =>
    [key, secret.test(key) ? masked(item, depth + 1) : withoutSecrets(item, depth + 1)]))
}

/** A list of papers hides each of them; the fields of a record have names of their own. */
function masked(value: unknown, depth: number): unknown {
  if (Array.isArray(value))
    return value.map(item => masked(item, depth))
  return typeof value === 'object' ? withoutSecrets(value, depth) : '***'
}

/** The diagnostic log. Plain lines are for development; warnings and errors always go out. */
export const log = {
  info(...parts: unknown[]) {
    if ($config.NODE_ENV !== 'production')
      console.log(...parts.map(part => withoutSecrets(part)))
  },
  warn: (...parts: unknown[]) => console.warn(...parts.map(part => withoutSecrets(part))),
  error: (...parts: unknown[]) => console.error(...parts.map(part => withoutSecrets(part))),
}
