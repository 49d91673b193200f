import type { GroupData } from '@contract'
import { comesBack } from '@/services/wayBack'
import { useUserStore } from '@/store/modules/user'
import { draftOf } from './draft'
import { useAnswers } from './form/answers'
import { useAssistant } from './form/assistant'
import { useKind } from './form/kind'
import { useLeaving } from './form/leaving'
import { useOpening } from './form/opening'
import { usePublishing } from './form/publishing'
import { useForm } from './form/state'
import { useTasks } from './form/tasks'

/** The circle that is published into. */
export interface ReleaseRoom {
  readonly id: string
  readonly group: Partial<GroupData>
  /** The person's own card in a love circle. */
  readonly loveCard?: string | number
  /** The form is the whole page. */
  readonly publishOnly?: { roomLength: number }
  /** The conversation is about to show something new. */
  readonly published?: () => unknown
  /** It shows something that has changed. */
  readonly changed?: (id: string) => unknown
}

export interface ReleaseEdit { bzObj: { id?: string, label_id?: string, code?: string }, type?: string }

/** The form of a circle's content: opening, writing, publishing. It lives as long as its page. */
export function useRelease(room: ReleaseRoom) {
  const draft = draftOf(room.id, () => String(useUserStore().userInfo.user_id ?? ''))
  const state = useForm()
  const { change, ...answers } = useAnswers(room, state)
  const { finish, ...leaving } = useLeaving(room, state, draft)

  const release = Object.assign(state.form, {
    publishOnly: !!room.publishOnly,
    ownCard: () => room.loveCard,
    isUnsaved: state.isUnsaved,
    ...useOpening(room, state, draft),
    ...useKind(state, change),
    ...answers,
    ...useTasks(state),
    ...usePublishing(room, state, draft, finish),
    ...leaving,
    ...useAssistant(room, state),
  })
  comesBack(release)
  return release
}

export type Release = ReturnType<typeof useRelease>
