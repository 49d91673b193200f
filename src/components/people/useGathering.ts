import type { Gathering, GroupData, Right } from '@contract'
import { may } from '@contract'
import { computed, onScopeDispose, reactive } from 'vue'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { useChatStore } from '@/store/modules/chat'
import { orderMembers, ownRole } from '@/store/modules/chat/current'
import { useUserStore } from '@/store/modules/user'

/** How requests that serve groups and circles name what they are about. */
export const placeOf = (type: Gathering, sid: string) => ({ sid, type: type === 'group' ? '1' : '2' } as const)

/** For pages whose conversation is not open, or not any more: another one may have opened above them. */
const known = reactive(new Map<string, Partial<GroupData>>())

/**
 * Who is in a group or circle, and what the user may do there. Asked anew with each page, as nothing tells the app of a
 * new role; the open conversation hears of it too.
 */
export function useGathering(type: Gathering, id: string) {
  const chat = useChatStore()
  const name = [useUserStore().userInfo.user_id, type, id].join()
  const isOpen = computed(() => chat.isOpen(type, id))
  const members = computed((): Partial<GroupData> => isOpen.value ? chat.currentGroupData : known.get(name) ?? {})
  // The lowest of the pages keeps it for those above.
  if (!known.has(name)) {
    known.set(name, {})
    onScopeDispose(() => known.delete(name))
  }

  /** Grows with every change that is made here. */
  let changes = 0

  const loaded = useLoaded(load)
  async function load() {
    const before = changes
    const reply = type === 'group' ? await $http.get('/live-chat/group-members', { group_id: id }) : await $http.get('/live-chat/room-members', { room_id: id })
    // It was asked for before, and would undo the change.
    if (before !== changes)
      return load()
    const fresh = { ...reply.data, sql: orderMembers(listOf(reply.data.sql), listOf(reply.data.administrators)) }
    if (isOpen.value)
      chat.setCurrentGroupData(fresh)
    known.set(name, isOpen.value ? chat.currentGroupData : fresh)
    return reply
  }

  const role = computed(() => ownRole(members.value, isOpen.value ? chat.currentData : {}))
  return reactive({
    type,
    id,
    isOpen,
    members,
    role,
    /** What is known already shows while it is asked for anew. */
    from: { get data() { return members.value.sql }, get state() { return loaded.state }, get reason() { return loaded.reason }, reload: loaded.reload },
    may: (right: Right) => may(right, role.value, type),
    change<K extends keyof GroupData>(key: K, value: GroupData[K]) {
      changes++
      members.value[key] = value
    },
  })
}

export type GatheringPlace = ReturnType<typeof useGathering>
