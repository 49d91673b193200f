import type { Gathering, Person } from '@contract'
import { computed } from 'vue'
import { $http } from '@/common/api/api'
import { refusalOf, sent } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { useGathering } from '@/components/people/useGathering'
import { events } from '@/phone/events'
import { usePage } from '@/phone/page'
import { pages } from '@/phone/pages'
import { dialog, toast } from '@/phone/ui'
import { mixinSelectDepartment } from '@/services/pickers'

const dissolveCircle = '温馨提示：如果您无时间再管理圈子，建议您将圈子转让，您可以点击取消并进行圈子转让操作。要继续解散圈子，请点击确认。付费圈子将会在圈子中公告7天，成员无异议后系统将会自动解散圈子。此期间圈子将禁止加入。'

/** What the settings of a group or circle and its member list have in common. */
export function useGroupSettings(type: Gathering, id: string) {
  const page = usePage()
  const gathering = useGathering(type, id)
  const isRoom = type === 'room'
  const isMaster = computed(() => gathering.role === 'owner')
  /** Later another conversation may be the open one, and this one still lies below. */
  const isAboveIt = gathering.isOpen

  /** Whoever has gone is not told any more who is there, or no longer stands among them. */
  async function isOut() {
    await gathering.from.reload()
    return !!refusalOf(gathering.from.reason) || (gathering.from.state === 'ready' && gathering.role === 'guest')
  }

  const leaving = useAction(async (own: boolean, delta: number) => {
    let words = own ? '已解散该群' : '已退出该群'
    // A circle that people pay for is only announced to end: the server says so.
    if (own && isRoom)
      words = (await sent($http.post('/circle/operate', { code: '3', id }), isOut))?.msg || words
    else if (own)
      await sent($http.post('/live-chat/disbanded-group', { group_id: id }), isOut)
    else
      await sent(isRoom ? $http.post('/live-chat/quit-room-chat', { room_id: id }) : $http.post('/live-chat/quit-group-chat', { group_id: id }), isOut)
    setTimeout(async () => {
      // A call may ring above them.
      const end = pages.stack.findIndex(({ id }) => id === page.id) + 1
      await Promise.all(pages.stack.slice(Math.max(1, end - delta), end).map(pages.close))
      toast(words)
      events.emit('refreshIndex', 'refresh')
    }, 100)
  }, { failure: '解散失败' })

  const adding = useAction(async (people: Person[]) => {
    const user_id = people.map(person => person.user_id)
    await sent(isRoom ? $http.post('/live-chat/add-in-room', { user_id, room_id: id }) : $http.post('/live-chat/add-in-group', { user_id, group_id: id }), async () => {
      await gathering.from.reload()
      return user_id.every(id => gathering.members.sql?.some(member => sameId(member.user_id, id)))
    })
    toast('邀请成功！')
    const known = listOf(gathering.members.sql)
    // Their coming may have been told already.
    gathering.change('sql', [...known, ...people.filter(person => !known.some(member => sameId(member.user_id, person.user_id)))])
  }, { failure: '' })

  return {
    gathering,
    groupList: computed(() => listOf(gathering.members.sql)),
    isMaster,
    isAuthorized: computed(() => gathering.may('admit')),
    leaveText: computed(() => isMaster.value ? `解散${isRoom ? '圈子' : '该群'}` : isRoom ? '取消关注' : '退出该群'),

    /** Asks, then leaves or dissolves, and closes the last `delta` pages: those of the conversation. */
    async removeStart(delta: number) {
      const own = isMaster.value
      const word = isRoom ? '圈子' : '群聊'
      const content = !own ? `您确定要退出${word}？` : isRoom ? dissolveCircle : '您确定要解散该群？'
      if (await dialog({ title: `${own ? '解散' : '退出'}${word}`, content, confirmText: '确认' }))
        void leaving.run(own, isAboveIt ? delta : delta - 1)
    },

    addUser: () => mixinSelectDepartment({
      isFriend: true,
      disabledList: gathering.members.sql?.map(({ user_id }) => user_id),
      confirm: (_, people) => people.length && void adding.run(people),
    }),
  }
}
