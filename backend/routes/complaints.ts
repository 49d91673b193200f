/*
 * Takes in complaints about chats and orders, and changes to the latter. All new ones end in
 * complain, with the sender's id and a name for what they concern; amendments go through the same
 * check of words as new order complaints.
 */
import type { ComplaintEndpoints, Form, OrderComplaint } from '../../contract'
import type { Handlers } from '../handler'
import { refuse, reply } from '../handler'
import { amend, complain, nameOf, orderOf } from '../world/opinions/complaints'

export const complaining: Handlers<keyof ComplaintEndpoints> = {
  'POST /live-chat/chat-complaint': ({ user, params }) => {
    // Text made only of blanks is empty after trimming and is refused like missing text.
    const content = params.content?.trim() || refuse(2001, '请输入投诉内容')
    // The mere presence of number tells the two forms apart. Only the form with a number brings
    // files along.
    if ('number' in params)
      complain({ from: user.user_id, about: nameOf(params.number, user), content, files: params.file })
    else
      complain({ from: user.user_id, about: '聊天', content })
    return reply(200, '', '投诉已提交，我们会尽快处理')
  },
  'POST /report/complaint': ({ user: { user_id: from }, params }) => {
    complain({ from, about: orderOf(from, params.order_id), ...wordsOf(params) })
    return ''
  },
  'POST /report/complaint-mod': ({ user, params }) => {
    amend(user.user_id, params.id, wordsOf(params))
    return ''
  },
}

/**
 * Requires text and at least one file, while contact_info may be missing. The fields leave under
 * the names that complain and amend are given.
 */
function wordsOf({ content, path, contact_info }: Form<OrderComplaint>) {
  if (!content?.trim() || !path?.length)
    refuse(2001, '请完善投诉信息')
  return { content, files: path, contact: contact_info }
}
