/** Money travels in yuan and is counted in whole cents. NaN for what is no amount. */
export function toCents(yuan: unknown): number {
  // Read from the text: 1.005 × 100 is a little less than 100.5.
  const [, sign, whole = '', part = ''] = String(yuan ?? '').trim().match(/^(-?)(\d*)(?:\.(\d*))?$/) ?? []
  if (!whole && !part)
    return Number.NaN
  const cents = Number(whole) * 100 + Math.round(Number(`${part}000`.slice(0, 3)) / 10)
  return sign && cents ? -cents : cents
}

/** 3800 → 38.00, and nothing → 0.00. */
export function toYuan(cents: number): string {
  return ((cents || 0) / 100).toFixed(2)
}

/** An amount in yuan as it is shown, however the server wrote it. */
export const money = (yuan: unknown) => toYuan(toCents(yuan))
