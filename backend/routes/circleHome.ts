/*
 * Builds the home page of a circle for one reader, and also serves its notice switch, the kinds of
 * content and its members. The page is made from tabs: itemsOf is asked for each tab to find out
 * which have anything to show, and then once more for the items of the open one. It draws on
 * posts, on the files in them or on voices, depending on the tab. Posts go through itemFor, which
 * gives each kind its own fields.
 */
import type { CircleHomeEndpoints, CircleItem, ContentKind } from '../../contract'
import type { Handlers } from '../handler'
import type { CircleOfPeople } from '../world/circles/circles'
import type { Content } from '../world/content/content'
import { contentKinds, contentKind as kind } from '../../contract'
import { money } from '../../contract/money'
import { refuse, reply } from '../handler'
import { circleCode, circleLink } from '../pictures/address'
import { shownMembers } from '../world/chat/roles'
import { circleOf } from '../world/circles/circles'
import { viewsOf } from '../world/circles/life'
import { voices } from '../world/circles/media'
import { hears } from '../world/circles/seen'
import { yearsSince } from '../world/clock'
import { salaryOf } from '../world/content/cards'
import { contents } from '../world/content/contents'
import { distanceTo } from '../world/content/distance'
import { rowOf } from '../world/content/rows'
import { seenBy } from '../world/content/seen'
import { timeOf } from '../world/content/time'
import { pageOf } from '../world/pages'
import { personOf } from '../world/people/people'

export const circleHome: Handlers<keyof CircleHomeEndpoints> = {
  'GET /circle/circles-more-info': ({ user, params }) => {
    const circle = circleOf(params.id) ?? refuse(2001, '圈子不存在或已解散')
    // Only tabs with something for this reader are offered. The tag is left out here on purpose:
    // narrowing the open tab by a tag must not make other tabs disappear.
    const label_list = tabs.filter(({ id }) => itemsOf(circle, user.user_id, id).length)
    // Without a chosen tab the first one that has items opens, so the order of tabs decides what a
    // visitor sees first.
    const type = params.type || label_list[0]?.id || ''
    const items = itemsOf(circle, user.user_id, type, params.type_str)
    // The tags offered come from the whole tab, not from the narrowed items, so choosing one tag
    // does not remove the others. Paging is applied to the items alone.
    return {
      info: {
        name: circle.name,
        room_number: circle.number,
        brief_introduction: circle.introduction,
        background_image: circle.cover,
        QR_code: circleCode(circle.number),
        url: circleLink(circle.number),
        urlI: `/pages/subPack/chat/room/set-up?id=${circle.id}`,
        master_id: circle.members[0]!,
        is_love: circle.circle_type === '1' ? '1' : '0',
        notice_set: circle.mutedBy.includes(user.user_id) ? '0' : '1',
        fees: '',
        label_list,
      },
      list: { list: pageOf(items, params), type_str_list: tagsOf(circle, type) },
    }
  },

  'POST /live-chat/circle-notice-status': ({ user, params }) => {
    const circle = circleOf(params.sid) ?? refuse(2001, '圈子不存在或已解散')
    // Removing the user first keeps mutedBy free of duplicates. Only '0' puts the id back; any
    // other value leaves the notices on.
    circle.mutedBy = circle.mutedBy.filter(id => id !== user.user_id)
    if (params.notice_set === '0')
      circle.mutedBy.push(user.user_id)
    return reply(200, '', params.notice_set === '0' ? '已关闭通知' : '已开启通知')
  },

  'GET /circle/release-label': () => ({ list: Object.entries(contentKinds).map(([id, { title }]) => ({ id, title })) }),

  'GET /live-chat/room-ranking': ({ user, params }) =>
    shownMembers(circleOf(params.room_id) ?? refuse(2001, '圈子不存在或已解散'), user.user_id).flatMap(id => personOf(id) ?? []).map(({ user_id, name, picture }) => ({ user_id, name, picture })),
}

/** What people look for first comes first; two kinds would bear the name of a tab of the room's own. */
const tabs = [
  ...[kind.activity, kind.lesson, kind.groupBuy, kind.knowledge].map(label => tabOf(label)),
  { id: '5', title: '视频' },
  { id: '6', title: '图片' },
  { id: '7', title: '语音' },
  ...[kind.goods, kind.share, kind.partner, kind.order, kind.love, kind.consultation, kind.task, kind.modelCard].map(label => tabOf(label)),
  tabOf(kind.talk, '热聊'),
  tabOf(kind.video, '短片'),
  ...[kind.massage, kind.information].map(label => tabOf(label)),
]

