/*
 * Types on each kind of keypad, key by key, and compares the value that the parent ends up with.
 */
import { expect, it } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import ZvKeyboard from './ZvKeyboard.vue'

// Of seven digits the seventh is refused, so erasing leaves five. Erasing an empty value does
// nothing, and -1 sets no limit. X counts towards the length of 3, which leaves no room for the 1.
it.each([
  ['number', 6, '', '1234567', '123456'],
  ['number', 6, '', '1234567<', '12345'],
  ['number', -1, '12', '<<<3', '3'],
  ['digital', -1, '', '1.50', '1.50'],
  ['idCard', 3, '12', 'X1', '12X'],
] as const)('%s keypad, at most %i: "%s" and then %s give %s', async (mode, maxLength, start, typed, result) => {
  const value = ref<string>(start)
  const place = document.createElement('div')
  createApp(() => h(ZvKeyboard, { mode, maxLength, 'modelValue': value.value, 'onUpdate:modelValue': next => value.value = next })).mount(place)
  const keys = [...place.querySelectorAll('button')]
  // The erase key is the last button. Taken out here, it is spared the check for a name below.
  const erase = keys.pop()!
  expect(keys.map(({ textContent }) => textContent!.trim()), 'a key without a name').not.toContain('')
  for (const key of typed) {
    const button = key === '<' ? erase : keys.find(({ textContent }) => textContent!.trim() === key)
    button!.click()
    // The new value has to come back as a prop before the next key adds to it.
    await nextTick()
  }
  expect(value.value).toBe(result)
})
