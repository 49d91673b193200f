/*
 * Keeps a row for each owner with the parents' password and whether teenage mode is on. The
 * password comes first and leaves the mode off; after that it must be given to replace it or to
 * switch the mode.
 */
import type { TeenageModeEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse, reply } from '../handler'
import { table } from '../world/table'

const txt = '开启青少年模式后，您可以和孩子约定使用时间。家长密码只用来开启和关闭该模式，请勿告诉孩子。'

const modes = table<{ owner: string, pwd: string, on: boolean }>(() => [])
const modeOf = (owner: string) => modes.find(mode => mode.owner === owner)

export const teenageMode: Handlers<keyof TeenageModeEndpoints> = {
  'GET /home/teenage-mode-state': ({ user }) => {
    const mode = modeOf(user.user_id)
    // Here pwd tells only whether a password exists, not what it is.
    return { teenage_mode: mode?.on ? '1' : '0', pwd: mode ? '1' : '', txt }
  },
  'POST /home/teenage-mode-pwd': ({ user: { user_id: owner }, params }) => {
    if (!/^\d{1,6}$/.test(params.pwd))
      refuse(2001, '请输入1至6位数字密码')
    if ('oldPwd' in params) {
      // checked returns the stored row itself, so assigning to its field changes the table.
      checked(owner, params.oldPwd, '原家长密码错误').pwd = params.pwd
      return reply(200, '', '家长密码已修改')
    }
    if (params.pwd !== params.confirmPassword)
      refuse(2001, '两次输入密码不一致')
    // Else a child would choose one over the parents'.
    if (modeOf(owner))
      refuse(2001, '已经设置过家长密码，请重新打开本页')
    modes.push({ owner, pwd: params.pwd, on: false })
    return reply(200, '', '家长密码设置成功')
  },
  'POST /home/teenage-mode-switch': ({ user, params }) => {
    // The chained assignment stores the boolean in the row and keeps it for the wording below.
    const on = checked(user.user_id, params.pwd, '家长密码错误').on = params.switch === '1'
    return reply(200, '', on ? '青少年模式已开启' : '青少年模式已关闭')
  },
}

function checked(owner: string, pwd: string, words: string) {
  const mode = modeOf(owner)
  return mode && mode.pwd === pwd ? mode : refuse(2001, words)
}
