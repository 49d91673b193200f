/** Only the digits of a text. */
export function getNumber(text: string | number): string {
  return String(text).replace(/\D/g, '')
}

/** A phone number without what it may bring from the address book: blanks and its calling code. */
export const phoneDigits = (text: string): string => getNumber(text).replace(/^86(?=1\d{10}$)/, '').slice(0, 11)

/** The whole number that a text holds, however it was pasted: "约1,200人". */
export function wholePart(text: string): string {
  const [digits] = text.replace(/^[^\d.]+|,/g, '').match(/^\d*/)!
  return digits && String(Number(digits))
}

/** After each key a field shows what was taken of it. A whole number may go on behind a point, where nothing counts. */
export function showTaken(input: HTMLInputElement, taken: string) {
  const goesOn = /^\d*\./.test(input.value) ? wholePart(input.value) : input.value
  if (goesOn !== taken)
    input.value = taken
}

/** What may stand in a money field while somebody types: digits, one point, two decimals. */
export function getFloatTwo(text: string | number): string {
  return String(text).match(/^\d*\.?\d{0,2}/)![0].replace(/^0(?=\d)/, '')
}

/** A card number with only its first and last four digits. */
export function bankDesensitization(card?: string | number | null): string {
  return String(card ?? '').replace(/^(.{4})\d+(.{4})$/, '$1 **** **** $2')
}
