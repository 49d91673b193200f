import type { FieldName, ReleaseField } from '../fields'
import type { ReleaseIdeaParams } from '../record'
import type { ReleaseRoom } from '../useRelease'
import type { FormState } from './state'
import { fields, rowsOf } from '../fields'
import { kindOf } from '../kinds'
import { emptyRecord } from '../record'
import { dropFiles } from '../sheets/files'

/** What the form asks, and what the person answers. */
export function useAnswers(room: ReleaseRoom, { form }: FormState) {
  /** '1': the circle charges for entry, '2': its contents may cost something. */
  const charges = () => room.publishOnly ? '2' : String(room.group.circle_charges ?? '')
  /** What was chosen last, for new items to begin with. */
  const remembered: Partial<Record<FieldName, Partial<ReleaseIdeaParams>>> = {}

  /** What is no longer asked has not been said. */
  function change(values: Partial<ReleaseIdeaParams>) {
    const { record } = form
    const before = { rows: rowsOf(record, charges()), files: kindOf(record).files ?? [] }
    Object.assign(record, values)
    const after = rowsOf(record, charges())
    const unsaid = { ...emptyRecord(), sex: '0' }
    for (const name of before.rows.filter(name => !after.includes(name))) {
      const { holds = [] }: ReleaseField = fields[name]
      Object.assign(record, Object.fromEntries(holds.map(field => [field, unsaid[field]])))
    }
    for (const name of before.files.filter(name => !kindOf(record).files?.includes(name))) {
      dropFiles(record[name])
      record[name] = []
    }
  }

  let asking = false

  /** One question at a time: its sheet may still be loading when somebody taps again. */
  async function ask(question: () => Promise<Partial<ReleaseIdeaParams> | undefined>) {
    if (asking)
      return
    asking = true
    const answer = await question().finally(() => asking = false)
    if (answer)
      change(answer)
    return answer
  }

  async function choose(name: FieldName) {
    const { record } = form
    const field: ReleaseField = fields[name]
    const start = field.remembers && !field.text(record, form.info) ? { ...record, ...remembered[name] } : record
    const chosen = await ask(() => field.choose(start, form.info))
    if (chosen && field.remembers)
      remembered[name] = chosen
  }

  return { charges, change, ask, choose }
}

export type Answers = ReturnType<typeof useAnswers>
