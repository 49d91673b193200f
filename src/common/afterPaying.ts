import { secrets } from '@/phone/secrets'

/**
 * What has to follow a payment, by account. It is written down before anybody pays and stays, also when the app ends,
 * until it is dropped: once it is done, or after a clear no. Silence is none.
 */
export function afterPaying<T extends { key: string }>(kind: string) {
  const slot = (user_id: string) => `${kind}:${user_id}`
  /** Read once; where nothing can be stored, it is known at least until the app ends. */
  const known = new Map<string, T[]>()
  async function read(user_id: string): Promise<T[]> {
    const kept = known.get(user_id) ?? JSON.parse(await secrets.get(slot(user_id)) || '[]')
    // It may have changed meanwhile.
    if (!known.has(user_id))
      known.set(user_id, kept)
    return known.get(user_id)!
  }

  /** One change after the other, or two payments would overwrite each other. */
  let last = Promise.resolve()
  function change(user_id: string, edit: (steps: T[]) => T[]) {
    return last = last.then(async () => {
      const steps = edit(await read(user_id))
      known.set(user_id, steps)
      await secrets.set(slot(user_id), JSON.stringify(steps))
    })
  }
  const without = (steps: T[], key: string) => steps.filter(step => step.key !== key)

  return {
    of: (user_id: string) => last.then(() => read(user_id)),
    keep: (user_id: string, step: T) => change(user_id, steps => [...without(steps, step.key), step]),
    drop: (user_id: string, { key }: Pick<T, 'key'>) => change(user_id, steps => without(steps, key)),
  }
}
