/**
 * Groups named items by the first letter of their pinyin; names that start with no letter are in no group.
 * A promise, because the dictionary is large and comes only when a list needs it.
 */
export async function sortPinyin<T extends { name: string }>(items: T[]) {
  const { pinyin } = await import('pinyin-pro')
  const option: Record<string, (T & { itemLetter: string })[]> = {}
  for (const item of items) {
    // The whole name is read, since a character can sound differently in another word: 重庆 belongs to C.
    const [first = ''] = pinyin(item.name || '', { toneType: 'none', type: 'array' })
    const named = Object.assign(item, { itemLetter: first.charAt(0).toUpperCase() })
    if (/^[A-Z]$/.test(named.itemLetter))
      (option[named.itemLetter] ??= []).push(named)
  }
  const indexList = Object.keys(option).sort()
  return { option: Object.fromEntries(indexList.map(letter => [letter, option[letter]])), indexList }
}
