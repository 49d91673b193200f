import type { Endpoint, Handlers } from '../handler'
import { account } from './account'
import { area } from './area'
import { chat } from './chat'
import { circle } from './circle'
import { pay } from './pay'
import { member } from './pay/member'
import { wallet } from './pay/wallet'
import { open } from './public'
import { upload } from './upload'

/** Every call of the contract has its answer here. */
export const routes: Handlers<Endpoint> = { ...account, ...area, ...chat, ...circle, ...member, ...open, ...pay, ...upload, ...wallet }
