/*
 * Stores the names that a user gives to conversations, one row for each owner, type and id. Other
 * users never see them, as every lookup includes the owner.
 */
import type { EntryType } from '../../../contract'
import { table } from '../table'

/** What people call their groups and circles. */
const remarks = table<{ owner: string, type: EntryType, id: string, text: string }>(() => [])

const find = (owner: string, type: EntryType, id: string) => remarks.find(remark => remark.owner === owner && remark.type === type && remark.id === id)

export const remarkOf = (owner: string, type: EntryType, id: string) => find(owner, type, id)?.text ?? ''

/**
 * Overwrites an existing row, so `find` has one match at most. An empty text is stored too and
 * reads the same as no remark.
 */
export function setRemark(owner: string, type: EntryType, id: string, text: string) {
  const remark = find(owner, type, id)
  if (remark)
    remark.text = text
  else
    remarks.push({ owner, type, id, text })
}
