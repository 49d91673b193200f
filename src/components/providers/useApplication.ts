import type { ProviderState } from '@contract'
import type { Ref } from 'vue'
import type { Rule } from '@/components/forms/rules'
import type { UploadListItem } from '@/components/media/uploads'
import { computed, reactive, ref, watch } from 'vue'
import { takeStep } from '@/common/takeStep'
import { useAction } from '@/common/useAction'
import { useLoaded } from '@/common/useLoaded'
import { useRules } from '@/components/forms/rules'
import { keepUnsaved } from '@/components/forms/unsaved'
import { checkUploads, sendWithFiles } from '@/components/media/uploads'
import { onShow } from '@/phone/page'
import { firstPlace, pickAddress } from '@/services/places'
import { comesBack } from '@/services/wayBack'
import { useLocationStore } from '@/store/modules/location'
import { useUserStore } from '@/store/modules/user'

interface Place { address_str: string, lat: string, lng: string }

/** What tells one kind of provider from another: `S` is the stored application, `O` what can be chosen, `F` the form. */
export interface ProviderRole<S, O, F, B> {
  status: 'audit_status_coach' | 'audit_status_venue'
  load: () => Promise<{ data: S }>
  options: () => Promise<{ data: O }>
  emptyForm: () => F
  formOf: (stored: S) => F
  rulesOf: (form: F) => Rule[]
  filesOf: (form: F) => UploadListItem[][]
  bodyOf: (form: F, options: O) => B
  /** Each state has an address of its own. */
  send: (state: Exclude<ProviderState, '0'>, body: B & { city: string }) => Promise<unknown>
}

/** Somebody applies to offer something, and sees what has become of it. */
export function useApplication<S extends { audit_status: ProviderState }, O, F extends Place, B>(role: ProviderRole<S, O, F, B>) {
  const user = useUserStore()
  const answer = useLoaded(async () => {
    const [{ data: stored }, { data: options }] = await Promise.all([role.load(), role.options()])
    return { data: { stored, options } }
  })
  const form = ref(role.emptyForm()) as Ref<F>
  const state = ref<ProviderState>()
  const editing = ref(false)
  /** What the form began with, as a text to compare with. */
  const before = ref('')
  const body = () => role.bodyOf(form.value, answer.data!.options)
  const writing = computed(() => state.value === 'not_settleIn' || editing.value)
  const changed = () => writing.value && !!answer.data && JSON.stringify(body()) !== before.value

  watch(() => answer.data, (data) => {
    if (!data)
      return
    const { stored } = data
    const isWritten = changed()
    state.value = String(stored.audit_status) as ProviderState
    editing.value &&= state.value !== '0'
    // An answer to a later question must not undo what is being written.
    if (isWritten && writing.value)
      return
    const { address: address_str, lat, lng } = firstPlace()
    form.value = stored.audit_status === 'not_settleIn'
      ? { ...role.emptyForm(), address_str, lat, lng }
      : role.formOf(stored)
    before.value = JSON.stringify(body())
  }, { flush: 'sync' })
  onShow(() => state.value === '0' && answer.reload())
  // Settings and the mine tab go by what the app knows of the login.
  watch(state, now => String(user.loginStatusLog[role.status]?.audit_status) !== now && user.refreshUserAuthority(false).catch(() => {}))

  const { missing, demand } = useRules()
  const submit = useAction(async () => {
    demand(role.rulesOf(form.value))
    checkUploads(...role.filesOf(form.value))
    await takeStep(answer, ({ stored }) => stored.audit_status, async () => {
      await sendWithFiles(role.filesOf(form.value), () =>
        role.send(state.value as Exclude<ProviderState, '0'>, { ...body(), city: useLocationStore().localState.city ?? '' }))
      state.value = '0'
      editing.value = false
    })
  }, { mask: false })

  async function choosePlace() {
    const { lat, lng } = form.value
    const chosen = await pickAddress({ lat, lng })
    if (chosen)
      Object.assign(form.value, { address_str: chosen.address, lat: chosen.lat, lng: chosen.lng })
  }

  comesBack({ form, editing }, () => answer.data)
  keepUnsaved(changed)

  return reactive({ answer, form, state, writing, missing, submit, choosePlace, edit: () => void (editing.value = true) })
}
