/** The first form of a text, rebuilt from its address and its plain fields: whatever else stands there does nothing. */
export function readPaymentForm(markup: string): HTMLFormElement | undefined {
  const source = new DOMParser().parseFromString(markup, 'text/html').querySelector('form')
  // Not `source.method`: providers name fields so, and a field hides the property.
  const [action, method] = ['action', 'method'].map(name => source?.getAttribute(name) ?? '')
  if (!source || !/^https?:\/\//i.test(action!))
    return
  const form = document.createElement('form')
  Object.assign(form, { action, method, hidden: true })
  for (const { name, value, type } of source.querySelectorAll('input')) {
    if (name && !['submit', 'button', 'image', 'reset', 'file'].includes(type))
      form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }))
  }
  return form
}
