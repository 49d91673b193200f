/*
 * Creates circles and lets those with the right to do so edit, price, cover and dissolve them, and
 * lets reviewers decide on fee applications. Routes on an existing circle go through `ownCircle`,
 * which demands a named right before handing it out; review routes go through `checkReviewer`. A
 * circle's facts sit in `circles`, while its fees and terms are kept separately under its id.
 * Saving runs in a strict order: right, form, fees, terms, and last the circle itself, so refused
 * input leaves no circle listed. `feesOf` and `formOf` translate between form fields and stored
 * settings.
 */
import type { CircleFees, CircleForm, Form, FoundingEndpoints, Right } from '../../contract'
import type { Handlers } from '../handler'
import type { CircleOfPeople } from '../world/circles/circles'
import type { Member } from '../world/people/people'
import { serviceSays } from '../delivery'
import { refuse, reply } from '../handler'
import { stillOf } from '../pictures/address'
import { push } from '../sockets'
import { gifts } from '../world/chat/gifts'
import { raise } from '../world/chat/lists'
import { demand } from '../world/chat/roles'
import { circleKinds, circleOf, circles, kindId, lookOf, newCircle } from '../world/circles/circles'
import { giveUp } from '../world/circles/dissolving'
import { applications, decideFees, setFees, settingsOf } from '../world/circles/fees'
import { chartOf } from '../world/circles/media'
import { lifeFor } from '../world/circles/seen'
import { termsOf } from '../world/circles/terms'
import { circleTip, feesTip } from '../world/circles/tips'
import { contentOf, contents, keyOf, textOf, titleOf } from '../world/content/contents'
import { seenBy } from '../world/content/seen'
import { countedPage, pageOf } from '../world/pages'
import { personOf } from '../world/people/people'
import { nextId } from '../world/table'

