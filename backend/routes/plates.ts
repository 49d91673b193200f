/*
 * Answers the lists of activities and clubs, the start page with its circles, and the check before
 * looking for a partner. Lists come from the world modules, are cut to the requested page and sent
 * together with the filter choices and banners. Two of the handlers also push a message over the
 * socket before they return: the start page announces the newest activities, and the check offers
 * somebody to talk to. The banners are built once, while the module loads.
 */
import type { BannerEntry, PlateEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse } from '../handler'
import { banner } from '../pictures/address'
import { push } from '../sockets'
import { partnerFor } from '../world/calls/played'
import { priceOf } from '../world/calls/prices'
import { circles } from '../world/circles/circles'
import { balanceOf } from '../world/money/ledger'
import { pageOf } from '../world/pages'
import { personOf } from '../world/people/people'
import { labels } from '../world/people/profiles'
import { activitiesFor, listedActivity, sportsWithActivities } from '../world/plates/activities'
import { clubKinds, clubsFor } from '../world/plates/clubs'
import { feedCircle, tiles } from '../world/plates/feed'
import { harmony } from '../world/plates/tacit'

export const plates: Handlers<keyof PlateEndpoints> = {
  'GET /lug-activity/list': ({ user, params }) => ({
    list: pageOf(activitiesFor(user?.user_id ?? '', params), params).map(activity => listedActivity(activity, user?.user_id ?? '')),
    quick_filtering: [{ id: '', type: '最新' }, ...sportsWithActivities()],
    cost: [{ id: '1', type: '免费' }, { id: '2', type: '付费' }],
    banner: activityBanners,
  }),

  'GET /clubs/list': ({ params }) => ({
    list: pageOf(clubsFor(params), params),
    quick_filtering: [{ id: 'suggest_2', type: '推荐' }, ...clubKinds()],
    type_list: clubKinds(),
    banner: clubBanners,
  }),

  'GET /zv/index': ({ user, params }) => {
    // Without a login the id is empty, which lets one filter serve both cases.
    const reader = user?.user_id ?? ''
    const isFirst = Number(params.page) === 1
    // Circles the reader already belongs to are not recommended. Their own new ones come back
    // through add_list below.
    const found = circles.filter(({ members }) => !members.includes(reader))
    // The announcement goes out with the first page alone, otherwise scrolling down would repeat
    // it. For the same reason add_list is empty on later pages.
    if (isFirst)
      push(reader, { type: 'Horn', list: news() })
    return {
      nav_list: tiles,
      recommended_activity: activitiesFor(reader, { suggest: '2' }).slice(0, 3).map(activity => listedActivity(activity, reader)),
      add_list: isFirst ? circles.filter(({ fresh, members }) => fresh && members[0] === reader).map(circle => feedCircle(circle, reader)) : [],
      recommended_circles: pageOf(found, params).map(circle => feedCircle(circle, reader)),
      matching: [{ id: '3', child: harmony }],
      quick_filtering: [{ id: 'suggest_2', type: '推荐' }],
    }
  },

  'GET /zv/verification': ({ user }) => {
    // Checked before anything is pushed. Saving the profile sets the field to '1', after which
    // this passes.
    if (user.complete_information === '0')
      refuse(531, '请先完善个人信息')
    // Whoever looks for a partner hears who is there to talk right now.
    const { user_id, name, picture } = partnerFor(user.user_id, 1)
    // The prices are those of the offered partner, while zv_money below is the balance of the
    // person asking, so the app can compare the two.
    const { audio, video, audio_money, video_money } = priceOf(user_id)
    // The prices and the balance are turned into strings for the message, while audio and video
    // pass through as priceOf gives them.
    push(user.user_id, { type: 'SpeedDatingIm', user_id, name, picture, message: '刚运动完，聊两句？', audio, video, audio_money: String(audio_money), video_money: String(video_money), zv_money: String(balanceOf(user.user_id, 'coins')) })
    return ''
  },
}

/** What the app calls out: the newest activities. */
const news = () => activitiesFor('', {}).slice(0, 3).map(({ user_id, title }) => `${personOf(user_id)!.name}发起了「${title}」`)

/**
 * URLSearchParams encodes the title, which may hold Chinese text. This has to stand above the
 * banner lists, because they call it while the module loads.
 */
const ofType = (plateType: string, typeId: string, title: string) => `/pages/subPack/index/indexSpecificType?${new URLSearchParams({ plateType, typeId, title })}`

/** Pages that nothing else leads to. */
const activityBanners: BannerEntry[] = [
  { pic: banner('run'), link: ofType('1', '3', '跑步活动') },
  { pic: banner('poster'), link: `/pages/subPack/index/bannerDetails?${new URLSearchParams({ bg: 'poster/activity-run.png' })}` },
  { pic: banner('ask') },
]
/**
 * The first banner takes the first label for its link and its title, so labels must hold at least
 * one entry when this module loads.
 */
const clubBanners: BannerEntry[] = [
  { pic: banner('coach'), link: ofType('2', labels[0]!.id, `${labels[0]!.type}搭子`) },
  { pic: banner('modes'), link: '/pages/index/indexSwitch' },
  { pic: banner('badge'), link: '/pages/index/index2' },
]
