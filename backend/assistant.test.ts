/*
 * Drives the route that writes event texts by holding a conversation with it and checking price,
 * city, times and wording of each answer. A signed-in sender is made once per test, and its calls
 * then follow one another in the order they are awaited. Turns go out as a numbered list, so a
 * test decides with each call how much of the earlier talk the backend gets to see.
 */
import type { AssistantTurn } from '../contract'
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, signIn } = useBackend()

/**
 * A plain string becomes a turn of the user, while an AssistantTurn keeps its own role, so that a
 * text already shown can be sent back. `ask('a')` sends `user_content[0][content]=a` and
 * `user_content[0][role]=user`; `ask()` sends only the room and the label.
 */
async function desk(label_id: string, room_id = '201') {
  const lin = await signIn()
  return async (...said: (string | AssistantTurn)[]) => {
    const turns = said.map((turn): AssistantTurn => typeof turn === 'string' ? { content: turn, role: 'user' } : turn)
    const fields = turns.flatMap(({ content, role }, index) => [[`user_content[${index}][content]`, content], [`user_content[${index}][role]`, role]])
    return call('/zv-ai/content-release', { room_id, label_id, ...Object.fromEntries(fields) }, lin)
  }
}

it('writes events to come, in the city of their circle, and follows what people want otherwise', async () => {
  const ask = await desk('1')
  const { data: { res, data: first } } = await ask()
  expect(res).toBe('ok')
  expect(first).toMatchObject({ label: '1', city: '杭州市', fullText: expect.stringContaining('38元') })
  expect(Date.parse(first.start_time.replace(' ', 'T'))).toBeGreaterThan(Date.now())
  // These are strings, so the comparison follows time only while both have the same padded format.
  expect(first.end_time > first.start_time).toBe(true)

  const after = async (wish: string) => (await ask(wish)).data.data
  const day = ({ start_time }: { start_time: string }) => new Date(start_time.replace(' ', 'T')).getDay()
  expect((await after('短一点')).content.length).toBeLessThan(first.content.length)
  // `getDay` counts from Sunday as 0, so this is a Sunday and the 3 below a Wednesday.
  expect(day(await after('换一天'))).toBe(0)
  expect(day(await after('改到周三晚上吧'))).toBe(3)
  expect(await after('太贵了，便宜一点')).toMatchObject({ content: expect.stringContaining('25元'), start_time: expect.stringContaining('19:00') })
})

it('goes on from the text that people have seen, when an answer was lost', async () => {
  const ask = await desk('1')
  const seen: AssistantTurn = { content: (await ask()).data.data.fullText, role: 'system' }
  // The answer is dropped on purpose. The next call repeats the wish, and the price still falls
  // only once, from 38 to 25; two such wishes within one list bring it to 15.
  await ask(seen, '便宜一点')
  expect((await ask(seen, '便宜一点', '唱首歌', '改到周三')).data.data).toMatchObject({ content: expect.stringContaining('25元'), fullText: expect.stringContaining('周三 14:00') })
  expect((await ask(seen, '便宜一点', '便宜一点')).data.data.content).toContain('15元')
})

it('never says the same twice, and says what it cannot do', async () => {
  const ask = await desk('6')
  const texts = new Set<string>()
  // Turn 0 sends no wish and gets the first text, the other 29 ask for new wording. The set
  // reaches 30 only if no text repeats.
  for (let turn = 0; turn < 30; turn++)
    texts.add((await ask(...turn ? ['换个写法'] : [])).data.data.fullText)
  expect(texts.size).toBe(30)
  expect(await ask('唱首歌')).toMatchObject({ data: { res: 'info', txt: expect.stringContaining('短一点') } })
  expect(await ask('便宜一点')).toMatchObject({ data: { res: 'info', txt: expect.stringContaining('只写在活动里') } })
  expect(await (await desk('6', '202'))(), 'only leaders have it write').toMatchObject({ code: 2001 })
})
