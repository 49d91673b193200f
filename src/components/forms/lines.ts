/** A line of a form: a value that a tap changes (`open`), or something to write there. */
export interface FormLine {
  /** By which rules know it. */
  name: string
  label: string
  /** Marked, where other lines can stay empty. */
  required?: boolean
  /** The value in words, '' for none. */
  text: string
  /** Stands there while there is none. */
  empty?: string
  open?: () => unknown
  /** Answers with what it has taken of the text. */
  write?: (text: string) => string
  keys?: 'numeric' | 'decimal' | 'tel'
  max?: number
  unit?: string
}
