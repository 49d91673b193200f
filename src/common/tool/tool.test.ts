/*
 * Checks the helpers that the tool folder exports together: typed amounts, ids, copies, grouping,
 * debouncing, stored paths, links and positions. Most cases are tables of input and expected
 * result. The HTTP request is replaced by a mock, so the address cases decide themselves what the
 * map service answers.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { $config } from '@/settings'
import {
  bankDesensitization,
  debounce,
  deepCopy,
  extractDomain,
  filterHtmlImgSrc,
  FilterText,
  getFlatternDistance,
  getFloatTwo,
  getHrefQuery,
  IsBasicUrl,
  parserAddress,
  removeParamFromUrl,
  sameId,
  showTaken,
  sortPinyin,
  wholePart,
} from '.'

/**
 * vi.mock is moved above the imports, so the function it hands out has to be created there as
 * well.
 */
const request = vi.hoisted(() => vi.fn())
vi.mock('@/phone/http', () => ({ request }))

it.each([
  ['12.345', '12.34'],
  ['1.2.3', '1.2'],
  ['abc', ''],
  ['.5', '.5'],
  ['05', '5'],
  ['0.5', '0.5'],
  ['0', '0'],
  ['00.123', '0.12'],
  ['007', '07'],
  ['-3', ''],
])('takes %s as the money %s', (typed, money) => {
  // One leading zero is dropped per call, so 007 becomes 07. In a field this runs after every key,
  // and zeros never pile up.
  expect(getFloatTwo(typed)).toBe(money)
})

it.each([
  ['12.5', wholePart, '12'],
  ['.5', wholePart, ''],
  ['007', wholePart, '7'],
  ['1.234', getFloatTwo, '1.23'],
  [' 约1,200人', wholePart, '1200'],
])('%s, key by key, is taken as it is meant', (keys, take, taken) => {
  const input = document.createElement('input')
  let text = ''
  for (const key of keys) {
    // Each key is added to what the field shows by then, not to the raw text. After "12." the
    // field keeps its point although 12 is taken; were it cut to 12, the next key would make 125
    // out of 12.5.
    input.value += key
    showTaken(input, text = take(input.value))
  }
  expect(text).toBe(taken)
})

it('hides the middle of a card number', () => {
  // The pattern needs at least one digit between the first and last four, so a number of eight
  // characters stays whole.
  expect(['6222021234567890123', '12345678', ''].map(bankDesensitization)).toEqual(['6222 **** **** 0123', '12345678', ''])
})

it('compares ids as text, and an absent one with nothing', () => {
  expect([sameId(5, '5'), sameId('5', '6'), sameId(undefined, undefined), sameId('', ''), sameId(0, '0')])
    .toEqual([true, false, false, false, true])
})

it('copies records to the bottom and leaves files alone', () => {
  const blob = new Blob(['a'])
  const form = { list: [{ name: 'a' }], file: { blob }, none: null }
  const copy = deepCopy(form)
  copy.list[0]!.name = 'b'
  expect(form.list[0]!.name).toBe('a')
  // toBe asks for the very same object: a Blob has a prototype of its own and is passed on, not
  // rebuilt as a plain record.
  expect(copy.file.blob).toBe(blob)
})

it('groups names by their pinyin', async () => {
  // 8号馆 and the empty name start with no letter, so they appear in no group.
  const items = ['上海', '重庆', '鞍山', '北京', 'chess', '8号馆', ''].map(name => ({ name }))
  const { option, indexList } = await sortPinyin(items)
  expect(indexList).toEqual(['A', 'B', 'C', 'S'])
  expect(option.C?.map(({ name }) => name)).toEqual(['重庆', 'chess'])
})

describe('debounce', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  it.each([
    [true, ['first'], ['first']],
    [false, [], ['second']],
  ])('with leading %s', (leading, atOnce, afterwards) => {
    const ran: string[] = []
    debounce(() => ran.push('first'), 200, leading)
    vi.advanceTimersByTime(50)
    // The second call restarts the wait at 50 ms, so it ends at 250 and not at 200. With leading
    // it belongs to the burst and never runs.
    debounce(() => ran.push('second'), 200, leading)
    vi.advanceTimersByTime(199)
    expect(ran).toEqual(atOnce)
    // This also ends the wait of the shared timer. A wait left pending would swallow the first
    // leading call that follows.
    vi.advanceTimersByTime(1)
    expect(ran).toEqual(afterwards)
  })
})

it('gives a stored path its host', () => {
  const path = 'Upload/2024/06/07/a.png'
  expect(IsBasicUrl(path)).toBe(`${$config.mediaHeader}/${path}`)
  expect(IsBasicUrl(path, 0)).toBe(`${$config.baseUrl}/${path}`)
  // Complete addresses, data URLs and the empty path come back unchanged, whatever the kind.
  for (const finished of ['', 'https://a.example/b.png', 'data:image/png;base64,AAAA'])
    expect(IsBasicUrl(finished, '0')).toBe(finished)
})

