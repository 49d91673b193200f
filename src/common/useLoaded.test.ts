import { expect, it } from 'vitest'
import { useLoaded } from './useLoaded'

it('keeps the last answer through a failure, and drops those that come late', async () => {
  const answers: { resolve: (answer: { data: string }) => void, reject: (reason: unknown) => void }[] = []
  const loaded = useLoaded(() => new Promise<{ data: string }>((resolve, reject) => answers.push({ resolve, reject })))
  const again = loaded.reload()
  answers[1]!.resolve({ data: 'new' })
  answers[0]!.resolve({ data: 'old' })
  await again
  expect([loaded.data, loaded.state]).toEqual(['new', 'ready'])

  const failing = loaded.reload()
  expect([loaded.data, loaded.state]).toEqual(['new', 'loading'])
  answers[2]!.reject({ msg: '' })
  await failing
  expect([loaded.data, loaded.state]).toEqual(['new', 'failed'])
})