/** Creating a circle, and what only its owner changes. */
export const founding: Handlers<keyof FoundingEndpoints> = {
  'GET /circle/operate': ({ user, params }) => ({
    ...params.id && { info: formOf(ownCircle('edit', user, params.id)) },
    type_list_new: circleKinds.map(({ type, one, two }) => ({ type, chile: { one: one.map(typeOf), two: two.map(typeOf) } })),
    room_money_list: presets,
    city: user.position?.city || '杭州市',
  }),

  'POST /circle/operate': ({ user, params }) => {
    // Handled before `checkForm`, since dissolving needs no filled-in form, and with a right of
    // its own.
    if (params.code === '3')
      return reply(200, '', giveUp(ownCircle('dissolve', user, params.id)))
    // False when creating, the existing circle when code is '2'. The rest of the handler branches
    // on it.
    const own = params.code === '2' && ownCircle('edit', user, params.id)
    checkForm(params)
    const facts = { name: params.name, tags: params.type_str.split(','), kind: params.type, city: params.address, introduction: params.brief_introduction }
    // A new circle isn't in `circles` yet, so its id is merely reserved by computation until the
    // push below. The creator is the first member and thereby the owner. When editing, the new
    // facts are not applied yet either.
    const circle = own || newCircle({ ...facts, id: nextId(circles), members: [user.user_id], picture: lookOf(params.type) })
    // Fees that are refused must not leave half a circle behind.
    setFees(circle.id, feesOf(params))
    const { verification, gift_id: gift = '', join_requirement: requirement, tourists_visible: visitors } = params
    // Terms are stored by circle id, which works before the circle is listed. An absent gift is
    // kept as an empty string.
    Object.assign(termsOf(circle.id), { verification, gift, requirement, visitors })
    if (own) {
      // Applied only once the fees have been accepted. `facts` has no picture, so an edited circle
      // keeps the one it has.
      Object.assign(circle, facts)
      // Tells the members' open apps about the new name.
      circle.members.forEach(member => push(member, { type: 'CreateRoom', param: { data: { code: '2', name: circle.name, room_id: circle.id } } }))
      return reply(200, circle.id, '保存成功！')
    }
    // The public number is derived from the id: circle 7 becomes '602107'. This needs ids that
    // read as numbers.
    circles.push(Object.assign(circle, { number: String(602100 + Number(circle.id)), fresh: true }))
    // Comes after the push, so the circle can be found by the time it is raised in the creator's
    // conversations.
    raise(user.user_id, 'room', circle.id)
    serviceSays(user.user_id, { message: `圈子「${circle.name}」创建好了，可以从这里开始`, ...circleTip({ circle: circle.id, reviews: user.qel === '1' }) })
    return reply(200, circle.id, '创建成功！')
  },

  'GET /circle/circle-fees': ({ user, params }) => {
    // Picks fields by name because `settingsOf` also returns terms, such as verification and
    // visitors, that this screen doesn't receive.
    const { circle_charges, charging_method, zv_currency_type, zv_currency, zv_currency_half_year, zv_currency_year, zv_currency_coiled, zv_currency_type_state, reason } = settingsOf(ownCircle('edit', user, params.id).id)
    return { info: { circle_charges, charging_method, zv_currency_type, zv_currency, zv_currency_half_year, zv_currency_year, zv_currency_coiled, zv_currency_type_state, reason } }
  },

  'POST /circle/circle-fees': ({ user, params }) => {
    // This form calls the price `money`. It is put under `zv_currency`, the name `feesOf` reads,
    // and overrides a field of that name.
    setFees(ownCircle('edit', user, params.id).id, feesOf({ ...params, zv_currency: params.money }))
    return reply(200, '', '保存成功！')
  },

  'GET /circle/circle-content-list': ({ user, params }) => {
    const { id } = ownCircle('edit', user, params.room_id)
    const { chosen } = termsOf(id)
    // `filter` has already made a new array, so reversing it leaves `contents` alone. Later
    // entries come first.
    const own = contents.filter(({ room_id }) => room_id === id).reverse()
    return countedPage(own, params, content => ({
      id: content.id,
      label_id: content.label_id,
      visible_tourists: chosen.includes(keyOf(content)) ? '1' : '0',
      bz: { file_arr: content.files.map(({ url }) => ({ url: stillOf(url) })), title: titleOf(content), content: textOf(seenBy(content, user.user_id)), count: content.files.length },
    }))
  },

  'POST /circle/circle-content-list': ({ user, params: { room_id, value = [] } }) => {
    const { id: room } = ownCircle('edit', user, room_id)
    const chosen = value.map(contentOf)
    // An unknown key gives undefined here, whose `room_id` can't equal the room, so unknown
    // contents and those of other circles fail the same test.
    if (chosen.some(content => content?.room_id !== room))
      refuse(2001, '内容不存在或已删除')
    if (!chosen.length || chosen.length > 10)
      refuse(2001, '请选择1至10个内容')
    // Replaces the former choice as a whole; contents left out are no longer visible to visitors
    // through it.
    termsOf(room).chosen = value.map(keyOf)
    return ''
  },

  'POST /live-chat/room-cover': ({ user, params: { sid, exhibition_chart_type, exhibition_chart } }) => {
    const circle = ownCircle('cover', user, sid)
    const chart = exhibition_chart?.split(',').filter(Boolean) ?? []
    // Type '3' needs at least one picture, while '1' and '2' go without.
    if (!['1', '2', '3'].includes(exhibition_chart_type) || (exhibition_chart_type === '3' && !chart.length))
      refuse(2001, '请上传内容图')
    circle.chart_type = exhibition_chart_type
    // Without new pictures the earlier chart is kept, so switching the type doesn't lose it.
    if (chart.length)
      circle.chart = chart
    // Pushed one by one since chart and content are worked out for each member.
    for (const member of circle.members)
      push(member, { type: 'RoomExhibitionChart', room_id: sid, exhibition_chart: chartOf(circle, member), content_last: lifeFor(circle, member).content_last })
    return ''
  },

  'GET /review/circle-fee': ({ user, params }) => {
    checkReviewer(user)
    return {
      list: pageOf(applications(), params).map(({ application: id, circle }) => {
        const { reason, zv_currency } = settingsOf(circle)
        const { user_id, name, picture } = personOf(circleOf(circle)!.members[0]!)!
        // Without a stated reason the reviewer reads a sentence built from the circle's name and
        // monthly price.
        return { id, user_id, name, picture, reason: reason || `圈子「${circleOf(circle)!.name}」申请按月收费，每月${zv_currency}金币` }
      }),
    }
  },

  'POST /review/circle-fee': ({ user, params }) => {
    checkReviewer(user)
    // An application missing from the current list is reported as already handled, which is also
    // what a second decision on it meets.
    const row = applications().find(({ application }) => application === params.id) ?? refuse(2001, '该申请已处理')
    if (params.code === '2' && !params.reason?.trim())
      refuse(2001, '请输入原因')
    // Any code but '1' counts as a refusal, though a reason is demanded for '2' alone.
    decideFees(row, params.code === '1')
    const { name, members } = circleOf(row.circle)!
    serviceSays(members[0]!, { message: `圈子「${name}」按时段收费${params.code === '1' ? '已通过审核，现在生效' : `未通过审核：${params.reason}`}`, ...feesTip(row.circle) })
    return ''
  },
}

