import createDOMPurify from 'dompurify'

const TAGS = [
  ...['a', 'b', 'strong', 'i', 'em', 'u', 's', 'del', 'ins', 'small', 'sub', 'sup', 'mark', 'font', 'span', 'br', 'hr'],
  ...['p', 'div', 'section', 'center', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'blockquote', 'pre', 'code', 'ul', 'ol', 'li', 'dl', 'dt', 'dd'],
  ...['table', 'caption', 'thead', 'tbody', 'tfoot', 'tr', 'th', 'td', 'img', 'figure', 'figcaption'],
]
const ATTRIBUTES = ['href', 'src', 'alt', 'title', 'width', 'height', 'align', 'color', 'colspan', 'rowspan', 'start', 'style', 'data-list']
// Position, size and background pictures could cover the app with a page of their own.
const STYLES = ['color', 'background-color', 'text-align', 'font-family', 'font-size', 'font-weight', 'font-style', 'text-decoration']
/** Room around text. It only ever grows: nothing is drawn over what stands beside it. */
const ROOM = ['line-height', 'letter-spacing', 'margin-top', 'margin-bottom']
/** Web, phone, mail and message addresses, and paths without a scheme. */
const ADDRESSES = /^(?:(?:https?|tel|mailto|sms):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i

const purifier = createDOMPurify(window)

purifier.addHook('afterSanitizeAttributes', (element) => {
  const { style } = element as HTMLElement
  if (element.hasAttribute('style')) {
    const kept = [...STYLES, ...ROOM]
      .map(name => [name, style.getPropertyValue(name)] as const)
      .filter(([name, value]) => value && value !== 'initial' && (STYLES.includes(name) || /^[\d.]+[a-z%]*$/.test(value)))
    element.setAttribute('style', kept.map(([name, value]) => `${name}: ${value}`).join('; '))
  }
  if (/^\s*data:(?!image\/)/i.test(element.getAttribute('src') ?? ''))
    element.removeAttribute('src')
})

/** What is left of other people's HTML when only text, pictures and links may stay. */
export function sanitize(html: string): string {
  return purifier.sanitize(html, {
    ALLOWED_TAGS: TAGS,
    ALLOWED_ATTR: ATTRIBUTES,
    ALLOWED_URI_REGEXP: ADDRESSES,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
}
