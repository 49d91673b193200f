/*
 * Answers the requests about people: the signed-in person's own page, other persons' details and
 * albums, matching, visitors, follows, own content, chat and call prices, blocks and reports. The
 * handlers read and change lists imported from the world modules, so what one request writes shows
 * up in the next one, as with the visits that the details page records and the visitor list later
 * marks as seen. Input is checked before anything is stored, and the code after a check relies on
 * refuse not returning. Helpers at the bottom build the price choices, the circle rows and the
 * rows of own content.
 */
import type { ChargeOption, OwnContent, PeopleEndpoints, PersonCircle } from '../../contract'
import type { Handlers } from '../handler'
import type { Content } from '../world/content/content'
import { contentKinds } from '../../contract/content'
import { toYuan } from '../../contract/money'
import { refuse, reply } from '../handler'
import { callPrices, priceOf } from '../world/calls/prices'
import { chatGifts, gifts } from '../world/chat/gifts'
import { entries } from '../world/chat/lists'
import { circlesOf } from '../world/circles/circles'
import { viewsOf } from '../world/circles/life'
import { newsOf } from '../world/circles/news'
import { lifeFor } from '../world/circles/seen'
import { ago, listTime } from '../world/clock'
import { contents } from '../world/content/contents'
import { contentsBy } from '../world/content/publishing'
import { rowOf } from '../world/content/rows'
import { feed } from '../world/feed/feed'
import { postFor } from '../world/feed/records'
import { balanceOf } from '../world/money/ledger'
import { memberUntil, plans, rights } from '../world/money/membership'
import { countedPage, pageOf } from '../world/pages'
import { nextCard, strangersTo } from '../world/partners/cards'
import { accountOf } from '../world/people/accounts'
import { detailsOf } from '../world/people/details'
import { isPerson, massageStates, masseurs, numberOf, reportReasons, reports, undisturbed, visit, visitsOf } from '../world/people/life'
import { FREE, payForMatch } from '../world/people/matching'
import { follows, people, personOf } from '../world/people/people'
import { labels, profileOf } from '../world/people/profiles'
import { blocks, chatPrices } from '../world/people/settings'
import { merchantOf } from '../world/providers/applications'

