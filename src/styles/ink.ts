/** Colours that callers hand over for words and that are too pale for them, in the tone that people can read. */
const readable: Record<string, string> = {
  '#15ddc5': 'var(--accent-text)',
  '#1c8bfc': 'var(--accent-text)',
  '#8f8f8f': 'var(--text-3)',
}

export const ink = (colour = '') => readable[colour.toLowerCase()] ?? colour
