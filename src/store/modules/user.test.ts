/*
 * Runs the user store against a stubbed server, dialog and secret storage, and checks what ends up
 * in its state and in storage. The cases follow one path each: deriving a provider's single role,
 * asking consent to changed agreements before the profile, dropping replies that belong to an
 * earlier login, and keeping the list of saved accounts in step with their passwords. Storage,
 * secrets, Pinia and spies are reset before each test, so no case leans on another.
 */
import type { LoginStatus, UserInfo } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { token, userInfo } from '@/common/storage'
import { app } from '@/phone/app'
import { useRootStore } from '@/store/store'
import { onlyIdentity, useUserStore } from './user'

/**
 * The mocked module is loaded by the imports, before ordinary constants of this file exist;
 * hoisting lets its factory reach the map.
 */
const kept = vi.hoisted(() => new Map<string, string>())
vi.mock('@/phone/secrets', () => ({ secrets: {
  get: async (name: string) => kept.get(name) ?? '',
  set: async (name: string, text: string) => void kept.set(name, text),
  remove: async (name: string) => void kept.delete(name),
} }))

const never = { audit_status: 'not_settleIn' } as const
/**
 * `complete_information` is '1' here, so the profile dialog stays away unless a test overrides it.
 */
const status = { audit_status_coach: never, audit_status_venue: never, audit_status_agent: never, policy_update: '', complete_information: '1' } as LoginStatus
const answer = <T>(data: T) => ({ code: 200, msg: '', data })

beforeEach(() => {
  localStorage.clear()
  kept.clear()
  setActivePinia(createPinia())
  vi.restoreAllMocks()
})

// Columns stand for coach, venue and agent. Whatever differs from 'not_settleIn' counts as a role,
// so '0' and '2' do as well as '1'.
it.each([
  ['none', [never, never, never], '0'],
  ['coach', [{ audit_status: '1' }, never, never], '1'],
  ['venue', [never, { audit_status: '2' }, never], '2'],
  ['broker', [never, never, { audit_status: '0' }], '3'],
  ['two of them', [{ audit_status: '0' }, { audit_status: '2' }, never], undefined],
] as const)('knows the one role of a provider: %s', (_, [audit_status_coach, audit_status_venue, audit_status_agent], identity) => {
  expect(onlyIdentity({ audit_status_coach, audit_status_venue, audit_status_agent })).toBe(identity)
})

describe('changed agreements', () => {
  // Never settles: the dialog stays open and neither of its handlers runs.
  const open = new Promise<void>(() => {})

  async function refresh(policy_update: string, answered = () => open) {
    vi.spyOn($http, 'get').mockImplementation(async () => answer({ ...status, policy_update, complete_information: '0' }) as never)
    // Only the first dialog gets `answered`; the profile dialog that follows stays open.
    vi.spyOn(customModal, 'showModal').mockReturnValue(open).mockImplementationOnce(answered)
    await useUserStore().refreshUserAuthority()
  }

  it.each([
    ['1', '《隐私政策》'],
    ['2', '《用户协议》'],
    ['3', '《隐私政策》和《用户协议》'],
  ])('%s names %s, before the profile is asked for', async (policy_update, names) => {
    await refresh(policy_update)
    // Looks at the first dialog alone, which proves the order, and strips the link tags so that
    // only the names are compared.
    const text = vi.mocked(customModal.showModal).mock.calls[0]![0]!.content!.replace(/<[^>]*>/g, '')
    expect(text).toBe(`尊敬的用户您好，我们已更新了${names} ，如果您同意请在阅读后点击"同意"按钮开始使用我们的产品和服务。`)
    expect(useUserStore().loginStatusLog).toMatchObject({ policy_update, onlyIdentity: '0' })
  })

  it.each([
    ['agreed to', () => Promise.resolve(), ['/home/info', '/home/confirm-agreement'], 0],
    ['refused, which ends the app', () => Promise.reject(), ['/home/info'], 1],
  ])('are %s', async (_, answered, requests, ended) => {
    const quit = vi.spyOn(app, 'quit').mockResolvedValue()
    await refresh('3', answered)
    // The refresh doesn't wait for the dialog, so its handlers need one more turn of the event
    // loop before the requests are counted.
    await new Promise(resolve => setTimeout(resolve))
    expect(vi.mocked($http.get).mock.calls.map(([path]) => path)).toEqual(requests)
    expect(quit).toHaveBeenCalledTimes(ended)
  })
})

it('drops what comes late about somebody who has signed out', async () => {
  const user = useUserStore()
  token.set('first')
  const late: ((reply: unknown) => void)[] = []
  vi.spyOn($http, 'get').mockImplementation(() => new Promise(resolve => late.push(resolve as never)))
  // Both questions go out under the first token and are answered only after the second person has
  // signed in.
  const asked = [user.refreshUserAuthority(), user.API_USR_INFO()]
  token.set('second')
  user.SET_USER_INFO({ user_id: '2', name: '阿杰' } as UserInfo)
  late.forEach(reply => reply(answer({ ...status, user_id: '1', name: '小林', picture: '' })))
  await Promise.all(asked)
  expect(user.userInfo).toEqual({ user_id: '2', name: '阿杰' })
  expect(userInfo.get()).toEqual({ user_id: '2', name: '阿杰' })
  expect(user.loginStatusLog).toEqual({})
})

it('keeps one saved account per person and name, with its password elsewhere', async () => {
  const user = useUserStore()
  const account = (username: string, user_id: string, pwd = '') => ({ username, user_id, name: '', picture: '', pwd })
  await user.SET_BIND_ACCOUNT(account('13800000001', '1', 'one'))
  await user.SET_BIND_ACCOUNT(account('13800000002', '2', 'two'))
  // The same person under another name.
  await user.SET_BIND_ACCOUNT(account('小林', '1', 'new'))
  // The third save shares user id 1 with the first, so that entry goes and the new one lands at
  // the end.
  expect(useRootStore().frontOption.bindAccount).toEqual([
    { username: '13800000002', user_id: '2', name: '', picture: '' },
    { username: '小林', user_id: '1', name: '', picture: '' },
  ])
  expect(await Promise.all(['13800000001', '13800000002', '小林'].map(user.savedPassword))).toEqual(['', 'two', 'new'])

  await user.DELETE_BIND_ACCOUNT('13800000002')
  expect(useRootStore().frontOption.bindAccount).toHaveLength(1)
  // Looks into the secret storage itself: a password left behind under a dropped name would show
  // here.
  expect([...kept.values()]).toEqual(['new'])
})
