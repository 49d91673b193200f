/*
 * Expands the compact lists of page names into pageTable, which gives the style of each route. An
 * entry is cut into name and title, styleOf derives defaults from the title and from tabPages and
 * nativePages, and the route's row in special has the last word. It is all worked out once, when
 * the module loads. The page loader builds a file's path from the same route, so a name here has
 * to match where its .vue file lies.
 */
import type { PageStyle } from '@/phone/pages'

/** Every page by folder. A title gives the page the phone's navigation bar; a page without one draws its own. */
const folders: Record<string, string> = {
  'pages/index/': 'index, circle, index2, indexSwitch, indexSearch 筛选结果, vertical-swiper',
  'pages/dynamic/': 'index',
  'pages/find/': 'index',
  'pages/chat/': 'index',
  'pages/chatOptimize/': 'index',
  'pages/release/': 'circleRelease 选择圈子',
  'pages/user/': 'user, details, venueDetails 场馆详情',
  'pages/login/': 'login, mini_program_login, register, findPwd 找回密码',
  'pages/system/': 'search 搜索',
  'pages/util/': 'agreements-modal, setUp 设置, agreement, cropper, test',
  'pages/subPack/index/': 'bannerDetails, indexFilter 筛选, indexFind, details 详情, indexSpecificType 首页更多, activityDetails, invite/partner, activity/confirmOrder, morePartner, reservationActivity, comment 提问, recruit/enlist-recruit 招募报名, circle/edit, match/match',
  'pages/subPack/dynamic/': 'release, dynamicDetails 动态详情, likeListPage 点赞详情',
  'pages/subPack/release/': 'editActivity',
  'pages/subPack/chat/': 'chat, chargeSet, friend/set-up 聊天设置, add/add 查找好友, add/verify 验证, group/set-up, group/member 群成员, group/call 选择通话成员, group/notice/index 群公告, group/notice/edit 新增公告, group/administrators/index 管理员, group/transfer/index 圈子转让, group/transfer/list 转让记录, group/groupManagement/forbiddenSpeech, setChat/complaint 投诉, setChat/sendMediaRemarks, phoneCall, history 聊天记录, idea/release, idea/comment, messageBox, room/set-up 圈子设置, room/activity, room/makeOrder, room/wares, room/charts, room/loveFilter 筛选, room/love, room/exhibitionChart, room/circleFees, room/contentCycle, room/sharingRatio, room/search 搜索, room/tacit 匹配结果, room/footprint 足迹, room/ai 生成结果',
  'pages/subPack/user/': 'wallet/index 我的钱包, wallet/integral, wallet/detailed 钱包明细, wallet/explain 说明, collect/index, complaint/complaint 投诉订单, complaint/myComplaint 我的投诉, recruit/allRecruit 我的活动, recruit/productRefund 退款详情, coach/settled 教练入驻, coach/realName 实名真人认证, coach/face-recognition 人脸识别, coachBroker/settled 教练经纪人认证, venue/settled 场馆入驻, venue/realName 实名认证, venue/customer 我的顾客, venue/manage 我的设备, clubs/settled 商家入驻, clubs/clubsDetails, goodAt/index 我的擅长, student/index 我的学员, invite/index 我的推广, invite/promotionListItem 推广明细, team/index 我的团队, team/addCoach 添加教练, team/cashFlow 订单流水, gift/myGift 我的礼物, release/index 我的发布, love/index 我的喜欢, account/bind 绑定账号, account/browseMe, veracity/index 真人认证, member/memberPage, review/circleFee 圈子付费审核, circle/circleLeaderEnroll 立即报名, circle/circleData 圈子数据, makeMoney/makeMoney 我要赚钱',
  'pages/subPack/comment/': 'details 评论详情, evaluate 订单评价, evaluate-recruit 招募评价',
  'pages/subPack/pair/': 'voice 语音速配',
  'pages/subPack/util/': 'modal, account/payPassword 设置支付密码, account/personalInfo, account/Info/bindAccount 绑定账户, account/modify-pwd 修改密码, account/modify-phone 修改手机号码, account/modifyEmail 设置邮箱, account/commonAddresses 常用地址, account/addAddress 新增地址, account/logOff 注销账号, account/privacy 隐私保护, playVideo/video, playVideo/videoListPlay, playAudio/audio, callReminder, gift/showGift, redEnvelope/index, chat/setChat 付费聊天, other/health 我的健康信息, other/blackList 黑名单, other/teenageMode 青少年模式, other/continuousPayment 连续包月设置, other/suggest 个性化推荐, report/user 举报用户, report/reportChat 举报信息, cooperation/index, H5Pay',
  'pages/subPack/order/': 'index 我的搭子, confirmArrival 确认到达目的地, details 订单详情, appointmentCoach 教练预约, confirmOrder 确认订单, payOrder 支付订单, paymentSuccessful, orderService 联系客服',
  'pages/subPack/venue/': 'allComment 场馆评论详情, reservation 场馆预约',
  'pages/subPack/select/': 'agreements 协议, department 部门选择, editor/editor 编辑, city 城市选择',
  'pages/subPack/benefits/': 'index 有奖任务',
  'pages/subPack/smallTools/': 'answerQuestions/index 单词练习',
}

/**
 * Routes are compared whole, with the folder and without a leading slash. Being listed here sets
 * tab and quit and turns the slide off; a misspelt route raises no error and simply gets the
 * defaults of an ordinary page.
 */
export const tabPages = ['pages/index/index', 'pages/index/circle', 'pages/dynamic/index', 'pages/find/index', 'pages/chat/index', 'pages/user/user']

