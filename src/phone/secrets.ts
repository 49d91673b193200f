import { simulated } from './simulate'

interface Store {
  get: (name: string) => Promise<string>
  set: (name: string, text: string) => Promise<void>
  remove: (name: string) => Promise<unknown>
}

/**
 * Texts that must not lie about readable. A phone keeps them in its protected storage; in a browser they are
 * encrypted with a key that no script can take out of the database, or not kept at all.
 */
export const secrets = {
  get: (name: string) => inTurn(() => kept.get(name), ''),
  set: (name: string, text: string) => inTurn(() => kept.set(name, text), undefined),
  remove: (name: string) => inTurn(() => kept.remove(name), undefined),
}

const plugin = () => import('@aparajita/capacitor-secure-storage')

const onPhone: Store = {
  get: async name => String(await (await plugin()).SecureStorage.get(name, false) ?? ''),

  async set(name, text) {
    const { SecureStorage, KeychainAccess } = await plugin()
    // No backup carries them to another phone.
    await SecureStorage.set(name, text, false, false, KeychainAccess.whenUnlockedThisDeviceOnly)
  },

  remove: async name => (await plugin()).SecureStorage.remove(name),
}

interface Entry { iv: Uint8Array<ArrayBuffer>, data: ArrayBuffer }

const inBrowser: Store = {
  async get(name) {
    const entry = await run('readonly', store => store.get(slot(name)) as IDBRequest<Entry | undefined>)
    if (!entry)
      return ''
    const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: entry.iv }, await masterKey(), entry.data)
    return new TextDecoder().decode(text)
  },

  async set(name, text) {
    // Without https a browser offers no encryption.
    if (!crypto.subtle)
      return
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await masterKey(), new TextEncoder().encode(text))
    await run('readwrite', store => store.put({ iv, data } satisfies Entry, slot(name)))
  },

  remove: name => run('readwrite', store => store.delete(slot(name))),
}

const KEY = 'key'
function slot(name: string) {
  return `secret:${name}`
}

// One after the other: a removal must not be overtaken by the encryption that began before it.
let last: Promise<unknown> = Promise.resolve()

function inTurn<T>(task: () => Promise<T>, otherwise: T): Promise<T> {
  const result = last.then(task).catch((error) => {
    console.error('The secret store failed', error)
    return otherwise
  })
  last = result
  return result
}

async function masterKey(): Promise<CryptoKey> {
  const read = () => run('readonly', store => store.get(KEY) as IDBRequest<CryptoKey | undefined>)
  const known = await read()
  if (known)
    return known
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  // Another tab may have been quicker: the first key stays.
  await run('readwrite', store => store.add(fresh, KEY)).catch(() => {})
  return (await read())!
}

const kept = simulated ? inBrowser : onPhone

let opened: Promise<IDBDatabase> | undefined

function open() {
  return opened ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('phone', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('secrets')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}

async function run<T>(mode: IDBTransactionMode, action: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const transaction = (await open()).transaction('secrets', mode)
  const request = action(transaction.objectStore('secrets'))
  return new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve(request.result)
    transaction.onabort = () => reject(transaction.error)
  })
}
