/*
 * Builds the details of a content as one reader may see them, on top of what detailsFor gives. For
 * orders and similar kinds, the label picks a builder from a lookup, and its fields are added only
 * if the content is not closed to that reader. Goods take a path of their own, with variants, a
 * delivery address and the reader's received purchase. Without a member the reader is the empty
 * id.
 */
import type { GoodsDetails, OrderKindDetails } from '../../../contract'
import type { Content } from '../content/content'
import type { Member } from '../people/people'
import { contentKind } from '../../../contract'
import { talkTime } from '../clock'
import { detailsFor } from '../content/details'
import { distanceTo } from '../content/distance'
import { isClosed } from '../content/gates'
import { templates } from '../content/templates'
import { reviewsOn } from '../opinions/reviews'
import { addresses } from '../people/addresses'
import { massageStates, masseurs } from '../people/life'
import { personOf } from '../people/people'
import { hoursOf } from './bookings'
import { masked } from './contacts'
import { asList } from './offered'
import { purchases, specificationsOf } from './purchases'
import { signUpsFor } from './signUps'
import { placesTaken } from './taken'

type Kind = (content: Content, reader: string) => Partial<OrderKindDetails>

/**
 * Lists the sign-ups in table order and tells the reader whether they are among them. A person who
 * can no longer be found still takes a row, under a placeholder name, so the count and the list
 * agree.
 */
function people(content: Content, reader: string): Partial<OrderKindDetails> {
  const all = signUpsFor(content)
  return {
    payment_method: content.payment_method,
    payment_method_txt: content.payment_method === '2' ? '报名人付费' : '发布人付费',
    registration_status: all.some(({ user_id }) => user_id === reader) ? '1' : '0',
    participants: all.map(({ id, user_id, at, chosen }) => {
      const { name = '已注销', picture = '', sex = '0' } = personOf(user_id) ?? {}
      return { id, user_id, name, picture, sex, creation_time: talkTime(at), select: chosen ? '1' : '0' }
    }),
    participants_num: all.length,
  }
}

/**
 * Services borrow the content's files in turn: with two files, the third service shows the first
 * file again. With no files the remainder is NaN, the lookup finds nothing and the picture is
 * empty.
 */
function service(content: Content, reader: string): Partial<OrderKindDetails> {
  const { address, lat, lng, files, massage_category, certificates } = content
  return {
    address,
    lat,
    lng,
    distance: distanceTo(content, reader),
    message_time: hoursOf(content).join('、'),
    massage_list: asList(massage_category).map(({ txt, upper_limit, gold_coins }, index) => ({ file: files[index % files.length]?.url ?? '', txt, upper_limit, gold_coins })),
    certificate_image_list: certificates.map(url => ({ code: '1', url })),
  }
}

/** Whether somebody has time, if they offer a home service. */
function stateOf(user_id: string): Partial<OrderKindDetails> {
  // Compare with undefined and not by truth: a masseur may have state 0, and still gets the
  // messages, while somebody who is no masseur gets only the plain '0'.
  const state = masseurs.find(masseur => masseur.user_id === user_id)?.state
  return state === undefined ? { state: '0' } : { state: String(state), message_state: massageStates[state], message_state_list: [massageStates] }
}

function tasks(content: Content, reader: string): Partial<OrderKindDetails> {
  const offered = asList(content.taskTemplate).map(({ id, txt, gold_coins }) => ({ id, txt, gold_coins, sys: templates.some(template => template.id === id) ? '1' : '0' }))
  // These are places in the offered list, not ids. The id list below runs parallel to them and has
  // 0 wherever the task is not from the shared templates: places 0 and 2, with only the first from
  // a template, give its id and then 0.
  const taken = placesTaken(content, reader)
  return {
    task_template_list: offered,
    collecting_tasks_subscript: taken,
    collecting_tasks_template_id: taken.map(place => offered[place]?.sys === '1' ? offered[place].id : 0),
  }
}

/**
 * A kind that is not listed adds nothing, since spreading undefined is allowed.
 */
const kinds: Partial<Record<Content['label_id'], Kind>> = {
  [contentKind.order]: people,
  [contentKind.modelCard]: ({ height, weight, three_dimensional, shoe_size, introduction }) => ({ height, weight, three_dimensional, shoe_size, introduction }),
  [contentKind.massage]: service,
  [contentKind.task]: tasks,
}

export function orderDetails(content: Content, { user_id: reader = '' }: Partial<Member> = {}): OrderKindDetails {
  const details = detailsFor(content, reader)
  const { wechat, tel, consultingServicePay, broker } = content
  // The author sees their own contact without paying. Others get it masked, so even a short `abcd`
  // becomes `ab***`.
  const isKnown = details.buy_static === '1' || content.user_id === reader
  const contact = (text?: string) => isKnown ? text : masked(text)
  return {
    ...details,
    // What has no price is not free: nobody asked for one.
    money: content.money,
    wechat: contact(wechat),
    tel: contact(tel),
    consultingServicePay,
    broker_info: personRecord(broker),
    ...stateOf(content.user_id),
    ...!isClosed(details, content) && kinds[content.label_id]?.(content, reader),
  }
}

/**
 * Picks three fields so that the rest of the person's record stays here. No id, or one that finds
 * nobody, gives undefined.
 */
function personRecord(id?: string) {
  const person = id && personOf(id)
  return person ? { user_id: person.user_id, name: person.name, picture: person.picture } : undefined
}

export function goodsDetails(content: Content, { user_id: reader = '' }: Partial<Member> = {}): GoodsDetails {
  const { return_without_reason = '', expected_shipment = '', free_shipping = '' } = content
  const own = addresses.filter(({ owner }) => owner === reader)
  // Contents are compared as objects, so a copy would never match. Only code 7 counts: once the
  // purchase is reviewed it is 8, and both fields drawn from it are empty again.
  const received = purchases.find(purchase => purchase.content === content && purchase.user_id === reader && purchase.code === '7')
  // The ids given out below start at 1, while purchases.ts looks a variant up by an index that
  // starts at 0.
  const specifications = specificationsOf(content)
  const details = detailsFor(content, reader)
  const { all: participants_num } = reviewsOn(content)
  return {
    ...details,
    room_info: details.room_info && { ...details.room_info, comment_num: participants_num },
    money: content.money || specifications[0]?.money,
    return_without_reason,
    expected_shipment,
    free_shipping,
    specifications: specifications.map(({ title, money, color }, index) => ({ id: String(index + 1), title, money, color })),
    receiving_address: own.find(address => address.default === '1') ?? own[0],
    buy_code: received?.code ?? '',
    registration_id: received?.id ?? '',
    participants_num,
  }
}
