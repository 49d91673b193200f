/** Width by height of single pictures seen before: scrolled back to, they take their place at once. */
export const ratios = new Map<string, number>()
