/*
 * Lists tasks, takes in their results and lets them be passed or rejected. showResult and decide
 * make the change first and return what the notice needs, so serviceSays tells the other person
 * only after they succeed.
 */
import type { TaskEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { serviceSays } from '../delivery'
import { refuse, reply } from '../handler'
import { filesFrom } from '../world/content/form'
import { decide, showResult, tasksBy, tasksOf } from '../world/deals/results'
import { pageOf } from '../world/pages'
import { tip } from '../world/tip'

export const tasks: Handlers<keyof TaskEndpoints> = {
  'GET /release-custom/my-tasks-list': ({ user: { user_id }, params }) => ({ list: pageOf(params.tab === '1' ? tasksBy(user_id) : tasksOf(user_id), params) }),
  'POST /release-custom/upload-results': ({ user, params: { id, image_list, video_list } }) => {
    const { content, task } = showResult(id, user.user_id, filesFrom(image_list, video_list))
    serviceSays(content.user_id, { message: `${user.name}上传了任务「${task.txt}」的结果，请确认`, ...toTasks })
    return reply(200, '', '上传成功，等待发布者确认')
  },
  'POST /release-custom/task-pass': ({ user, params: { id } }) => {
    // Without a reason decide stands for a pass; the route below gives one to reject.
    const { user_id, task } = decide(id, user.user_id)
    serviceSays(user_id, { message: `任务「${task.txt}」已通过，奖励${task.gold_coins}元已到账`, ...toTasks })
    return ''
  },
  'POST /release-custom/task-not-pass': ({ user, params: { id, reason } }) => {
    // The reason is evaluated before decide runs, so a missing or blank one is refused and the
    // task stays undecided.
    const { user_id, task } = decide(id, user.user_id, reason?.trim() || refuse(2001, '请输入原因'))
    serviceSays(user_id, { message: `任务「${task.txt}」未通过：${reason}`, ...toTasks })
    return ''
  },
}

const toTasks = tip([['查看任务', 'subPack/benefits/index', '']])
