/*
 * Supplies the profiles of the singles' circle. Their titles are empty, and the contact details
 * come from usual(), the same for all of them.
 */
import type { Seed } from '.'
import { contentKind } from '../../../../contract'

const { love } = contentKind

/** Who looks for somebody in the circle for singles. */
export function singles(): Seed[] {
  // `age` holds a date of birth, not a number of years. Two looks parted by a space give two
  // photos; the star makes the skiing one a clip.
  return [
    [love, '211', '1012', '', 'river-run', { sex: '2', age: '2000-04-12', city: '杭州市', height: '165', weight: '50', occupation: '编辑', annual_salary: '3', hobby: '晨跑、看展', introduction: '每天六点半从断桥出发，配速六分，可以边跑边聊。' }],
    [love, '211', '1010', '', 'yoga-window tea-field', { sex: '2', age: '1995-10-08', city: '杭州市', height: '168', weight: '52', occupation: '瑜伽老师', annual_salary: '3', hobby: '瑜伽、徒步、手冲咖啡', introduction: '周末往山里跑，会煮咖啡。' }],
    [love, '211', '1008', '', 'skiing*', { sex: '2', age: '1998-05-20', city: '杭州市', height: '166', weight: '51', occupation: '插画师', annual_salary: '3', hobby: '滑雪、晨跑', introduction: '想找一个摔倒也会笑的人。' }],
    [love, '211', '1006', '', 'cherry-blossom dog-walk', { sex: '2', age: '1999-07-18', city: '杭州市', height: '162', weight: '48', occupation: '老师', annual_salary: '2', hobby: '遛狗', introduction: '慢热，但是狗不慢。' }],
  ]
}
