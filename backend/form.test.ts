/*
 * Feeds encoded forms to `readFields` and compares the nested result.
 */
import { expect, it } from 'vitest'
import { readFields } from './form'

/**
 * The JSON round trip turns records without a prototype into plain objects.
 */
const read = (text: string): unknown => JSON.parse(JSON.stringify(readFields(new URLSearchParams(text))))

// Indexes may arrive out of order, but a lone a[2] stays a record, since lists must count from 0.
it.each([
  ['ids%5B0%5D=3&ids%5B1%5D=5&filter%5Bsex%5D=1', { ids: ['3', '5'], filter: { sex: '1' } }],
  ['a[0][b][1]=y&a[0][b][0]=x&a[1][b][0]=z', { a: [{ b: ['x', 'y'] }, { b: ['z'] }] }],
  ['a[2]=x&empty=', { a: { 2: 'x' }, empty: '' }],
  ['text=1%2B1%20%E5%9C%88', { text: '1+1 圈' }],
])('reads %s', (text, fields) => {
  expect(read(text)).toEqual(fields)
})

it('keeps a hostile key inside the form', () => {
  const fields = readFields(new URLSearchParams('__proto__[admin]=1&a[__proto__][admin]=1&constructor[prototype][admin]=1'))
  expect(Object.keys(fields)).toEqual(['__proto__', 'a', 'constructor'])
  expect(({} as { admin?: string }).admin).toBeUndefined()
})
