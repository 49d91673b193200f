/** Codes count from 1; what people enter by themselves is always the last. */
const choices = (...labels: string[]) => labels.map((label, index) => ({ id: String(index + 1), label }))

/** What the questionnaire offers. */
export const healthOptions = {
  purpose: choices('减脂塑形', '增肌增重', '提升体能', '缓解压力', '改善体态', '康复训练', '备战比赛'),
  sports_experience: choices('跑步', '球类运动', '游泳', '骑行', '力量训练', '瑜伽普拉提', '其他'),
  injury_experience: choices('颈椎', '肩部', '肘腕', '腰背', '髋部', '膝盖', '脚踝', '心肺疾病', '其他'),
  sleep_quality: choices('很好', '较好', '一般', '较差', '经常失眠'),
  training_frequency: choices('几乎不训练', '每周1至2次', '每周3至4次', '每周5次以上'),
}

/** Stands alone in an answer to one of the two questions about the past. */
export const NOTHING = '0'
/** Asks for words of one's own. */
export const otherOf = { sports_experience: '7', injury_experience: '9' } as const

export interface HealthAnswers {
  sex: string
  height: string
  weight: string
  sports_experience_other: string
  injury_experience_other: string
  sleep_quality: string
  training_frequency: string
}

export type SeveralAnswers = Record<'purpose' | 'sports_experience' | 'injury_experience', string[]>

export interface HealthEndpoints {
  'GET /home/my-health-info': { params: object, data: HealthAnswers & SeveralAnswers & { birth: string } }
  /** `age` carries the birth date, and lists travel as codes with commas. `confirm`: the server had asked to look over the answers. */
  'POST /home/my-health-info-mod': { params: HealthAnswers & Record<keyof SeveralAnswers, string> & { age: string, confirm?: '1' }, data: '' }
}
