/**
 * Each code is text and carries a label and a form of address.
 */
export const sex_option = [
  { label: '男', title: '先生', code: '1' },
  { label: '女', title: '女士', code: '2' },
]
