/*
 * Keeps the signed-in person, their login status and figures, and the accounts saved on this
 * phone. Answers of the server enter through `refreshUserAuthority` and `API_USR_INFO`, which
 * store nothing from an earlier login or from a question older than the one already answered; the
 * first also opens the dialogs that a status calls for. The person is written to device storage
 * along with the state. Saved accounts lie in the root store's options and their passwords in the
 * secret storage, joined by username, so both have to change together.
 */
import type { CommonAddress, LoginStatus, MineInfo, UserInfo } from '@contract'
import type { SavedAccount } from '@/common/preferences'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { orLater } from '@/common/api/offline'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { asOf } from '@/common/asOf'
import { customModal } from '@/common/customModal'
import { completeProfile } from '@/common/identityPages'
import { userInfo as storedUser, token } from '@/common/storage'
import { sameId } from '@/common/tool'
import { app } from '@/phone/app'
import { secrets } from '@/phone/secrets'
import { useRootStore } from '@/store/store'

/**
 * The order is part of the result: position plus one is the role's number.
 */
const roles = ['audit_status_coach', 'audit_status_venue', 'audit_status_agent'] as const

/** '0' for no provider role, '1' coach, '2' venue, '3' broker; none for somebody with several. */
export function onlyIdentity(status: Pick<LoginStatus, typeof roles[number]>): string | undefined {
  // With only a venue applied for, the roles give [0, 2, 0], the zeros drop out and '2' is
  // returned. An absent status counts as applied, since only 'not_settleIn' gives 0.
  const applied = roles.map((role, index) => status[role]?.audit_status === 'not_settleIn' ? 0 : index + 1).filter(Boolean)
  return applied.length < 2 ? String(applied[0] ?? 0) : undefined
}

const agreementLink = (name: string, url: string) => `<a href="${url}">《${name}》</a>`
const privacy = agreementLink('隐私政策', '/pages/util/agreement?code=2')
const terms = agreementLink('用户协议', '/pages/util/agreement')
const changedAgreements: Record<string, string> = { 1: privacy, 2: terms, 3: `${privacy}和${terms}` }

