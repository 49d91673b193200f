/** Only the digits of a text. */
export function getNumber(text: string | number): string {
  return String(text).replace(/\D/g, '')
}

/** What may stand in a money field while somebody types: digits, one point, two decimals. */
export function getFloatTwo(text: string | number): string {
  return String(text).match(/^\d*\.?\d{0,2}/)![0].replace(/^0(?=\d)/, '')
}

/** A card number with only its first and last four digits. */
export function bankDesensitization(card?: string | number | null): string {
  return String(card ?? '').replace(/^(.{4})\d+(.{4})$/, '$1 **** **** $2')
}
