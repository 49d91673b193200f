/*
 * Passes one value per row through withoutSecrets and compares the copy: records with nested
 * lists, JSON text, queries and plain text.
 */
import { expect, it } from 'vitest'
import { withoutSecrets } from './log'

// A secret word counts anywhere in a key, so pay_pwd is masked and order_number stays. A masked
// number turns into text, as with 530, and a list keeps its length. In a query the mask ends
// before the next &, which leaves x=2 readable.
it.each([
  [{ username: 'a', pwd: 'zolvan123', nested: [{ token: 'abc', name: 'b' }] }, { username: 'a', pwd: '***', nested: [{ token: '***', name: 'b' }] }],
  [{ code: 530, msg: '登录过期' }, { code: '***', msg: '登录过期' }],
  ['/logreg/sign?username=1&code=246810&x=2', '/logreg/sign?username=1&code=***&x=2'],
  ['{"password":"secret","name":"b"}', '{"password":"***","name":"b"}'],
  [{ pay_pwd: '123456', receipt: 'MII', order_number: 'ZV1' }, { pay_pwd: '***', receipt: '***', order_number: 'ZV1' }],
  [{ identity: '110105199003072316', bankCard: '6222000011112222', picture: 'uploads/me.png', mobile: '' }, { identity: '***', bankCard: '***', picture: '***', mobile: '' }],
  [{ license: ['uploads/a.png'], qualifications: ['uploads/b.png'], list: ['c'] }, { license: ['***'], qualifications: ['***'], list: ['c'] }],
  ['person?picture=uploads/me.png&video_file=https://a.example/b.mp4&x=2', 'person?picture=***&video_file=***&x=2'],
  ['没有秘密', '没有秘密'],
])('keeps secrets out of the log: %j', (value, logged) => {
  expect(withoutSecrets(value)).toEqual(logged)
})
