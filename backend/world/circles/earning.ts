import { offers } from '../../pictures/earning'
import { seeded } from '../content/contents'
import { table } from '../table'

/** The content behind the first bands of the picture that shows how to earn money, in its order. */
export const earningWays = table(() => offers.map(({ title }) => seeded(title)).map(({ id, label_id: code }) => ({ id, code })))
