/*
 * Serves the form for an activity and takes it back to create, change or remove one, depending on
 * the code sent. The sent fields are laid over an existing or a fresh content, checked, and then
 * published or refused. Lookups of ideas and of the user's own activities refuse when nothing
 * fits, so later steps can count on a result.
 */
import type { ActivityFormEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Content } from '../world/content/content'
import { contentKind } from '../../contract'
import { refuse, reply } from '../handler'
import { cover } from '../pictures/address'
import { isActivity } from '../world/activities/applications'
import { activityFault, activityFormOf, formOfIdea, readActivity } from '../world/activities/form'
import { activityTypes } from '../world/activities/types'
import { ideas } from '../world/circles/ideas'
import { newContent } from '../world/content/content'
import { contents } from '../world/content/contents'
import { faultOf } from '../world/content/faults'
import { ownContent, removeOwn } from '../world/content/ownership'
import { contentsBy, demandPlace, publish } from '../world/content/publishing'
import { offerGuests } from '../world/partners/inviting'
import { nextId } from '../world/table'

export const activityForm: Handlers<keyof ActivityFormEndpoints> = {
  'GET /lug-activity/operate': ({ user, params }) => ({
    type_list: activityTypes,
    examplesImg: cover('badminton-hall'),
    money_txt: '勾选后，已被选中的人因自身原因取消参与时不退还费用；其他人仍会全额退回。',
    ...'activity_idea_id' in params ? { details: formOfIdea(ideaOf(params.activity_idea_id)) } : params.id && { details: activityFormOf(ownActivity(user.user_id, params.id)) },
  }),
  'POST /lug-activity/operate': ({ user, params }) => {
    // Removal returns before any form field is read. Going through ownActivity first means that
    // content of another kind cannot be removed by this call.
    if (params.code === '3')
      return removeOwn(user.user_id, ownActivity(user.user_id, params.id).id)
    // The idea found is not used; the lookup refuses a request that names an idea which is gone.
    if (params.activity_idea_id)
      ideaOf(params.activity_idea_id)
    // Code '2' changes an existing activity. Any other code that gets this far starts a new one
    // with the next free id.
    const known = params.code === '2' ? ownActivity(user.user_id, params.id) : newContent({ id: nextId(contents), label_id: contentKind.activity, room_id: '', user_id: user.user_id })
    demandPlace(known)
    // Sent fields win over known ones. The spread builds a new object, so a fault found below
    // leaves the known content as it was.
    const activity = { ...known, ...readActivity(params) }
    // The first fault found is the one told. Repeats are not looked for on a change, because the
    // activity would match its own title, start time and first picture.
    const fault = activityFault(activity) || faultOf(activity) || (params.code !== '2' && isRepeated(activity) && '该活动已发布，请勿重复发布')
    const said = fault ? refuse(2001, fault) : publish(activity, '')
    if (params.code !== '2')
      offerGuests(activity)
    return reply(200, '', said)
  },
}

/** Whoever has heard no answer sends the same once more. */
const isRepeated = ({ user_id, title, start_time, files }: Content) => contentsBy(user_id).some(own => own.title === title && own.start_time === start_time && own.files[0]?.url === files[0]?.url)

const ideaOf = (id: string) => ideas.find(idea => idea.id === id) ?? refuse(2001, '创意不存在或已删除')

/**
 * Adds a check of the kind to ownContent: other content of the user is refused as if there were no
 * such activity.
 */
function ownActivity(user_id: string, id = '') {
  const content = ownContent(user_id, id)
  return isActivity(content) ? content : refuse(2001, '活动不存在或已删除')
}
