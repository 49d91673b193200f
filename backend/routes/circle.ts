/*
 * Lists circles and handles following, pinning and liking. For a list, chosen selects, searches
 * and orders the circles, pageOf cuts out a page if one was asked for, and entryFor shapes each
 * row for the reader. The actions change the shared records of circles and contents directly, so a
 * pin set by one request shows in the order and the entries of the next list. The list also
 * answers guests, which is why its user may be missing.
 */
import type { CircleEndpoints, CircleEntry } from '../../contract'
import type { Handlers } from '../handler'
import type { CircleOfPeople } from '../world/circles/circles'
import { local } from '../../contract/local'
import { refuse } from '../handler'
import { banner } from '../pictures/address'
import { admit } from '../world/circles/belonging'
import { circleKinds, circleOf, circles, circlesOf, kindId } from '../world/circles/circles'
import { isOpen } from '../world/circles/entry'
import { forget, remember } from '../world/circles/life'
import { listedCircle } from '../world/circles/listed'
import { chartOf } from '../world/circles/media'
import { contentOf } from '../world/content/contents'
import { cardsFor } from '../world/homeCards'
import { pageOf } from '../world/pages'
import { merchantBehind } from '../world/people/promotion'

export const circle: Handlers<keyof CircleEndpoints> = {
  'GET /circle/list': ({ user, params }) => {
    // These are all the matches. They are counted before paging, so count stays the full number
    // while list may hold just one page.
    const rows = chosen(user?.user_id ?? '', params)
    // Banners belong to suggest '2' and are left out when somebody is choosing where to publish.
    // Guests see their own two ahead of the common ones.
    return {
      list: (params.page ? pageOf(rows, params) : rows).map(circle => entryFor(circle, user?.user_id)),
      clubs: params.suggest === '5' ? merchantBehind(user?.user_id ?? '') ?? '' : '',
      count: rows.length,
      banner: params.suggest === '2' && params.circleRelease !== '1' ? [...user ? [] : guestBanners, ...banners] : [],
      type_list: kinds,
      creator: [{ id: '1', title: '我创建的' }],
      quick_filtering: [{ id: 'suggest_2', type: '' }, ...kinds.slice(0, 5)],
    }
  },

  'GET /circle/circle-card-mode': ({ user, params }) => cardsFor(user?.user_id, params),

  'POST /circle/follow-circle': ({ user, params }) => {
    const circle = circleOf(params.id) ?? refuse(2001, '圈子不存在')
    // Whoever is a member already goes straight to 'follow' and is not admitted a second time.
    if (!circle.members.includes(user.user_id)) {
      // A circle that is not open admits nobody here: the answer is 'join' and its members stay as
      // they are.
      if (!isOpen(circle.id))
        return { res: 'join' }
      admit(circle, user)
    }
    return { res: 'follow' }
  },

  'POST /circle/top-up': ({ user, params }) => {
    // Searching only the user's own circles makes membership a condition of pinning; an unknown
    // circle gets the same refusal.
    const circle = circlesOf(user.user_id).find(({ id }) => id === params.id) ?? refuse(2001, '关注圈子后才能置顶')
    // Taking the user out first keeps each id in pinnedBy at most once, even when the same circle
    // is pinned twice. With a code other than '1' this step alone does the unpinning.
    circle.pinnedBy = circle.pinnedBy.filter(id => id !== user.user_id)
    if (params.code === '1')
      circle.pinnedBy.push(user.user_id)
    return ''
  },

  'POST /circle-love/collection': ({ user, params }) => {
    const content = contentOf(params) ?? refuse(2001, '内容不存在或已删除')
    // Read before likedBy changes, because both steps below depend on the old state. With likedBy
    // [a, b], a call by b leaves [a]; the next call by b gives [a, b] again.
    const liked = content.likedBy.includes(user.user_id)
    content.likedBy = liked ? content.likedBy.filter(id => id !== user.user_id) : [...content.likedBy, user.user_id]
    // Has to go the same way as likedBy: a like withdrawn is forgotten, a new one remembered,
    // under the same room, user and content.
    liked ? forget('like', content.room_id, user.user_id, content.id) : remember('like', content.room_id, user.user_id, content.id)
    return ''
  },
}

