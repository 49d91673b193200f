import { sameId } from './tool/data'

interface LabelOptions {
  /** A table of options, or a single one. */
  parserOption?: object | readonly object[] | null
  labelKey?: string
  valueKey?: string
  /** Shown when nothing matches. */
  defaultLabel?: string
}

/** The label of a stored code or of a list of codes; `allValue` lists the values of the whole table. */
export function parserParameter(value: unknown, { parserOption, labelKey = 'label', valueKey = 'id', defaultLabel }: LabelOptions): string {
  const options = [parserOption ?? []].flat() as Record<string, unknown>[]
  const wanted = [value].flat()
  const texts = value === 'allValue'
    ? options.map(option => option[valueKey])
    : options.filter(option => wanted.some(code => sameId(code, option[valueKey]))).map(option => option[labelKey])
  return texts.join('、') || defaultLabel || '-'
}

/** The name of a button that shows a number, for whoever hears it read aloud. Where there is none yet it may show the word itself. */
export function counted(word: string, shown?: number | string | null): string {
  const number = shown === word ? '' : shown ?? ''
  return `${word} ${number}`.trim()
}
