/**
 * The class that draws an icon. `name` is one of Phosphor's (`house`) or of the app's own, which ownIcons.ts lists:
 * `icon-close`, a code (`E601`) or the private-use character itself.
 */
export function iconClass(name: string, filled = false) {
  if (/^[\uE000-\uF8FF]$/.test(name))
    name = name.charCodeAt(0).toString(16)
  if (/^e[\da-f]{3}$/i.test(name))
    return `own-icon-${name.toUpperCase()}`
  if (name.startsWith('icon-'))
    return `own-${name}`
  return `i-ph-${name}${filled ? '-fill' : ''}`
}

/** The icons that a source file names: by their class, in `<zv-icon name="…">`, in `icon="…"` of the others and, for tables, after `icon:`. */
export function iconsIn(source: string) {
  const names = [...source.matchAll(/\bicon: '([\w-]+)'/g)].map(([, name = '']) => name)
  const attributes = [
    ...[...source.matchAll(/<zv-icon\b(?:"[^"]*"|[^">])*>/g)].map(([tag]) => tag.match(/(:?)\bname="([^"]*)"/) ?? []),
    ...source.matchAll(/\s(:?)icon="([^"]*)"/g),
  ]
  for (const [, bound, value] of attributes) {
    if (value)
      names.push(...bound ? [...value.replace(/[=!]== '[^']*'/g, '').matchAll(/'([^']+)'/g)].map(([, name = '']) => name) : [value])
  }
  const looks = /\bfilled\b/.test(source) ? [false, true] : [false]
  return [...source.match(/\bi-ph-[\w-]+/g) ?? [], ...names.flatMap(name => looks.map(filled => iconClass(name, filled)))]
}
