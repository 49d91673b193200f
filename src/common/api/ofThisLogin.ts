import { token } from '@/common/storage'

/** What a request brings; nothing when it fails, or when somebody else has signed in since: then it speaks of another person. */
export async function ofThisLogin<T>(request: Promise<{ data: T }>): Promise<T | undefined> {
  const login = token.get()
  try {
    const { data } = await request
    return token.get() === login ? data : undefined
  }
  catch {
    return undefined
  }
}
