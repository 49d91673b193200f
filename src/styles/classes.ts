/** The classes of a file's template, without those that the file styles itself: their names say something else there. */
export function classesIn(source: string) {
  const [template = '', ...styles] = source.split(/<style\b/)
  const own = new Set(Array.from(styles.join().matchAll(/\.([a-z][\w-]*)/gi), ([, name]) => name))
  const names = Array.from(template.matchAll(/\s(:?)class="([^"]*)"/g), ([, bound, value = '']) =>
    // Of a bound class, its texts and the keys of its records.
    bound ? Array.from(value.matchAll(/'([^']*)'|([\w-]+):/g), ([, text, key]) => text ?? key).join(' ') : value)
  return names.join(' ').split(/\s+/).filter(name => name && !own.has(name))
}
