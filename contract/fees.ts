/** What a circle charges. Prices are whole coins as text, '' for none. */
export interface CircleFees {
  /** '1' for entry, '2' entry is free. */
  circle_charges: string
  /** How contents of a free circle may be paid: '1' piece by piece, '2' by paying members, who see all of them. */
  charging_method: string[]
  /** '0' once, '1' by the month. */
  zv_currency_type: string
  /** Once, or for a month. */
  zv_currency: string
  zv_currency_half_year: string
  zv_currency_year: string
  /** For a month that renews itself. */
  zv_currency_coiled: string
}

/** Nothing is decided yet. */
export function noFees(): CircleFees {
  return { circle_charges: '', charging_method: [], zv_currency_type: '', zv_currency: '', zv_currency_half_year: '', zv_currency_year: '', zv_currency_coiled: '' }
}

/** Members pay: for entry, or to see the contents. */
export function hasPayingMembers({ circle_charges, charging_method }: Pick<CircleFees, 'circle_charges' | 'charging_method'>) {
  return circle_charges === '1' || charging_method.includes('2')
}

/** What is wrong with prices by the month: the longer somebody pays for, the less a month may cost. */
export function periodFault(fees: Pick<CircleFees, 'zv_currency' | 'zv_currency_half_year' | 'zv_currency_year' | 'zv_currency_coiled'>): string {
  const [month, coiled, half, year] = [fees.zv_currency, fees.zv_currency_coiled, fees.zv_currency_half_year, fees.zv_currency_year].map(Number) as [number, number, number, number]
  if (!(coiled > 0))
    return '连续包月单价不能小于0'
  if (month < coiled)
    return '连续包月单价不能大于每月单价'
  if (month < half / 6)
    return '半年价格的每月单价不能大于每月价格，请合理设置'
  if (half > 0)
    return half / 6 < year / 12 ? '一年价格的每月单价不能大于半年的每月单价，请合理设置' : ''
  return month < year / 12 ? '一年价格的每月单价不能大于每月价格，请合理设置' : ''
}

/** The first thing that is wrong with a circle's fees, or ''. */
export function feesFault(fees: CircleFees): string {
  if (!['1', '2'].includes(fees.circle_charges))
    return '请选择进入圈子是否收费'
  if (!hasPayingMembers(fees))
    return ''
  if (!['0', '1'].includes(fees.zv_currency_type))
    return '请选择收费设置'
  if (!(Number(fees.zv_currency) > 0))
    return '金额不能小于0'
  return fees.zv_currency_type === '1' ? periodFault(fees) : ''
}