export const useUserStore = defineStore('user', () => {
  const userInfo = ref<Partial<UserInfo>>({})
  const loginStatusLog = ref<Partial<LoginStatus>>({})
  /** The person's figures, as the server last told them. */
  const mine = ref<Partial<MineInfo>>({})
  /** What the address form opens with. */
  const editAddress = ref<Partial<CommonAddress>>({})

  function SET_USER_INFO(record: Partial<UserInfo>) {
    // Replaces the whole record in both places; whoever wants to keep older fields merges them
    // first, as `API_USR_INFO` does.
    userInfo.value = record
    storedUser.set(record)
  }

  function SET_LOGIN_STATUS(record: Partial<LoginStatus>) {
    loginStatusLog.value = record
  }

  function SET_LOGIN_STATUS_ITEM<K extends keyof LoginStatus>({ itemCode, value }: { itemCode: K, value: LoginStatus[K] }) {
    Object.assign(loginStatusLog.value, { [itemCode]: value })
  }

  function SET_EDIT_ADDRESS(record: Partial<CommonAddress>) {
    editAddress.value = record
  }

  /** When that was asked for which is known. A late answer to an earlier question brings nothing old back. */
  const since = { status: 0, profile: 0 }

  /** `withProfile` false: the caller sees to an incomplete profile by itself. */
  async function refreshUserAuthority(withProfile = true): Promise<void> {
    const status = await ofThisLogin(orLater($http.get('/home/info', { code: 1 }), askAgain))
    // If questions asked at 100 and 200 are answered in reverse, the first to arrive sets
    // `since.status` to 200 and the one of 100 is dropped. Equal times pass.
    if (!status || asOf(status) < since.status)
      return
    since.status = asOf(status)
    const identity = onlyIdentity(status)
    // '0' is a non-empty string, so having no role is recorded too; with several roles the record
    // stays as it came.
    if (identity)
      status.onlyIdentity = identity
    // Neither dialog is awaited: the status is stored while they are open. Consent is asked for
    // first.
    if (status.policy_update)
      askPolicyConsent(status.policy_update)
    if (withProfile && String(status.complete_information) === '0') {
      // The empty second handler takes the rejection of a dismissed dialog, which would otherwise
      // go unhandled.
      customModal.showModal({ content: '您还未完善个人信息，请前往完善！', showCancel: false, confirmText: '立即完善' })
        .then(completeProfile, () => {})
    }
    SET_LOGIN_STATUS(status)
  }

  // Without a token nobody is signed in, and nothing is asked.
  const askAgain = () => token.get() && refreshUserAuthority()

  function askPolicyConsent(changed: string) {
    const content = `<p style="text-align: center">尊敬的用户您好，我们已更新了${changedAgreements[changed] ?? ''} ，如果您同意请在阅读后点击"同意"按钮开始使用我们的产品和服务。</p>`
    // `app.quit` is the second argument of `then`, so only a refusal ends the app. A confirmation
    // that fails to reach the server is swallowed and the app goes on.
    customModal.showModal({ content, cancelText: '拒绝', confirmText: '同意' })
      .then(() => $http.get('/home/confirm-agreement', {}).catch(() => {}), app.quit)
  }

  async function API_USR_INFO(): Promise<Partial<MineInfo>> {
    const profile = await ofThisLogin($http.get('/home/user-info', {}))
    if (!profile)
      return {}
    // The caller still gets this older answer, but the state keeps the newer one.
    if (asOf(profile) < since.profile)
      return profile
    since.profile = asOf(profile)
    mine.value = profile
    const { name, picture, user_id } = profile
    // Merges into the stored record, so fields that the profile doesn't bring along survive.
    SET_USER_INFO({ ...(storedUser.get() || {}), name, picture, user_id })
    return profile
  }

  // Saved accounts: only this store touches their passwords.

  const accounts = (): SavedAccount[] => [...useRootStore().frontOption.bindAccount ?? []]
  const passwordKey = (username: string) => `password:${username}`
  const saveAccounts = (value: SavedAccount[]) => useRootStore().SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'bindAccount', value })

  // Writes the shortened list first, then removes the passwords of the accounts that `keep` turned
  // down. `added` goes to the end.
  async function keepAccounts(keep: (account: SavedAccount) => boolean, added: SavedAccount[] = []) {
    const before = accounts()
    saveAccounts([...before.filter(keep), ...added])
    await Promise.all(before.filter(account => !keep(account)).map(({ username }) => secrets.remove(passwordKey(username))))
  }

  // `pwd` is split off here so that it never reaches the list in the options.
  async function SET_BIND_ACCOUNT({ pwd, ...account }: SavedAccount & { pwd: string }): Promise<void> {
    const { username, user_id, name, picture } = account
    // This must finish before the new password is set: an old entry with the same username uses
    // the same key, and its removal would otherwise delete the new password. Saving again with an
    // empty `pwd` therefore leaves none.
    await keepAccounts(other => other.username !== username && !sameId(other.user_id, user_id), [{ username, user_id, name, picture }])
    if (pwd)
      await secrets.set(passwordKey(username), pwd)
  }

  const DELETE_BIND_ACCOUNT = (username: string): Promise<void> => keepAccounts(account => account.username !== username)

  async function EDIT_BIND_ACCOUNT({ user_id, keyCode, value }: { user_id: string, keyCode: keyof SavedAccount | 'pwd', value: string }): Promise<void> {
    const list = accounts()
    // Holds the same objects as `list`, which is what lets `includes` find them below.
    const mine = list.filter(account => sameId(account.user_id, user_id))
    if (keyCode !== 'pwd')
      return saveAccounts(list.map(account => mine.includes(account) ? { ...account, [keyCode]: value } : account))
    // An empty value removes the password instead of storing an empty one.
    await Promise.all(mine.map(({ username }) => value ? secrets.set(passwordKey(username), value) : secrets.remove(passwordKey(username))))
  }

  /** The saved password of an account, '' when it was cleared. */
  const savedPassword = (username: string): Promise<string> => secrets.get(passwordKey(username))

  /** A sign-out begins with this, and may still be refused; at its end the login is gone, and all that was known of the person. */
  function resetState() {
    // While the token is there nothing is cleared, so the token has to be removed before this call
    // can take effect.
    if (token.get())
      return
    loginStatusLog.value = {}
    mine.value = {}
  }

  return {
    userInfo,
    loginStatusLog,
    mine,
    editAddress,
    SET_USER_INFO,
    SET_LOGIN_STATUS,
    SET_LOGIN_STATUS_ITEM,
    SET_EDIT_ADDRESS,
    refreshUserAuthority,
    API_USR_INFO,
    SET_BIND_ACCOUNT,
    DELETE_BIND_ACCOUNT,
    EDIT_BIND_ACCOUNT,
    savedPassword,
    resetState,
  }
})
