/** Tasks that the app proposes. */
export const templates = [
  { id: '1', txt: '关注圈子并在群里打个招呼', gold_coins: '1', upper_limit: '20' },
  { id: '2', txt: '发一张本周运动的照片', gold_coins: '2', upper_limit: '20' },
  { id: '3', txt: '邀请一位朋友加入圈子', gold_coins: '5', upper_limit: '10' },
]
