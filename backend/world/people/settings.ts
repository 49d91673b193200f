import { table } from '../table'

/** Who does not want to hear from whom. */
export const blocks = table<{ owner: string, other: string }>(() => [])

/** What people want for a chat, in yuan; free for everybody who is missing. */
export const chatPrices = table<{ owner: string, money: string }>(() => [])

export const hasBlocked = (owner: string, other: string) => blocks.some(block => block.owner === owner && block.other === other)
