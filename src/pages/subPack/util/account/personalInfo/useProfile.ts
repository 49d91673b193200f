import type { Params, ProfileAnswer, ProfileFields } from '@contract'
import type { Backgrounds } from '@/components/forms/backgrounds'
import { computed, ref, watch } from 'vue'
import { $http } from '@/common/api/api'
import { useLoaded } from '@/common/useLoaded'
import { backgroundFiles, backgroundsRequest, readBackgrounds } from '@/components/forms/backgrounds'
import { settleUploads } from '@/components/media/uploads'

export interface ProfileForm extends ProfileFields, Backgrounds {
  type: string[]
}

const names = [
  'name',
  'picture',
  'original_picture',
  'sex',
  'age',
  'height',
  'weight',
  'province',
  'city',
  'area',
  'address',
  'lat',
  'lng',
  'occupation',
  'industry',
  'annual_salary',
  'constellation',
  'introduction',
  'nationality',
  'email',
  'interest',
  'excel_type',
] as const satisfies readonly (keyof ProfileFields)[]

const measure = (value: string) => Number(value) > 0 ? value : ''

function formOf({ info }: Pick<ProfileAnswer, 'info'>): ProfileForm {
  const fields = Object.fromEntries(names.map(name => [name, String(info[name] ?? '')])) as Record<keyof ProfileFields, string>
  return {
    ...fields,
    // '0' stands for nothing told yet.
    sex: measure(fields.sex),
    height: measure(fields.height),
    weight: measure(fields.weight),
    type: (info.type ?? []).map(({ id }) => id),
    ...readBackgrounds(info),
  }
}

function requestOf({ images, videos, ...fields }: ProfileForm): Params<'POST', '/home/user-info-modify'> {
  return { ...fields, ...backgroundsRequest({ images, videos }), oss: '1' }
}

/** The signed-in user's profile as it is stored, and as it is being edited. */
export function useProfile() {
  const answer = useLoaded(() => $http.get('/home/get-user-info', {}))
  const form = ref<ProfileForm>()
  /** What the server has, as a text to compare with. */
  const stored = ref('')
  const current = () => form.value ? JSON.stringify(requestOf(form.value)) : ''

  watch(() => answer.data, (data) => {
    if (!data)
      return
    form.value = formOf(data)
    stored.value = current()
  }, { flush: 'sync' })

  return {
    answer,
    form,
    changed: computed(() => current() !== stored.value),
    async save() {
      const { images, videos } = form.value!
      const { msg } = await $http.post('/home/user-info-modify', requestOf(form.value!))
      settleUploads(...backgroundFiles(form.value!))
      stored.value = current()
      // They are the profile's now: the server keeps them when they leave the form.
      for (const entry of [...images, ...videos.flatMap(({ cover, video }) => [...cover, ...video])])
        entry.online = 1
      return msg
    },
  }
}
