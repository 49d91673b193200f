/** Provinces with some of their cities; a code is that of the city's banks. */
const areas: Record<string, Record<string, string>> = {
  浙江省: { 杭州市: '3310', 宁波市: '3320', 温州市: '3330', 嘉兴市: '3350', 绍兴市: '3370', 金华市: '3380' },
  江苏省: { 南京市: '3010', 无锡市: '3020', 常州市: '3040', 苏州市: '3050', 南通市: '3060' },
  广东省: { 广州市: '5810', 深圳市: '5840', 珠海市: '5850', 佛山市: '5880', 东莞市: '6020' },
  四川省: { 成都市: '6510', 绵阳市: '6590', 乐山市: '6650' },
  福建省: { 福州市: '3910', 厦门市: '3930', 泉州市: '3970' },
  北京市: { 北京市: '1000' },
  上海市: { 上海市: '2900' },
}

/**
 * Ids are positions in this list, so new names belong at the end.
 */
const names = ['中国工商银行', '中国农业银行', '中国银行', '中国建设银行', '交通银行', '招商银行', '中信银行', '浦发银行', '兴业银行', '中国民生银行', '平安银行', '杭州银行', '宁波银行']

export const provinces = Object.keys(areas).map(province_name => ({ province_name }))

export function citiesOf(province: string) {
  // An unknown province, or an inherited name such as 'toString', gives an empty list.
  const cities = Object.hasOwn(areas, province) ? areas[province]! : {}
  return Object.entries(cities).map(([city_name, code]) => ({ city_name, code }))
}

/**
 * Ids come from the full list, not from the matches: '宁波' finds one bank with id '13'. An empty or
 * blank keyword matches every name.
 */
export const banksLike = (keyword = '') => names.flatMap((label, index) => label.includes(keyword.trim()) ? [{ id: String(index + 1), label }] : [])