const typeOf = (type: string) => ({ id: kindId(type), type })
/**
 * Ids count from 1, so '10' has id '1' and '100' has id '4'.
 */
const presets = ['10', '20', '50', '100'].map((value, index) => ({ id: String(index + 1), value }))

function ownCircle(right: Right, user: Member, id: string) {
  return circleOf(demand(right, 'room', id, user).id)!
}

function checkReviewer({ qel }: Member) {
  if (qel !== '1')
    refuse(2001, '您没有审核权限')
}

/**
 * Three settings are renamed for the form and everything else from `settingsOf` passes through
 * `fees`, so a field added there reaches the app too. Joining the tags undoes the split made on
 * saving.
 */
function formOf({ id, name, tags, kind, city, introduction }: CircleOfPeople) {
  const { verification, requirement, visitors, ...fees } = settingsOf(id)
  return {
    ...fees,
    name,
    type_str: tags.join(','),
    type: kind,
    address: city,
    verification,
    tourists_visible: visitors,
    join_requirement: requirement,
    brief_introduction: introduction,
  }
}

function feesOf(params: Pick<Form<CircleForm>, keyof CircleFees | 'reason'>) {
  const { circle_charges, charging_method = '', zv_currency_type, zv_currency = '', zv_currency_half_year, zv_currency_year, zv_currency_coiled, reason } = params
  // Empty parts are dropped: 'a,,b' gives two methods, and an empty or absent field gives none
  // rather than one empty method.
  return { circle_charges, charging_method: charging_method.split(',').filter(Boolean), zv_currency_type, zv_currency, zv_currency_half_year, zv_currency_year, zv_currency_coiled, reason }
}

/** The app has checked it too, but anybody can send a form. */
function checkForm({ name = '', type_str = '', address, type, verification = '', gift_id, tourists_visible = '', join_requirement = '', brief_introduction = '' }: Partial<Form<CircleForm>>) {
  // Empty labels are ignored for the count, so 'a,,b' passes as two. Allowed are 1 to 3 labels of
  // up to 6 characters.
  const labels = type_str.split(',').filter(Boolean)
  if (!name.trim() || name.length > 15)
    refuse(2001, '请输入15个字以内的圈子名称')
  if (!labels.length || labels.length > 3 || labels.some(label => label.length > 6))
    refuse(2001, '请正确填写圈子标签')
  if (!address || !['0', '1', '2', '3'].includes(verification) || !['0', '1', '2', '3', '4'].includes(tourists_visible))
    refuse(2001, '请完善圈子信息')
  // The gift matters for verification '2' alone; otherwise it isn't checked.
  if (verification === '2' && !gifts.some(({ id }) => id === gift_id))
    refuse(2001, '请先选择进入圈子时所送的礼物')
  if (brief_introduction.length < 5)
    refuse(2001, '圈子简介不能低于5个字符')
  // One test covers both texts. The introduction has a lower limit of 5 as well, while the
  // requirement may be empty.
  if (Math.max(brief_introduction.length, join_requirement.length) > 500)
    refuse(2001, '圈子简介和加入条件最多500字')
  // `type` carries an id, so the known kinds are turned into ids before comparing.
  if (!circleKinds.some(({ one, two }) => [...one, ...two].some(kind => kindId(kind) === type)))
    refuse(2001, '请先选择圈子类型')
}
