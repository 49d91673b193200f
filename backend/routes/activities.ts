/*
 * Answers requests about activities: reading one, signing up, choosing among applicants, and
 * sending or liking works. Handlers pass ids and the user on to the world modules and keep no
 * state themselves. Where something changes, the world function runs first and the success text
 * follows, so a refusal raised there takes the place of that text.
 */
import type { ActivityEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { reply } from '../handler'
import { applicantsOf } from '../world/activities/applicants'
import { activityOf, isActivity } from '../world/activities/applications'
import { agree, turnDown } from '../world/activities/choosing'
import { activityDetails, activityPrice } from '../world/activities/details'
import { openFor, signUpFree } from '../world/activities/signingUp'
import { contest, likeWork, sendWork } from '../world/activities/works'
import { opened } from '../world/content/details'
import { contentsBy } from '../world/content/publishing'
import { remark } from '../world/opinions/reviews'

export const activities: Handlers<keyof ActivityEndpoints> = {
  'GET /lug-activity/details': ({ user, params: { id } }) => activityDetails(openedBy(id, user), user),
  'GET /lug-activity/get-event-registration-price': ({ user, params: { id } }) => activityPrice(openFor(id, user), user.user_id),
  'POST /lug-activity/application': ({ user, params: { id } }) => {
    signUpFree(id, user)
    return reply(200, '', '报名成功')
  },
  'POST /lug-activity/lug-activity-evaluate': ({ user, params: { active_id, content } }) => {
    remark(activityOf(active_id), user.user_id, content)
    return ''
  },

  'GET /lug-activity/application-more': ({ user, params }) => applicantsOf(activityOf(params.id), params, user?.user_id),
  'POST /lug-activity/agree-or-refuse': ({ user, params: { id, code, content } }) => {
    // Code '4' agrees and every other value turns down, which is also the one case where content
    // is passed on. The reply repeats the same test, so both places must change together.
    if (code === '4')
      agree(id, user.user_id)
    else
      turnDown(id, user.user_id, content)
    return reply(200, '', code === '4' ? '已同意' : '已拒绝')
  },

  'GET /lug-activity/upload-compete-works': ({ params: { id } }) => {
    // The answer is an empty string whatever contest returns; what counts is that the call
    // completes.
    contest(id)
    return ''
  },
  'POST /lug-activity/upload-compete-works': ({ user, params: { id, image_list, video_list } }) => {
    sendWork(id, user.user_id, image_list, video_list)
    return ''
  },
  'POST /lug-activity/compete-works-like': ({ user, params: { id } }) => {
    likeWork(id, user.user_id)
    return ''
  },
}

/** An activity that somebody opens. Its author sees what is still to appear, too. */
function openedBy(id: string, reader?: Member) {
  // The reader's own contents are searched first. Without a reader, or when the id is not among
  // them, own is undefined and activityOf decides.
  const own = reader && contentsBy(reader.user_id).find(content => content.id === id && isActivity(content))
  return opened(own ?? activityOf(id), reader)
}