export const persons: Handlers<keyof PeopleEndpoints> = {
  'GET /home/user-info': ({ user = refuse(2001, '您还没有登录') }) => {
    // Without a login the default of the parameter has already refused, so user is set from here
    // on.
    const { user_id, name, picture, sex, real_name, real_person } = user
    // The same visits give two numbers below: all of them, and those still marked fresh because
    // the visitor list has not shown them yet.
    const seen = visitsOf(user_id)
    const masseur = masseurs.find(row => row.user_id === user_id)
    return {
      user_id,
      name,
      picture,
      sex,
      is_real: real_name,
      real_person,
      zv_number: numberOf(user_id),
      ip_address: user.position?.province || profileOf(user_id).province,
      message_state: masseur ? massageStates[masseur.state] : '',
      message_state_list: [massageStates],
      visitor: seen.length,
      visitor_add: seen.filter(({ fresh }) => fresh).length,
      attention: follows.filter(({ from }) => from === user_id).length,
      fans: follows.filter(({ to }) => to === user_id).length,
      member_info: { title: memberUntil(user_id) ? 'Zolvan会员 · 已开通' : '开通会员，解锁全部权益', state_button: memberUntil(user_id) ? '2' : '1', money: Number(plans[0].money), list: rights },
      currency: toYuan(balanceOf(user_id, 'money')),
      circle_leader_banner: 'static/images/circle-leader.png',
      circle_fee: '1',
    }
  },
  'POST /release-custom/massage-state': ({ user, params }) => {
    // Somebody without a row among the masseurs has no state to change, so the request ends here.
    const masseur = masseurs.find(({ user_id }) => user_id === user.user_id) ?? refuse(2001, '您还没有开通按摩服务')
    // The state is kept as an index into massageStates. An index past the end or text that is no
    // number finds no entry and is refused before the assignment, so the old state stays.
    masseur.state = massageStates[Number(params.state)] ? Number(params.state) : refuse(2001, '请选择服务状态')
    return ''
  },
  'POST /home/account-messages-number': ({ params: { username = [] } }) => username.map((username) => {
    // A name is first looked up as an account and then as the exact name of a person. If neither
    // fits, the name is still answered, with a sum that starts at 0.
    const owner = (accountOf(username) ?? people.find(({ name }) => name === username))?.user_id
    // Entries that are not listed stay out of the sum, even if they hold a message count.
    const rows = entries.filter(entry => entry.owner === owner && entry.listed)
    return { username, num: rows.reduce((sum, { message_count }) => sum + message_count, 0) }
  }),

  'GET /lug/details': ({ user, params: { user_id } }) => {
    // An unknown id is answered with the plain word 'error' instead of a refusal, so the caller
    // has to tell the two shapes of answer apart.
    if (!isPerson(user_id))
      return 'error'
    // Looking at one's own page or looking without a login leaves no visit. The visited person
    // comes first in the call, the visitor second.
    if (user && user.user_id !== user_id)
      visit(user_id, user.user_id)
    // The empty defaults let the lines below work for people without a merchant entry. Without a
    // qualification, is_clubs_info becomes an empty string instead of an object.
    const { room_id = '', qualification = [] } = merchantOf(user_id) ?? {}
    return {
      details: {
        ...detailsOf(personOf(user_id)!, user?.user_id),
        circle_list: { list: circleRows(user_id, user?.user_id) },
        is_clubs_info: qualification.length ? { room_id, qualification } : '',
      },
    }
  },
  'GET /coach/details-album': ({ user, params }) => {
    // Secret posts stay in the album for their author alone. A reader without a login has an
    // undefined id and so sees the open posts.
    const mine = feed.filter(post => post.user_id === params.user_id && (!post.secret || post.user_id === user?.user_id))
    return countedPage(mine, params, post => postFor(post, user?.user_id))
  },
  'GET /zv/lug-matching': ({ user, params }) => {
    // One address serves two uses: without a page the next card for the given room is drawn, and
    // with a page the request is a match that goes through payForMatch.
    if (!('page' in params))
      return { details: nextCard(user, params.room_id) }
    // Missing, zero or unreadable pages count as 1, and negative ones are raised to 1.
    const page = Math.max(1, Number(params.page) || 1)
    if (user.real_name === '0')
      refuse(2001, '请先完成实名认证，再匹配搭子', { code: 'no_real_name' })
    // The candidates are gathered before the match is paid for, and the check of the real name
    // comes before both, so a refusal there costs nothing.
    const candidates = strangersTo(user)
    const next = payForMatch(user, page)
    // The page picks the candidate by a fixed step instead of by chance. With 10 candidates page 1
    // gives (7 + 1) % 10 = 8 and page 2 gives (14 + 1) % 10 = 5. A next price of 0 is sent as an
    // empty string.
    return {
      details: detailsOf(candidates[(page * 7 + 1) % candidates.length]!, user.user_id),
      reminder: page === 1 ? `每天前${FREE}次匹配免费，会员不限次数` : '',
      lug_money: next || '',
    }
  },
  'POST /member/get-info': ({ user }) => ({ state: memberUntil(user.user_id) ? '1' : '0' }),

  'GET /home/visitor-list': ({ user, params }) => {
    const list = pageOf(visitsOf(user.user_id), params)
    // The visits on the requested page alone lose their mark. Those on later pages go on counting
    // as new on the person's own page until they are listed too.
    list.forEach(visit => visit.fresh = false)
    const isMember = !!memberUntil(user.user_id)
    return {
      member_state: isMember ? '1' : '0',
      list: list.map(({ visitor, at, times }) => {
        const { user_id, name, picture, sex } = personOf(visitor)!
        const { type } = profileOf(visitor)
        // Without a membership the title names the visitor's sex in place of the name. Any sex
        // other than '2' is worded as male.
        return { user_id, picture, title: isMember ? name : `一位${sex === '2' ? '女' : '男'}生看过你`, type: labels.filter(({ id }) => type.includes(id)).map(({ type }) => type), creation_time: ago(at), frequency: times }
      }),
    }
  },
  'GET /home/my-collection-list': ({ user, params }) => {
    // Each follow runs from one person to another. Code '1' lists those who follow the user,
    // anything else lists those whom the user follows.
    const [mine, other] = params.code === '1' ? ['to', 'from'] as const : ['from', 'to'] as const
    // The filter makes a new array, so reverse does not disturb the shared follows. It puts the
    // rows added last at the front. An empty search matches every name.
    const found = follows.filter(follow => follow[mine] === user.user_id).reverse().flatMap(({ at, ...follow }) => {
      const { user_id, name, picture, sex } = personOf(follow[other])!
      return name.includes(params.name ?? '') ? [{ user_id, name, picture, sex, creation_time: ago(at) }] : []
    })
    return countedPage(found, params)
  },
  'GET /home/get-release': ({ user, params }) => {
    const mine = contentsBy(user.user_id)
    // The tabs offer just the kinds this person has published, in the order of contentKinds. They
    // come from all the content, not from the filtered page, so choosing one tab does not make the
    // others vanish.
    const kinds = Object.keys(contentKinds).filter(id => mine.some(({ label_id }) => label_id === id))
    return {
      label_list: [{ id: '', title: '全部' }, ...kinds.map(id => ({ id, title: contentKinds[id]!.title }))],
      list: pageOf(mine.filter(({ label_id }) => !params.label_id || label_id === params.label_id), params).map(content =>
        ({ ...ownRow(content, user.user_id), ...content.appears && { is_del: 2, scheduled_release: content.appears } })),
    }
  },
  'GET /circle-love/collection-list': ({ user, params }) => {
    // The filter has already established that the reader likes these rows, which is why collection
    // can be a fixed 1 below.
    const liked = contents.filter(({ label_id, likedBy }) => likedBy.includes(user.user_id) && (!params.label_id || label_id === params.label_id))
    return { list: pageOf(liked, params).map(content => ({ ...ownRow(content, user.user_id), collection: 1 })) }
  },

  'GET /home/fee-setting': ({ user: { user_id } }) => {
    // An empty string means the call is switched off, and a price of 0 goes out as '-1', the value
    // that the choices call free. So audio '1' with money 0 becomes '-1', and with money 10
    // becomes '10'.
    const { audio, video, audio_money, video_money } = priceOf(user_id)
    // A chosen gift takes the place of a price: chat_money is then '-1', and a stored chat price
    // is not looked at.
    const gift = chatGifts.find(({ owner }) => owner === user_id)?.gift ?? ''
    return {
      chat_money: gift ? '-1' : chatPrices.find(({ owner }) => owner === user_id)?.money ?? '',
      chat_money_gift_id: gift,
      chat_money_audio: audio && String(audio_money || -1),
      chat_money_video: video && String(video_money || -1),
      gift_list: gifts,
      chat_money_list: options('条', 1, 2, 5, 10),
      chat_money_audio_list: minutes(5, 10, 20, 50),
      chat_money_video_list: minutes(10, 20, 50, 100),
      txt: '<p>收到的金币在对方付费后进入你的<a href="/pages/subPack/user/wallet/index">钱包</a>，平台收取30%服务费。</p><p>价格只影响新的聊天和通话，正在进行的不变。</p>',
    }
  },
  'POST /home/fee-setting': ({ user: { user_id }, params }) => {
    const { chat_money = '', chat_money_gift_id: gift = '', chat_money_audio = '', chat_money_video = '' } = params
    // The other page for chats takes parts of a coin.
    if (!/^(?:-1|\d+(?:\.\d{1,2})?)?$/.test(chat_money) || [chat_money_audio, chat_money_video].some(price => price && !/^(?:-1|\d{1,5})$/.test(price)))
      refuse(2001, '请输入正确的金额')
    // The first change gives the person a row of their own, copied from the prices that applied so
    // far. push returns the new length, so one less is the index of the row just added.
    const price = callPrices.find(price => price.user_id === user_id) ?? callPrices[callPrices.push({ ...priceOf(user_id) }) - 1]!
    // '-1' is not zero, so it switches the call on, and Math.max turns its price into 0. Empty and
    // '0' both switch the call off. '20' is stored as switched on with a price of 20.
    Object.assign(price, {
      audio: Number(chat_money_audio) ? '1' : '',
      video: Number(chat_money_video) ? '1' : '',
      audio_money: Math.max(0, Number(chat_money_audio)),
      video_money: Math.max(0, Number(chat_money_video)),
    })
    // Whoever opens the chat for everybody wants no gift either.
    replace(chatGifts, user_id, chat_money === '-1' && gifts.some(({ id }) => id === gift) && { owner: user_id, gift })
    // Empty, '0' and '-1' are not above zero, so they remove an earlier price instead of storing
    // one.
    replace(chatPrices, user_id, Number(chat_money) > 0 && { owner: user_id, money: chat_money })
    return reply(200, '', '操作成功！')
  },

  'GET /home/blacklist': ({ user, params }) => {
    // A blocked id that no longer leads to a person drops out of the list, because flatMap
    // flattens the empty array away.
    const blocked = blocks.filter(({ owner }) => owner === user.user_id).flatMap(({ other }) => personOf(other) ?? [])
    return countedPage(blocked, params, ({ user_id: uid, name, picture }) => ({ uid, name, picture }))
  },
  'GET /home/personalization-set': ({ user }) => ({ chat_recommend: undisturbed.includes(user.user_id) ? '1' : '0' }),
  'POST /home/personalization-set': ({ user: { user_id }, params }) => {
    // The imported array is refilled in place, since other modules hold the same one. Taking the
    // id out first keeps it from appearing twice when the setting is sent again.
    undisturbed.splice(0, undisturbed.length, ...undisturbed.filter(id => id !== user_id), ...params.chat_recommend === '1' ? [user_id] : [])
    return ''
  },

  'GET /report/get-info-report': () => ({ list: reportReasons }),
  'POST /report/report': ({ user, params: { user_id, type, path, content } }) => {
    // Unknown people and the reporter themselves cannot be reported.
    if (!isPerson(user_id) || user_id === user.user_id)
      refuse(2001, '无法举报该用户')
    if (!reportReasons.some(({ id }) => id === type) || !path || !content?.trim())
      refuse(2001, '请完善举报信息')
    reports.push({ from: user.user_id, about: `person ${user_id}`, reason: type })
    return reply(200, '', '举报成功，我们会在24小时内处理')
  },
}