const guestBanners = [
  { pic: banner('register'), link: '/pages/login/register' },
  { pic: banner('welcome'), link: '/pages/login/mini_program_login' },
]

/** Pages of the app that nothing else leads to, and one place on the web. */
const banners = [
  { pic: banner('feed'), link: '/pages/dynamic/index' },
  { pic: banner('plates'), link: '/pages/index/vertical-swiper' },
  { pic: banner('partner'), link: `/pages/user/details?match=${local.matchCode}` },
  { pic: banner('near'), link: '/pages/find/index' },
  { pic: banner('match'), link: '/pages/subPack/index/match/match?id=2' },
  { pic: banner('running'), link: '/pages/subPack/chat/room/set-up?id=202' },
  { pic: banner('recruit'), link: '/pages/subPack/index/details?id=6001' },
  { pic: banner('weekend'), link: 'https://zolvan.example/weekend', link_code: '1' },
  { pic: banner('help') },
  { pic: banner('voice'), link: '/pages/subPack/pair/voice?callType=voice' },
  { pic: banner('video'), link: '/pages/subPack/pair/voice?callType=video' },
]

/**
 * Flattens both lists of every group into one, group by group. The order matters, since the first
 * five become the quick filters of the list.
 */
const kinds = circleKinds.flatMap(({ one, two }) => [...one, ...two]).map(type => ({ id: kindId(type), type }))

/**
 * Here suggest names the source of the circles, unless circleRelease is '1', which overrides it.
 * The city counts only for the sources '1', '2' and '7', while keyword and quick_filtering narrow
 * any source.
 */
interface Filter { suggest: string, circleRelease?: string, city?: string, keyword?: string, quick_filtering?: string }

/**
 * Takes circles from the source asked for, then narrows them by keyword and kind, and finally
 * moves pinned ones to the front.
 */
function chosen(user_id: string, { suggest, circleRelease, city, keyword = '', quick_filtering }: Filter) {
  // The first member counts as the one who opened the circle.
  const isOwnNew = ({ fresh, members }: CircleOfPeople) => fresh && members[0] === user_id
  // For '2' the city decides only between circles that are equal in being the user's own new ones,
  // so an own new circle elsewhere still precedes an old one in the city. For '5', a user without
  // a merchant has each owner compared with himself, so all of the user's circles remain.
  const found = () => {
    // Members publish.
    switch (circleRelease === '1' ? '' : suggest) {
      case '1': return circles.filter(circle => circle.city === city)
      // Whoever has just opened a circle finds it first.
      case '2': return circles.toSorted((a, b) => Number(isOwnNew(b)) - Number(isOwnNew(a)) || Number(b.city === city) - Number(a.city === city))
      // Whoever works for a merchant publishes in the merchant's circles.
      case '5': return circlesOf(user_id).filter(({ members }) => members[0] === (merchantBehind(user_id) ?? members[0]))
      // Other people's circles in the city; those the user owns are left out.
      case '7': return circles.filter(circle => circle.city === city && circle.members[0] !== user_id)
      default: return circlesOf(user_id)
    }
  }
  // The filters make a new array, so the sort in place cannot reorder the shared circles. It is
  // also stable: two circles that are both pinned, or both not, keep the order their source gave
  // them.
  return found()
    .filter(({ name, number, tags, introduction }) => [name, number, introduction, ...tags].some(text => text.includes(keyword)))
    .filter(({ kind }) => !quick_filtering || kind === quick_filtering)
    .sort((a, b) => Number(b.pinnedBy.includes(user_id)) - Number(a.pinnedBy.includes(user_id)))
}

/**
 * Shapes one row for a particular reader: pinning, the chart and the listed fields all depend on
 * user_id.
 */
function entryFor(circle: CircleOfPeople, user_id = ''): CircleEntry {
  const { picture, circle_type, fresh, hearts, pinnedBy, tags } = circle
  // The spread comes first, so the fields below win where listedCircle returns one of the same
  // name.
  return {
    ...listedCircle(circle, user_id),
    picture,
    circle_type,
    top_time: pinnedBy.includes(user_id) ? 1 : 0,
    new: fresh ? '1' : '0',
    xin: hearts,
    world_channel: '0',
    type_str: tags,
    exhibition_chart_file: chartOf(circle, user_id),
  }
}