/**
 * Decides the native flag and nothing else. It is independent of tabPages: pages/index/index
 * stands in both lists, while pages/find/index is a tab without being native. A page that is
 * renamed in folders has to be renamed here as well, or it silently loses the flag.
 */
const nativePages = [
  'pages/index/index',
  'pages/index/circle',
  'pages/index/indexSwitch',
  'pages/index/indexSearch',
  'pages/index/vertical-swiper',
  'pages/dynamic/index',
  'pages/user/details',
  'pages/release/circleRelease',
  'pages/chat/index',
  'pages/chatOptimize/index',
  'pages/util/test',
  'pages/subPack/index/indexSpecificType',
  'pages/subPack/index/activityDetails',
  'pages/subPack/dynamic/release',
  'pages/subPack/chat/setChat/sendMediaRemarks',
  'pages/subPack/chat/phoneCall',
  'pages/subPack/user/coach/face-recognition',
  'pages/subPack/user/clubs/clubsDetails',
  'pages/subPack/util/playVideo/video',
  'pages/subPack/util/playVideo/videoListPlay',
]

/**
 * Shared by several rows of special, which may add to it, as the gift page does with its light
 * signs. styleOf copies the fields into a new object, so the styles of two pages never share this
 * one. The agreements page spells out its own row because it fades in.
 */
const overlay: Partial<PageStyle> = { overlay: true, animation: 'none' }
/**
 * The pages that take this have no title in folders, so without it their bar would be 'none'.
 */
const clear: Partial<PageStyle> = { bar: 'clear' }

/** What a page does differently from the rest. */
const special: Record<string, Partial<PageStyle>> = {
  'pages/login/findPwd': { bar: 'none' },
  'pages/subPack/index/details': { bar: 'none' },
  'pages/subPack/chat/room/set-up': { bar: 'none' },
  'pages/subPack/user/coach/realName': { bar: 'none' },
  'pages/subPack/user/coach/settled': { bar: 'none' },
  'pages/subPack/user/venue/settled': { bar: 'none' },
  'pages/subPack/user/clubs/settled': { bar: 'none' },
  'pages/subPack/pair/voice': { bar: 'none' },
  'pages/subPack/benefits/index': { bar: 'none' },
  'pages/subPack/order/details': { bar: 'none' },
  'pages/subPack/order/orderService': { bar: 'none' },
  'pages/release/circleRelease': { bar: 'none' },
  'pages/user/venueDetails': { bar: 'none' },
  'pages/user/details': { ...clear, button: 'menu' },
  'pages/subPack/chat/setChat/sendMediaRemarks': { ...clear, signs: 'light' },
  'pages/subPack/user/clubs/clubsDetails': clear,
  'pages/subPack/util/playVideo/video': { ...clear, signs: 'light' },
  'pages/subPack/util/playVideo/videoListPlay': { ...clear, signs: 'light' },
  'pages/subPack/user/collect/index': { bar: 'solid' },
  'pages/util/agreements-modal': { overlay: true, animation: 'fade' },
  'pages/subPack/util/modal': overlay,
  'pages/subPack/util/gift/showGift': { ...overlay, signs: 'light' },
  'pages/subPack/util/redEnvelope/index': overlay,
  'pages/index/indexSwitch': { signs: 'light' },
  'pages/util/cropper': { signs: 'light' },
  'pages/find/index': { signs: 'light' },
  'pages/subPack/index/indexFind': { signs: 'light' },
  'pages/subPack/chat/phoneCall': { signs: 'light', animation: 'fade' },
  'pages/subPack/util/callReminder': { signs: 'light', animation: 'up' },
  'pages/subPack/user/member/memberPage': { signs: 'light' },
  'pages/subPack/user/wallet/index': { button: '明细' },
  'pages/subPack/user/wallet/detailed': { button: '说明' },
  'pages/subPack/chat/group/transfer/index': { button: '记录' },
  'pages/subPack/user/team/addCoach': { button: '绑定' },
  'pages/subPack/chat/add/verify': { animation: 'up' },
}

/**
 * Builds a complete style, so that a row in special needs to name only what differs. The spread
 * has to stay last to win over the defaults: pages/login/findPwd has a title and would get a solid
 * bar, but its row turns that into 'none' while the title stays. For a route without a row the
 * spread adds nothing.
 */
function styleOf(route: string, title: string): PageStyle {
  // One lookup settles three fields: a tab page gets tab and quit, and appears without the slide.
  const tab = tabPages.includes(route)
  return {
    title,
    bar: title ? 'solid' : 'none',
    button: '',
    overlay: false,
    tab,
    quit: tab,
    native: nativePages.includes(route),
    animation: tab ? 'none' : 'slide',
    ...special[route],
  }
}

/**
 * Each folder yields a list of [route, style] pairs, which flatMap joins into one for
 * Object.fromEntries. Should a route be listed twice, the later entry replaces the earlier without
 * a word. Names must be parted by a comma and exactly one space: with the space left out, two
 * entries would be read as one.
 */
export const pageTable: Record<string, PageStyle> = Object.fromEntries(
  Object.entries(folders).flatMap(([folder, names]) => names.split(', ').map((entry) => {
    // The first space ends the name, so 'search 搜索' under pages/system/ gives the route
    // pages/system/search with the title 搜索 and a solid bar. A title can't contain a space itself,
    // because whatever follows a second one is dropped. Without a title the bar defaults to
    // 'none'.
    const [name, title = ''] = entry.split(' ')
    // A name may hold further folders: 'wallet/index' under pages/subPack/user/ becomes
    // pages/subPack/user/wallet/index. The same joined string is the key in special.
    return [folder + name, styleOf(folder + name, title)]
  })),
)
