/*
 * Turns posts into the cards that stand in conversations, and brings them up to date for a reader.
 * `cardOf` picks one of two shapes by the title of the post's label and stores it as JSON, so most
 * of a card stays as it was when shared. `withLikes` looks the post up again on reading and
 * replaces just the likes.
 */
import type { ContentCard, LoveCard } from '../../contract'
import type { Message } from './chats'
import type { Post } from './posts'
import { messageKind } from '../../contract'
import { contentKinds } from '../../contract/content'
import { personOf } from './people'
import { posts } from './posts'

/** What circles share, as its card stands in a conversation: `status` and `bz` of the message. */
export function cardOf(post: Post): { status: string, bz: string } {
  const love = contentKinds[post.label_id]?.title === '恋爱'
  return { status: love ? '22' : '21', bz: JSON.stringify(love ? loveCard(post) : contentCard(post)) }
}

/**
 * The sum comes before `||`: 2 and 5 give '7', while 0 and 0 give the word instead of a number.
 */
const likesOf = ({ likedBy, fans }: Post) => String(likedBy.length + fans || '喜欢')

/** The payload of a message; a card shows the likes of today, and the reader's own. */
export function withLikes({ status, bz }: Pick<Message, 'status' | 'bz'>, reader: string): string {
  if (status !== messageKind.content && status !== messageKind.loveCard)
    return bz
  // An empty record becomes {}, which matches no post, and is handed back as it came.
  const card = JSON.parse(bz || '{}') as Partial<ContentCard>
  const post = posts.find(({ id, label_id }) => id === card.id && label_id === card.label_id)
  // Love cards have no `interaction_number`, so they only get the reader's `is_like`. If the post
  // is gone, the stored card stays as it is.
  return post
    ? JSON.stringify({
        ...card,
        bz: { ...card.bz, is_like: post.likedBy.includes(reader) ? '1' : '0' },
        ...card.interaction_number && { interaction_number: { ...card.interaction_number, like_num: likesOf(post) } },
      })
    : bz
}

/** The card of something that the world begins with. */
export const cardTitled = (title: string) => cardOf(posts.find(post => post.title === title)!)

function contentCard(post: Post): Partial<ContentCard> {
  const { id, label_id, title, content, tags, files, fans, facts, card } = post
  // The post's own price wins, even 0; otherwise the label is the index into the list. Label '1'
  // gives 38, shown as ￥38/人, 380金币 and '38.00'. Labels beyond the list, such as '13', give 0, and
  // both payment texts stay empty.
  const money = Number(facts.money ?? [0, 38, 28, 99, 9.9, 80][Number(label_id)] ?? 0)
  const { title: label = '其他', tab = '' } = contentKinds[label_id] ?? {}
  // The post's own `card` is spread last, so its fields replace whatever is worked out above them.
  return {
    ...shared({ id, label_id, files, tags }),
    label,
    label_id_convert: tab,
    title,
    // A model card has its introduction.
    content: content === title || label_id === '13' ? '' : content,
    payment_method: money ? `￥${money}${label_id === '1' ? '/人' : ''}` : '',
    gold_coins_payment_method: money ? `${money * 10}金币` : '',
    money: money.toFixed(2),
    gold_coins: money * 10,
    interaction_number: { like_num: likesOf(post), comment_num: String(fans % 13), share_num: String(fans % 7) },
    bz: { is_like: '0', buy_static: '0' },
    address: facts.address ?? '待定',
    time: facts.time ?? '',
    number: 16,
    sex: '不限',
    ...label_id === '5' && { registration_deadline: '本周日 18:00' },
    ...label_id === '7' && { free_shipping: '1', return_without_reason: '1', expected_shipment: '1', num: 6 },
    distance: facts.distance ?? '1.2km',
    height: facts.height,
    weight: facts.weight,
    three_dimensional: facts.three_dimensional,
    shoe_size: facts.shoe_size,
    introduction: content,
    ...card,
  }
}

/**
 * `cardOf` comes here only after finding the label in `contentKinds`, which the `!` below relies
 * on. An unknown author leaves name and picture empty and both real marks at '0'.
 */
function loveCard({ id, label_id, user_id, content, files, tags, facts }: Post): Partial<LoveCard> {
  const { name = '', picture = '', sex = '', real_name = '0', real_person = '0' } = personOf(user_id) ?? {}
  return {
    ...shared({ id, label_id, files, tags: tags.length ? tags : ['真诚', '爱运动'] }),
    label: '恋爱',
    label_id_convert: contentKinds[label_id]!.tab,
    user_id,
    name,
    picture,
    chat_user_id: user_id,
    chat_user_name: name,
    sex: facts.sex || sex,
    real_name,
    actual_person: real_person,
    age: facts.age,
    city: facts.city,
    height: facts.height,
    weight: facts.weight,
    occupation: facts.occupation,
    annual_salary: facts.annual_salary,
    hobby: facts.hobby,
    introduction: content,
    bz: { is_like: '0' },
  }
}

function shared({ id, label_id, files, tags }: Pick<Post, 'id' | 'label_id' | 'files' | 'tags'>) {
  return { id, label_id, file_arr: files.map(({ code, url }) => ({ code: String(code), url })), type_str: tags.join(',') }
}
