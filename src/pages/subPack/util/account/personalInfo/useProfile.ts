/*
 * Loads the profile, turns it into an editable form and sends it back. `formOf` and `requestOf`
 * translate in the two directions, and `useEdited` uses both to hold the form and tell whether it
 * has changed. Saving goes through `sendWithFiles`, because the backgrounds may contain files.
 */
import type { Params, ProfileAnswer, ProfileFields } from '@contract'
import type { Backgrounds } from '@/components/forms/backgrounds'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { backgroundFiles, backgroundsRequest, readBackgrounds } from '@/components/forms/backgrounds'
import { useEdited } from '@/components/forms/useEdited'
import { sendWithFiles } from '@/components/media/uploads'

export interface ProfileForm extends ProfileFields, Backgrounds {
  type: string[]
}

/**
 * A new text field must be listed here to reach the form. `satisfies` refuses unknown names, but
 * the cast in `formOf` hides a forgotten one.
 */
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

/**
 * '172' stays as it is; '0', an empty text and anything that is no number become empty.
 */
const measure = (value: string) => Number(value) > 0 ? value : ''

/**
 * Missing or null fields become empty texts, so a profile with only a name still gives a full
 * form.
 */
function formOf({ info }: Pick<ProfileAnswer, 'info'>): ProfileForm {
  const fields = Object.fromEntries(names.map(name => [name, String(info[name] ?? '')])) as Record<keyof ProfileFields, string>
  return {
    ...fields,
    // '0' stands for nothing told yet.
    sex: measure(fields.sex),
    height: measure(fields.height),
    weight: measure(fields.weight),
    type: listOf(info.type).map(({ id }) => id),
    ...readBackgrounds(info),
  }
}

function requestOf({ images, videos, ...fields }: ProfileForm): Params<'POST', '/home/user-info-modify'> {
  return { ...fields, ...backgroundsRequest({ images, videos }), oss: '1' }
}

/** The signed-in user's profile as it is stored, and as it is being edited. */
export function useProfile() {
  const answer = useLoaded(() => $http.get('/home/get-user-info', {}))
  const { form, changed, save } = useEdited(answer, formOf, requestOf)

  return {
    answer,
    form,
    changed,
    async save() {
      // The files are read from the form when saving starts, not from `request`.
      const { msg } = await save(request => sendWithFiles(backgroundFiles(form.value!), () => $http.post('/home/user-info-modify', request)))
      return msg
    },
  }
}
