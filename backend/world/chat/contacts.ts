/*
 * Assembles one user's address book from the tables of friends, groups, services and circles,
 * afresh on each call. Friends and groups are spread over several folders, while services and
 * circles each fill a single one. The services are the same for everybody; the rest depends on who
 * asks.
 */
import type { ChatLists, ContactGroup } from '../../../contract'
import { circlesOf } from '../circles/circles'
import { folders, friends } from '../people/friends'
import { portrait } from './chats'
import { feedbackGroups, groups, services } from './groups'
import { remarkOf } from './remarks'

/** The folders of the address book. */
export function contactsOf(user: string): ChatLists['contacts'] {
  return {
    friend: friendFolders(user),
    group: groupFolders(user),
    system: [folder('官方客服', services.map(({ id, name, picture }) => ({ system_id: id, name, picture })))],
    room: [folder('我的圈子', circlesOf(user).map(({ id }) => ({ ...portrait('room', id, user), id, room_id: id })))],
  }
}

export function feedbackGroupsOf(user: string) {
  return feedbackGroups
    .filter(({ asking, answering }) => [...asking, ...answering].includes(user))
    .map(({ id, name }) => ({ server_id: id, name }))
}

function friendFolders(user: string) {
  const mine = friends.filter(row => row.owner === user)
  // Folder '0' is added here and not read from the table, so even somebody without folders or
  // friends gets it. A friend shows up only where the row's folder equals one of these ids.
  return [{ id: '0', name: '我的好友' }, ...folders.filter(folder => folder.owner === user)].map(({ id, name }) => ({
    id,
    name,
    list: mine.filter(row => row.folder === id).map(({ friend, remark }) =>
      ({ ...portrait('friend', friend, user), friend_id: friend, friend_remark: remark, status: '0' })),
  }))
}

function groupFolders(user: string) {
  // The owner is the first member, so `own` splits the user's groups in two: '1001' gets '301'
  // from rows(true) and '302' from rows(false).
  const rows = (own: boolean) => groups
    .filter(({ members }) => members.includes(user) && (members[0] === user) === own)
    .map(({ id, name, picture, members, verification }) => ({ id, name, avatar: picture, group_number: id, master_id: members[0]!, verification, friend_remark: remarkOf(user, 'group', id) }))
  return [{ id: '1', name: '我创建的群聊', list: rows(true) }, { id: '2', name: '我加入的群聊', list: rows(false) }]
}

const folder = <Row>(name: string, list: Row[]): ContactGroup<Row> => ({ id: '1', name, list })
