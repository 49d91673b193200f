/*
 * Checks how posts are split into words and emoji, and where a long one is folded, counted in
 * UTF-16 units.
 */
import { expect, it } from 'vitest'
import { facesOf, foldPoint } from './faces'

const shown = (text: string) => facesOf(text).map(run => run.type === 'text' ? run.text : run.type === 'face' ? run.alt : '?')

it('knows emoji and leaves everything else as it was typed', () => {
  expect(facesOf('好face[微笑]').at(-1)).toMatchObject({ type: 'face', url: expect.stringContaining('static/expression/v2/39.png') })
  expect(shown('face[微笑]<img src=x onerror=alert(1)>face[没有]face[空 格] img[a.png] a(https://x.cn)[看]'))
    .toEqual(['[微笑]', '<img src=x onerror=alert(1)>', '[没有]', 'face[空 格] img[a.png] a(https://x.cn)[看]'])
  expect(facesOf('')).toEqual([])
})

// `face[微笑]` is 8 units long: after 97 characters it covers 97 to 105, so the fold moves to 105.
// The family takes 11 units, hence 98 + 11 = 109.
it.each([
  ['a short text', '字'.repeat(100), 100],
  ['an emoji across the fold', `${'字'.repeat(97)}face[微笑]${'字'.repeat(45)}`, 105],
  ['an emoji that ends there', `${'字'.repeat(92)}face[微笑]后面`, 100],
  ['an emoji that begins there', `${'字'.repeat(100)}face[微笑]`, 100],
  ['a family of four', `${'字'.repeat(98)}👨‍👩‍👧‍👦和`, 109],
])('folds after %s', (_, text, at) => expect(foldPoint(text)).toBe(at))
