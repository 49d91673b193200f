import type { Envelope } from '@contract'
import type { ModalOptions } from '@/common/customModal'
import type { Page } from '@/phone/pages'
import { customModal } from '@/common/customModal'
import { countAsTold } from '@/common/feedback'
import { completeProfile, proveName } from '@/common/identityPages'
import { holdsWords, pages } from '@/phone/pages'
import { dialog, loading } from '@/phone/ui'
import { $config } from '@/settings'
import { caller } from './caller'

const good = [200, 203, 2002, 20000]
let asking = false

interface Sent {
  /** The request carried a login token. */
  withLogin: boolean
  /** The login is still the one with which the request was sent. */
  current: boolean
  /** On top when it was sent. */
  page?: Page
}

/** Settles a call by the code of its reply, and shows what concerns every caller alike. */
export function handleReplyCode<T>(reply: Envelope<T>, sent: Sent): Envelope<T> {
  const code = Number(reply?.code)
  if (good.includes(code))
    return reply
  if (sent.current && code >= 530 && code <= 534) {
    countAsTold(reply)
    if (code === 530)
      void loginExpired(sent.withLogin)
    else
      void prompt(code, reply.msg, sent.page)
  }
  // The dialog of these two says everything: callers get no reason and stay silent.
  throw code === 531 || code === 533 ? undefined : reply
}

function prompt(code: number, msg: string, page?: Page) {
  /** Whoever has moved on meanwhile keeps the page that they see, and nobody loses what they have written. */
  const mayLeave = () => !!page && pages.top === page && !holdsWords(page)
  const ask = (options: ModalOptions, confirmed = () => {}, cancelled = () => {}) => customModal.showModal(options).then(confirmed, cancelled)
  if (code === 531) {
    return ask({ content: '您还未完善个人信息，请前往完善后再操作！', confirmText: '立即完善' }, completeProfile, () => void (mayLeave() && pages.back()))
  }
  if (code === 532)
    return ask({ title: '警告', content: msg, showCancel: false, confirmText: '我已知晓' })
  if (code === 533)
    return ask({ content: msg, showCancel: false, confirmText: '立即完善' }, () => proveName(mayLeave() ? 'redirect' : 'open'))
  if (code === 534)
    return ask({ content: msg, confirmText: '立即开通' }, () => void pages.open('/pages/subPack/user/member/memberPage'))
}

async function loginExpired(withLogin: boolean) {
  caller.loginEnded()
  // A page below the login may go on calling.
  if (asking || pages.top?.route.startsWith('pages/login/'))
    return
  asking = true
  loading.hide()
  const confirmed = await dialog({ title: '提示', content: withLogin ? '登录过期，您需要登录后才能操作' : '您需要登录后才能操作', confirmText: '去登录' })
  asking = false
  if (confirmed)
    await pages.open($config.router.loginPage)
}
