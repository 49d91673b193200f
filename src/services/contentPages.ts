import { contentKinds } from '@contract'
import { pageUrl } from '@/phone/address'

export { contentKinds }

/** The address of the page that shows one thing of a circle. Kinds that the app does not know yet show as activities. */
export function contentPage(label_id: string | number | undefined, id: string | number | undefined, more: Record<string, string> = {}) {
  const { page } = Object.hasOwn(contentKinds, String(label_id)) ? contentKinds[String(label_id)]! : contentKinds[1]!
  return pageUrl(page, { id: id ?? '', code: label_id ?? '', ...more })
}
