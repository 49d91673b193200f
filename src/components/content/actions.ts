import type { ContentDetails } from '@contract'
import { contentKind, eventKinds } from '@contract'
import { $http } from '@/common/api/api'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { chat } from '@/services/chat'
import { signedIn } from '@/services/signedIn'

/** What its author, and others, can do with content, wherever it shows. */

/** Takes it out of its circle and of every conversation that shows it. */
export function deleteContent({ id, label_id: label, room_id }: Pick<ContentDetails, 'id' | 'label_id' | 'room_id'>) {
  return label === contentKind.love
    ? $http.post('/circle-love/release', { code: '3', id, label, room_id })
    : $http.post('/circle/release', { code: '3', id, label })
}

/** The circle's room opens its form on it. Activities without a circle have one of their own. */
export async function editContent({ id, label_id, room_id }: Pick<ContentDetails, 'id' | 'label_id' | 'room_id'>): Promise<void> {
  if (!Number(room_id) && eventKinds.includes(label_id))
    return void await pages.open(pageUrl('/pages/subPack/release/editActivity', { id }))
  const params = { roomActiveId: id, labelCode: label_id, ...label_id === contentKind.love && { isType: 'iconLove' } }
  await (await chat()).openChatCircle({ room_id, params })
}

type About = Pick<ContentDetails, 'user_id' | 'author_info' | 'card_info' | 'room_id' | 'title'>

/** A talk with the author, or with whoever answers for them. The card goes along, so that both know what they talk about. `from`: a place that is left for good. */
export async function contactAuthor({ user_id: id, author_info, card_info, room_id, title }: About, from?: 'activeDetails' | 'chatActiveDetails'): Promise<void> {
  if (!signedIn())
    return
  await (await chat()).openChatPage({
    id,
    friend_id: id,
    type: 'friend',
    message_count: 0,
    name: author_info.name,
    picture: author_info.picture,
    from,
    ajax: 'active',
    sendActiveCard: { item: { ...card_info, user_id: id, bz: { ...card_info.bz, button: 'close' } } },
    active_source_room_id: room_id,
    active_source_title: title,
  })
}

/** Whether the person may write to strangers or, with `code` '1', publish; if not, they read what it takes. `about`: the content that made them want to. */
export async function mayContact(about: { id?: string, label_id?: string, code?: string } = {}): Promise<boolean> {
  const { data: { state, title } } = await $http.get('/member/get-info', about)
  const may = String(state) !== '0'
  if (!may)
    void dialog({ title: '提示', content: title || '请先开通会员', confirmText: '立即开通' }).then(yes => yes && pages.open('/pages/subPack/user/member/memberPage'))
  return may
}
