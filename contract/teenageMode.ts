/** `pwd` '1': a parent has set a password. */
export interface TeenageMode { teenage_mode: string, pwd: string, txt: string }

export interface TeenageModeEndpoints {
  'GET /home/teenage-mode-state': { params: object, data: TeenageMode }
  /** The first password, typed twice, or a new one in place of the old. */
  'POST /home/teenage-mode-pwd': { params: { pwd: string, confirmPassword: string } | { oldPwd: string, pwd: string }, data: '' }
  'POST /home/teenage-mode-switch': { params: { pwd: string, switch: '0' | '1' }, data: '' }
}
