const pastels = ['e3e8ff', 'dff5f1', 'ffe9d6', 'ffe4ec', 'efe6ff', 'fff3cf']

/** A drawn person: the same one for the same seed. */
export async function drawFace(seed: string) {
  const [{ createAvatar }, notionists] = await Promise.all([import('@dicebear/core'), import('@dicebear/notionists')])
  const number = [...seed].reduce((sum, letter) => sum * 31 + letter.codePointAt(0)!, 0)
  return createAvatar(notionists, { seed, size: 240, backgroundColor: [pastels[number % pastels.length]] }).toString()
}
