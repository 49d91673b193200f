/*
 * Answers who takes part in a group, circle or feedback group, and on what terms. Groups and
 * circles share one builder for the list of faces and the head data; a group first checks that the
 * reader belongs to it, while a circle skips that check and lays its own settings over the result.
 * The code after a refuse counts on it not returning, so what was looked up can be used without
 * another test.
 */
import type { ChatEndpoints, GroupData } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Crowd } from '../../world/chat/roles'
import { refuse } from '../../handler'
import { feedbackGroups, groups } from '../../world/chat/groups'
import { shownMembers } from '../../world/chat/roles'
import { circleOf, circles } from '../../world/circles/circles'
import { conditionsOf } from '../../world/circles/entry'
import { remember } from '../../world/circles/life'
import { isPerson } from '../../world/people/life'
import { people, personOf } from '../../world/people/people'

/** What the open conversation asks for: who is in it, and on what terms. */
export const members = {
  'POST /chat/contactarr': ({ params }) => people.filter(({ user_id }) => user_id === params.u_id && isPerson(user_id)).map(({ name, picture }) => ({ name, picture })),
  'GET /live-chat/comm-info': ({ params: { sid } }) => ({ name: isPerson(sid) ? personOf(sid)!.name : refuse(2001, '该用户已注销') }),

  'GET /live-chat/group-members': ({ user, params: { group_id } }) => ({ ...membersOf(groups, group_id, user.user_id), group_number: group_id }),
  // Who thinks about joining sees who is there.
  'GET /live-chat/room-members': ({ user, params }) => ({ ...faceOf(circles, params.room_id, user.user_id), ...roomSettings(params.room_id, user.user_id) }),
  'GET /live-chat/feedback-group-members': ({ user, params }) => {
    const { id, asking, answering } = feedbackGroups.find(group => group.id === params.server_id) ?? refuse(2001, '反馈群不存在')
    // The answering side is tested first, so someone listed on both sides counts as 's'.
    const camp = answering.includes(user.user_id) ? 's' : asking.includes(user.user_id) ? 'y' : refuse(2001, '您不在该反馈群中')
    // The first of the answering side is given out as master, so the order of that list matters.
    // The keys y and s in sql are the same letters that camp uses.
    return { camp, jurisdiction: '', master_id: answering[0]!, server_number: id, sql: { y: faces(asking), s: faces(answering) } }
  },

  'GET /circle/circle-entry-exit': ({ user, params: { code, circle_id } }) => {
    // An unknown circle or another code leaves no trace but still gets the normal empty reply.
    if (code === '1' && circleOf(circle_id))
      remember('enter', circle_id, user.user_id)
    return ''
  },
  'GET /circle-love/love-info': ({ params }) => circleOf(params.room_id)?.matching ? 'yes' : 'no',
} satisfies Partial<Handlers<keyof ChatEndpoints>>

function roomSettings(id: string, reader: string): Partial<GroupData> {
  const circle = circleOf(id) ?? refuse(2001, '圈子不存在')
  const { number, introduction, circle_type, crowd, members, blurred_avatar, chart_type, chart } = circle
  const { requirement = '', price, packages } = conditionsOf(id)
  // These fields are spread after those of faceOf, so this count_member replaces the plain one: a
  // crowd of 120 with 3 listed members shows 123. Either a price or packages is enough for
  // circle_charges '1'.
  return {
    room_number: number,
    brief_introduction: introduction,
    join_requirement: requirement,
    circle_type,
    blurred_avatar,
    count_member: crowd + members.length,
    world_channel: '0',
    circle_charges: price || packages ? '1' : '2',
    exhibition_chart_type: chart_type,
    exhibition_chart: chart,
    ranking: faces(shownMembers(circle, reader).slice(0, 3)),
  }
}

function membersOf(gatherings: (Crowd & { blurred_avatar?: string })[], id: string, reader: string): GroupData {
  // An unknown id and a group the reader is not in end in the same refusal.
  return gatherings.some(({ id: own, members }) => own === id && members.includes(reader)) ? faceOf(gatherings, id, reader) : refuse(2001, '您不在该会话中')
}

function faceOf(gatherings: (Crowd & { blurred_avatar?: string })[], id: string, reader: string): GroupData {
  const crowd = gatherings.find(gathering => gathering.id === id) ?? refuse(2001, '会话不存在')
  const { name, picture, members, administrators } = crowd
  // The first member is the master, so whoever reorders or removes members also decides who leads.
  const master_id = members[0]!
  // The rows hold what shownMembers gives this reader, while count_member counts the full list, so
  // the two can differ.
  return {
    sql: faces(shownMembers(crowd, reader)).map(member => member.user_id === master_id ? { ...member, code: 'master' } : member),
    administrators: administrators.map(user_id => ({ user_id })),
    master_id,
    count_member: members.length,
    group_name: name,
    picture,
  }
}

/**
 * Each id has to belong to a known person, because the result is taken apart without a test.
 */
const faces = (ids: string[]) => ids.map(id => personOf(id)!).map(({ user_id, name, picture }) => ({ user_id, name, picture }))
