/** What Android's web views before 110 lack. */
const copies = {
  toReversed(this: unknown[]) { return [...this].reverse() },
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number) { return [...this].sort(compare) },
  toSpliced(this: unknown[], ...change: [number, number, ...unknown[]]) {
    // `splice` gives back what it removed, so the changed copy is returned instead: `[1, 2,
    // 3].toSpliced(1, 1, 9)` is `[1, 9, 3]`.
    const copy = [...this]
    copy.splice(...change)
    return copy
  },
}

for (const [name, value] of Object.entries(copies)) {
  // A method the web view already has is left alone. `enumerable` stays false by default, so
  // `for...in` over an array does not list these.
  if (!(name in Array.prototype))
    // eslint-disable-next-line no-extend-native
    Object.defineProperty(Array.prototype, name, { value, configurable: true, writable: true })
}

// The styles do the rest.
if (!('inert' in HTMLElement.prototype)) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    configurable: true,
    get(this: HTMLElement) { return this.hasAttribute('inert') },
    set(this: HTMLElement, on: boolean) { on ? this.setAttribute('inert', '') : this.removeAttribute('inert') },
  })
}