/**
 * Leaves an owner with at most one row: the old ones go, and the new one is added at the end
 * unless false is given, which just removes. Splicing keeps the array itself, which other modules
 * share. The spread copies the kept rows before splice empties the list.
 */
function replace<T extends { owner: string }>(rows: T[], owner: string, row: T | false) {
  rows.splice(0, rows.length, ...rows.filter(other => other.owner !== owner), ...row ? [row] : [])
}

/**
 * Numbers the prices from 1 in the order given. The third of 1, 2, 5, 10 with the unit 条 becomes
 * id '3', value '5' and title '5金币/条'.
 */
function options(unit: string, ...prices: number[]): ChargeOption[] {
  return prices.map((price, index) => ({ id: String(index + 1), value: String(price), title: `${price}金币/${unit}` }))
}
/**
 * Puts free at the front and a price of one's own at the end. Their ids '-1' and '0' cannot clash
 * with the numbered choices, which start at 1.
 */
const minutes = (...prices: number[]) => [{ id: '-1', value: '-1', title: '免费' }, ...options('分钟', ...prices), { id: '0', value: '0', title: '自定义' }]

/**
 * The first member of a circle counts as its master, so members must not be reordered.
 */
function circleRows(user_id: string, reader?: string): PersonCircle[] {
  return circlesOf(user_id).map((circle) => {
    const { id, name, members } = circle
    // This people is the list for the circle as this reader sees it and hides the imported one of
    // the same name within the callback.
    const { people, content_last } = lifeFor(circle, reader)
    // The time comes from the master's own chat entry for the room, not from the reader's. Without
    // such an entry send_time stays empty.
    const at = entries.find(entry => entry.owner === members[0] && entry.type === 'room' && entry.id === id)?.at
    return {
      id,
      name,
      master_id: members[0]!,
      member: people.slice(0, 4).flatMap(id => personOf(id) ?? []).map(({ user_id, picture }) => ({ user_id, picture })),
      ...newsOf(reader, id),
      content_last,
      send_time: at ? listTime(at) : '',
    }
  })
}

/**
 * Adds the number of views to the usual row, for lists that show a person their own or their liked
 * content.
 */
const ownRow = (content: Content, reader: string): OwnContent => ({ ...rowOf(content, reader), number_views: viewsOf(content) })
