import type { UserInfo } from '@contract'
import { isOpen, PROFILE, REAL_NAME } from '@/common/identityPages'
import { token, userInfo } from '@/common/storage'
import { pages } from '@/phone/pages'
import { storage } from '@/phone/storage'
import { useSessionStore } from '@/store/session'

interface Options {
  /** The page that asked for the login: it closes. Without one the caller moves on by itself. */
  page?: { close: () => Promise<unknown> }
  /** The account has just been opened. */
  registered?: boolean
}

/** Turns the server's answer to a sign-in into a signed-in app. */
export function loginSuccess(user: UserInfo, { page, registered }: Options = {}): void {
  userInfo.set(user)
  token.set(user.token)
  useSessionStore().initApp()
  void goOn(String(user.user_id), page)
  // The new login has to be the one that still counts by then.
  setTimeout(() => token.get() === user.token && askForMore(user, registered), 1500)
}

/** Back to where the login was asked for, once what stands there is this person's. */
async function goOn(user_id: string, page: Options['page']) {
  const slowly = new Promise(resolve => setTimeout(resolve, 3000))
  await Promise.race([pages.signIn(user_id), slowly])
  await page?.close()
}

const NEXT_PROMPT = 'RealNamePromptTime'
const TEN_DAYS = 864_000_000

/** An incomplete profile comes first, above the page where they are; the real name is asked for once in ten days. */
function askForMore({ complete_information, real_name, real_person }: UserInfo, registered = false) {
  if (String(complete_information) === '0') {
    if (!isOpen(PROFILE))
      void pages.open(registered ? `${PROFILE}?api=register` : PROFILE)
  }
  else if ([real_name, real_person].some(state => String(state) === '0') && Date.now() > Number(storage.get(NEXT_PROMPT)) && !isOpen(REAL_NAME)) {
    storage.set(NEXT_PROMPT, Date.now() + TEN_DAYS)
    void pages.open(REAL_NAME)
  }
}
