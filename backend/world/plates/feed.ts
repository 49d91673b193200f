/*
 * Supplies the entry tiles of the plates page and the cards of circles shown in a feed. Both
 * columns of tiles hold three, one of them with a button, so a change to one column needs its
 * match in the other.
 */
import type { EntryTile, FeedCircle } from '../../../contract'
import type { CircleOfPeople } from '../circles/circles'
import { local } from '../../../contract/local'
import { tile } from '../../pictures/address'
import { isOpen } from '../circles/entry'
import { listedCircle } from '../circles/listed'

/** Two columns of the same height. */
export const tiles: EntryTile[][] = [
  [
    { isPath: tile('together'), label: '不约而同', isDescribe: '谁和你想到一起', isButton: true, isButtonText: '去匹配', code: 'together' },
    { isPath: tile('voice'), label: '语音速配', isDescribe: '先听声音', code: 'voice' },
    { isPath: tile('activity'), label: '附近活动', isDescribe: '这周就能去', code: 'activity' },
  ],
  [
    { isPath: tile('video'), label: '视频速配', isDescribe: '面对面聊聊', code: 'video' },
    { isPath: tile('partner'), label: '搭子速配', isDescribe: '谁和你一样有空', isButton: true, isButtonText: '看看谁在', code: local.matchCode },
    { isPath: tile('circle'), label: '热门圈子', isDescribe: '找到同好', code: 'circle' },
  ],
]

export function feedCircle(circle: CircleOfPeople, reader = ''): FeedCircle {
  // The listed circle is spread first, so the fields below win over its own. The first member
  // counts as the master.
  return {
    ...listedCircle(circle, reader),
    master_id: circle.members[0],
    verification: isOpen(circle.id) ? '0' : '1',
    type: circle.tags.map(type => ({ type })),
  }
}