/**
 * The id is the tab code of the kind, not its label, since contentsIn compares by that code. Being
 * a function declaration, it can already be called by tabs above while the module loads; an arrow
 * function in a const could not.
 */
function tabOf(label: ContentKind, name?: string) {
  const { tab, title } = contentKinds[label]!
  return { id: tab, title: name ?? title }
}

/**
 * Goes through the tab code, so kinds that share a code would appear under the same tab.
 */
function contentsIn(circle: CircleOfPeople, tab: string) {
  return contents.filter(({ room_id, label_id }) => room_id === circle.id && contentKinds[label_id]!.tab === tab)
}

/** What all of them bear narrows nothing. */
function tagsOf(circle: CircleOfPeople, tab: string) {
  const own = contentsIn(circle, tab)
  // A tag stays only if at least one post lacks it. Posts tagged [a, b] and [a] leave just b, and
  // a single post leaves no tags at all.
  return [...new Set(own.flatMap(({ tags }) => tags))].filter(tag => own.some(({ tags }) => !tags.includes(tag)))
}

/**
 * Returns plain addresses for videos and pictures, and objects for voices and posts. The tag
 * narrows posts only.
 */
function itemsOf(circle: CircleOfPeople, reader: string, tab: string, tag = ''): (CircleItem | string)[] {
  // The files come from seenBy, so they are those this reader gets to see in each post. The
  // circle's showcase is added after them.
  const media = contents.filter(({ room_id }) => room_id === circle.id).flatMap(content => seenBy(content, reader).files).concat(circle.showcase)
  // A file used in several posts appears once, at the place of its first use.
  const files = (code: string) => [...new Set(media.filter(file => file.code === code).map(({ url }) => url))]
  switch (tab) {
    case '5': return files('2')
    case '6': return files('1')
    // A voice needs a reader who hears the circle and a speaker who is still a member. The sound
    // file follows from the length: 7 seconds give sound/7.wav and the duration 7".
    case '7': return voices.filter(({ from }) => hears(circle, reader) && circle.members.includes(from)).map(({ id, from, seconds, time }) =>
      ({ id, url: `sound/${seconds}.wav`, duration: `${seconds}"`, time, name: personOf(from)!.name }))
    default: return contentsIn(circle, tab).filter(({ tags }) => !tag || tags.includes(tag)).map(content => itemFor(content, reader))
  }
}

/**
 * Turns the three flags into labels in a fixed order; flags that are not '1' leave nothing behind.
 */
function offersOf({ free_shipping, return_without_reason, expected_shipment }: Content) {
  return [
    free_shipping === '1' ? '包邮' : '',
    return_without_reason === '1' ? '七天无理由' : '',
    expected_shipment === '1' ? '次日发' : '',
  ].filter(Boolean)
}

/**
 * All kinds share the row and the number of views, and each case adds what its card needs. A new
 * kind of content falls into the default, with address and distance.
 */
function itemFor(content: Content, reader: string): CircleItem {
  const { label_id, user_id, tags } = content
  // The author must still exist, because the result is unpacked without a check.
  const { name, picture, sex } = personOf(user_id)!
  const row = rowOf(content, reader)
  const common = { ...row, number_views: viewsOf(content) }
  switch (label_id) {
    case kind.activity:
    case kind.groupBuy:
    case kind.lesson:
      // The cover repeats the file of the row under another name, and the title of the kind serves
      // as type.
      return { ...common, user_id, name, picture, sex, type: contentKinds[label_id]!.title, cover: row.file, address: content.address, time: timeOf(content) }
    case kind.goods:
      return { ...common, type_str: tags, type_advantage_str: offersOf(content), money: money(content.money) }
    case kind.love:
    case kind.modelCard: {
      // This sex is the one stated in the post and hides the author's from above: such a card
      // describes the person in the post.
      const { sex, city, height, weight, occupation, hobby, three_dimensional, shoe_size } = content
      // The post's age field goes through yearsSince, so the years are worked out anew for each
      // request and not read from the post.
      return { ...common, sex, city, height, weight, occupation, hobby, three_dimensional, shoe_size, age: yearsSince(content.age), annual_salary: salaryOf(content.annual_salary) }
    }
    default:
      return { ...common, address: content.address, distance: distanceTo(content, reader) }
  }
}
