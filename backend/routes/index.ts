import type { Endpoint, Handlers } from '../handler'
import { account } from './account'
import { chat } from './chat'
import { circle } from './circle'
import { open } from './public'

/** Every call of the contract has its answer here. */
export const routes: Handlers<Endpoint> = { ...account, ...chat, ...circle, ...open }
