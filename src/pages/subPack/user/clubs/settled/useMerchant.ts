import type { MerchantAnswer, MerchantFields, MerchantRequest } from '@contract'
import type { Backgrounds } from '@/components/forms/backgrounds'
import type { Rule } from '@/components/forms/rules'
import type { UploadListItem } from '@/components/media/uploads'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { backgroundFiles, backgroundsRequest, readBackgrounds, videoProblem } from '@/components/forms/backgrounds'
import { useEdited } from '@/components/forms/useEdited'
import { joinedUrls, sendWithFiles, storedEntry } from '@/components/media/uploads'
import { onShow } from '@/phone/page'

export const BROKER = '0'
export const MERCHANT = '1'

const texts = {
  picture: '',
  name: '',
  identity: '',
  introduction: '',
  province: '',
  city: '',
  area: '',
  address: '',
  lat: '',
  lng: '',
  room_id: '',
  content: '',
} satisfies Partial<MerchantFields>

export type MerchantForm = typeof texts & Backgrounds & { type: string[], license: UploadListItem[], qualification: UploadListItem[] }

/** A code of the application. 0 says "none" where there is no application, and one holds more than a name and a picture. */
function codeOf({ content, type, license }: MerchantAnswer['details'], code?: string) {
  return content || type || listOf(license).length ? String(code ?? '') : code || ''
}

export function formOf({ details }: Pick<MerchantAnswer, 'details'>, identity = ''): MerchantForm {
  return {
    ...Object.fromEntries(Object.keys(texts).map(name => [name, String(details[name as keyof typeof texts] || '')])) as typeof texts,
    identity: codeOf(details, details.identity) || identity,
    type: (details.type || '').split(',').filter(Boolean),
    license: listOf(details.license).map(storedEntry),
    qualification: listOf(details.qualification).map(storedEntry),
    ...readBackgrounds(details),
  }
}

const rules: Record<string, (form: MerchantForm) => Rule[]> = {
  [BROKER]: ({ content }) => [['content', content, '请先完善业务范围、资源']],
  [MERCHANT]: ({ license, qualification, address, introduction }) => [
    ['license', license.length, '请先上传营业执照'],
    ['qualification', qualification.length, '请先完善店铺照片'],
    ['place', address, '请先完善所在地'],
    ['introduction', introduction, '请先完善简介'],
  ],
}

export function rulesOf(form: MerchantForm): Rule[] {
  const problem = videoProblem(form)
  return [
    ['identity', form.identity, '请先完善入驻类型'],
    // An address or an old record may name a kind that this form does not know.
    ...rules[form.identity]?.(form) ?? [['type', form.type.length, '请先完善活动类型'] satisfies Rule],
    ['background', !problem, problem],
  ]
}

export const filesOf = (form: MerchantForm) => [form.license, form.qualification, ...backgroundFiles(form)]

function requestOf({ images, videos, type, license, qualification, ...told }: MerchantForm): Omit<MerchantRequest, 'code'> {
  return { ...told, type: type.join(), license: joinedUrls(license), qualification: joinedUrls(qualification), ...backgroundsRequest({ images, videos }), oss: '1' }
}

/** The person's application as it is stored, and as it is being written. `identity`: the kind that the form begins with. */
export function useMerchant(identity?: string) {
  const answer = useLoaded(() => $http.get('/clubs/operate', { code: '0' }), { failure: '操作失败，请稍后再试！' })
  /** How the application stands: '' before the first one. */
  const state = ref('')
  const reason = ref('')
  const edited = useEdited(answer, (data) => {
    showState(data)
    return formOf(data, identity)
  }, requestOf)

  function showState({ details }: Pick<MerchantAnswer, 'details'>) {
    state.value = codeOf(details, details.code)
    reason.value = details.reason_failure ?? ''
  }

  let turn = 0
  /** The review may have ended; the form is left as it is. */
  async function look() {
    const mine = ++turn
    const { data } = await $http.get('/clubs/operate', { code: '0' })
    if (mine === turn)
      showState(data)
  }
  onShow(() => state.value === '0' && look().catch(() => {}))

  async function save(): Promise<string> {
    turn++
    const isFirst = !state.value
    try {
      const { msg } = await edited.save(request => sendWithFiles(filesOf(edited.form.value!), () => $http.post('/clubs/operate', { ...request, code: isFirst ? '1' : '2' })))
      state.value = '0'
      return msg
    }
    catch (failure) {
      if (isFirst && failure !== undefined)
        await look()
      // There is an application, from this try or from one before: what has been written since then changes it.
      if (isFirst && state.value)
        return save()
      throw failure
    }
  }

  return {
    answer,
    form: edited.form,
    state,
    reason,
    changed: edited.changed,
    save,
  }
}
