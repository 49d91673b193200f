/*
 * Turns a content item into the card that a conversation shows to one reader. cardFor first takes
 * the item as that reader may see it, builds the fields common to all kinds, then adds personal
 * for love cards or factual for everything else. Whether the reader has already taken part is
 * asked of the claims list, which other modules extend through tellCards.
 */
import type { ContentCard, LoveCard } from '../../../contract'
import type { Content } from './content'
import { contentKind, contentKinds } from '../../../contract'
import { yearsSince } from '../clock'
import { commentsOn } from '../opinions/comments'
import { personOf } from '../people/people'
import { salaries } from '../people/profiles'
import { keyOf, titleOf } from './contents'
import { distanceTo } from './distance'
import { gatesFor } from './gates'
import { coinsOf, priceOf, priceTexts } from './price'
import { seenBy } from './seen'
import { timeOf } from './time'

/** An item's card in a conversation, as one of its readers sees it. */
export function cardFor(content: Content, reader: string): Partial<ContentCard> | Partial<LoveCard> {
  // Every field of the card comes from this view rather than from content, so what seenBy holds
  // back for a reader doesn't slip in through the card.
  const seen = seenBy(content, reader)
  const { id, label_id, files, tags, likedBy, height, weight } = seen
  const shared = {
    id,
    label_id,
    label: contentKinds[label_id]!.title,
    label_id_convert: contentKinds[label_id]!.tab,
    file_arr: files.map(({ code, url }) => ({ code: String(code), url })),
    type_str: tags.join(','),
    height,
    weight,
  }
  const is_like = likedBy.includes(reader) ? '1' : '0'
  // Love cards carry no buy_static. The claims get content itself, not the reader's view of it,
  // and the first that agrees settles the answer.
  return label_id === contentKind.love
    ? { ...shared, ...personal(seen), bz: { is_like } }
    : { ...shared, ...factual(seen, reader), bz: { is_like, buy_static: claims.some(isTaken => isTaken(content, reader)) ? '1' : '0' } }
}

type Claim = (content: Content, reader: string) => boolean
/**
 * Knowledge is the one kind answered here, through its gates. Added claims stay in the list and
 * can only turn the answer to '1', never back to '0'.
 */
const claims: Claim[] = [(content, reader) => content.label_id === contentKind.knowledge && gatesFor(content, reader).buy_static === '1']
/** Whoever knows who has signed up for something, or bought it, tells its cards. */
export const tellCards = (isTaken: Claim) => void claims.push(isTaken)

function factual(content: Content, reader: string): Partial<ContentCard> {
  const { label_id, likedBy, fans, shares, number, sex, registration_deadline, address, bold, free_shipping, return_without_reason, expected_shipment, num, three_dimensional, shoe_size, introduction } = content
  // Further down, the price is divided by 100 and kept at two decimals, so 1250 becomes 12.50.
  // Named likes and fans are added before the fallback applies: 3 and 4 give 7, while a sum of 0
  // shows the word 喜欢.
  const [payment_method, gold_coins_payment_method] = priceTexts(content)
  return {
    title: titleOf(content),
    // A model card has its introduction.
    content: label_id === contentKind.modelCard ? '' : content.content,
    bold,
    payment_method,
    gold_coins_payment_method,
    money: (priceOf(content) / 100).toFixed(2),
    gold_coins: coinsOf(content),
    interaction_number: { like_num: String(likedBy.length + fans || '喜欢'), comment_num: String(commentsOn(keyOf(content)).length), share_num: String(shares) },
    address,
    time: timeOf(content),
    number: number === '0' ? '不限' : number,
    // Only what counts its people says who they may be.
    sex: number && ({ 1: '仅男士', 2: '仅女士' }[sex ?? ''] ?? '不限'),
    registration_deadline: registration_deadline === '0' ? '随时可报名' : registration_deadline,
    free_shipping,
    return_without_reason,
    expected_shipment,
    num,
    distance: distanceTo(content, reader),
    three_dimensional,
    shoe_size,
    introduction,
  }
}

/**
 * Here age holds a date of birth, which yearsSince turns into full years, so the card grows older
 * by itself.
 */
function personal({ user_id, sex, age, city, occupation, annual_salary, hobby, introduction }: Content): Partial<LoveCard> {
  // Name, picture and the verification fields come from the author's profile, not from the card.
  // The author has to exist, or the destructuring throws.
  const { name, picture, real_name, real_person } = personOf(user_id)!
  return {
    user_id,
    name,
    picture,
    chat_user_id: user_id,
    chat_user_name: name,
    real_name,
    actual_person: real_person,
    sex,
    age: yearsSince(age),
    city,
    occupation,
    annual_salary: salaryOf(annual_salary),
    hobby,
    introduction,
  }
}

/**
 * Gives the title for a stored salary id, or undefined when no entry matches.
 */
export const salaryOf = (id = '') => salaries.find(({ value }) => value === id)?.title
