import type { CallKind, Person } from '@contract'
import { pages } from '@/phone/pages'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useCallStore } from '@/store/modules/tencentCallTool'
import { useUserStore } from '@/store/modules/user'

/** A refusal is told by its own dialog; the call goes on without sound or picture. */
export async function askForDevices(kind: CallKind = 'voice'): Promise<void> {
  const permissions = useSystemPermissionsStore()
  await permissions.microphonePermission().catch(() => {})
  if (kind === 'video')
    await permissions.cameraPermissions().catch(() => {})
}

/** Calls a person; the conversation that is open meanwhile has nothing to do with it. `noTipsCallMoney`: the price has been shown. */
export async function callFriend(kind: CallKind, { user_id, name, picture }: Person, { noTipsCallMoney = false } = {}): Promise<void> {
  await askForDevices(kind)
  const { user_id: me = '', name: myName = '', picture: myPicture = '' } = useUserStore().userInfo
  await useCallStore().INITIATE_CALL({
    chatMethods: kind,
    operator: me,
    initiator: { user_id: me, name: myName, picture: myPicture, isAnswer: '1' },
    participant: [{ user_id, name, picture, isAnswer: '0' }],
    roomType: 'friend',
    roomId: user_id,
    roomName: name,
    picture,
    noTipsCallMoney,
  })
}

/** Back to the user's own call, or to the one that rings. */
export function openCall() {
  const { inTheRoom, operateMode } = useCallStore()
  return pages.open(inTheRoom || operateMode === 'call' ? '/pages/subPack/chat/phoneCall' : '/pages/subPack/util/callReminder')
}