it.each([
  ['https://a.example/Upload/b.c/IMG 1.JPG?x=/y.mp4', 'IMG 1.JPG', 'image'],
  ['Upload/clip.MOV', 'clip.MOV', 'video'],
  ['notes.tar.gz', 'notes.tar.gz', 'other'],
  ['a.png/mp3', 'mp3', 'other'],
])('a stored file is known by its extension: %s', (Works, name, suffix) => {
  // The query is cut off before the last slash is looked for, so /y.mp4 in it does not count. A
  // name without a point has no extension, even if it reads mp3.
  expect(FilterText('ImageToFormat', { Works })).toMatchObject({ name, suffix, online: '1', value: 100 })
})

describe('pictures in rich text', () => {
  // The first a.png is plain text and the data-src belongs to another attribute; neither may be
  // touched. Upper case and single quotes must be recognised.
  const html = '<p>a.png</p><img src="a.png"><IMG data-src="x" class=\'b\' src=\'a.png\'/><img src="https://b.example/c.png">'

  it('shows and saves them', () => {
    const shown = FilterText('TextToImage', { value: html, online: '1' })
    expect(filterHtmlImgSrc(shown)).toEqual([`${$config.mediaHeader}/a.png`, `${$config.mediaHeader}/a.png`, 'https://b.example/c.png'])
    // Saving gives back the exact markup, quotes and spacing included. The picture on another host
    // keeps its address both ways.
    expect(FilterText('TextToImage', { value: shown, type: 'replaceSrc' })).toBe(html)
  })

  it('takes a path literally', () => {
    // In a replacement string $1 and $& would stand for parts of the match. Because a function
    // supplies the replacement, they stay as written.
    expect(FilterText('TextToImage', { value: '<img src="$1$&.png">' })).toBe(`<img src="${$config.baseUrl}/$1$&.png">`)
  })
})

// Object.fromEntries makes __proto__ an ordinary key, which an object literal would not. In the
// fourth link the last slash lies behind the question mark, so the 12 there is not taken for an
// id.
it.each([
  ['https://a.example/pages/a/b?x=1&y=&__proto__=2', { router: '/pages/a/b', query: Object.fromEntries([['x', '1'], ['y', ''], ['__proto__', '2']]) }],
  ['https://a.example/pages/a/b', { router: '/pages/a/b', query: {} }],
  ['https://a.example/detail/123?Popup=no', { router: '/detail', query: { id: '123' } }],
  ['https://a.example/pages/a?back=/b/12', { router: '/pages/a', query: { back: '/b/12' } }],
  ['', { router: '/', query: {} }],
])('reads the link %s', (link, result) => {
  expect(getHrefQuery(link)).toEqual(result)
})

it.each([
  ['/p?a=1&jumpMethod=local&b=2', '/p?a=1&b=2'],
  ['/p?a=1&JUMPMETHOD=local', '/p?a=1'],
  ['?jumpMethod=local&b=2', 'b=2'],
  ['/p?a=1', '/p?a=1'],
])('takes a parameter out of %s', (link, result) => {
  // The separator in front of the parameter stays for the next one; at the end of the text it is
  // dropped. Upper and lower case count as the same name.
  expect(removeParamFromUrl(link, 'jumpMethod')).toBe(result)
})

it.each([
  ['https://bucket.store.com/Upload/2024/a.com.png', 'Upload/2024/a.com.png'],
  ['http://www.store.com:9000/Im/中.png', 'Im/中.png'],
  ['https://store.com.cn/Upload/a.png', 'https://store.com.cn/Upload/a.png'],
  ['Upload/a.png', 'Upload/a.png'],
])('finds the stored object of %s', (address, path) => {
  // Only a host that ends in .com is removed, with its port. In store.com.cn more follows, and in
  // a.com.png the .com is part of a file name.
  expect(extractDomain(address)).toBe(path)
})

describe('parserAddress', () => {
  const here = { longitude: 116.4, latitude: 39.9 }

  it('asks with the longitude first and keeps what is text', async () => {
    // The empty list for the city is not text, so the expected place has no city.
    const regeocode = { formatted_address: '北京市东城区', addressComponent: { country: '中国', province: '北京市', city: [] } }
    request.mockResolvedValueOnce({ text: JSON.stringify({ regeocode }) })
    expect(await parserAddress(116.4, 39.9)).toEqual({ ...here, country: '中国', province: '北京市', address: '北京市东城区' })
    expect(new URL(request.mock.lastCall![0].url).searchParams.get('location')).toBe('116.4,39.9')
  })

  it('gives the coordinates when refused and fails when there is no answer', async () => {
    // The first answer is a refusal without an address, the second is no JSON at all. Both leave
    // just the coordinates.
    request.mockResolvedValueOnce({ text: '{"status":"0"}' }).mockResolvedValueOnce({ text: '<html>' })
    expect(await parserAddress(116.4, 39.9)).toEqual(here)
    expect(await parserAddress(116.4, 39.9)).toEqual(here)
    // A failed request reaches the caller as it is, so it can be told from a position without an
    // address.
    request.mockRejectedValueOnce({ errMsg: 'request:fail timeout' })
    await expect(parserAddress(116.4, 39.9)).rejects.toEqual({ errMsg: 'request:fail timeout' })
  })
})

it('measures the way between two places', () => {
  expect(getFlatternDistance('39.9', 116.4, 39.9, 116.4)).toBe('0')
  // One degree along the equator.
  expect(getFlatternDistance(0, 0, 0, 1)).toBe('111319')
})
