/** Servers write "nothing" in many ways: an empty text, list or record. */
export function isMarked(mark: unknown): boolean {
  return typeof mark === 'object' && mark !== null ? Object.keys(mark).length > 0 : !!mark
}
