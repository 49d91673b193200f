import type { Rule } from '@/components/forms/rules'

export const kinds = [
  { value: '0', text: '中华人民共和国居民身份证' },
  { value: 'B', text: '港澳居民往来内地通行证' },
  { value: 'C', text: '台湾居民来往大陆通行证' },
  { value: 'P', text: '外国人永久居留证' },
]

/** Only a resident's card says how names and numbers look; on the others there are letters. */
export const isResident = (kind: string) => kind === '0'

export function papersRules({ name, identityType, identity }: { name: string, identityType: string, identity: string }, { HAN, IDCARD }: { HAN: RegExp, IDCARD: RegExp }): Rule[] {
  const free = !isResident(identityType)
  return [
    ['name', name, '请完善姓名'],
    ['identity', identity, '请完善证件号'],
    ['name', free || HAN.test(name), '请输入正确的姓名'],
    ['identity', free || IDCARD.test(identity), '请输入正确的身份证号'],
  ]
}
