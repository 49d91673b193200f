/*
 * Loads the health answers, keeps them editable and sends them back. `formOf` tidies what the
 * server tells, `requestOf` puts it into the shape the server takes, and `rulesOf` holds what must
 * be filled in. A successful save also updates the login status in the user store.
 */
import type { Data, Params, SeveralAnswers } from '@contract'
import type { Rule } from '@/components/forms/rules'
import { NOTHING, otherOf } from '@contract'
import { $http } from '@/common/api/api'
import { listOf, sameId } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { useEdited } from '@/components/forms/useEdited'
import { useUserStore } from '@/store/modules/user'

export type HealthForm = Data<'GET', '/home/my-health-info'>

/** "Nothing" rules out everything else. */
const onlyNothing = (codes: string[]) => codes.includes(NOTHING) ? [NOTHING] : codes

/**
 * The lists are copied, so editing the form does not reach into the loaded record. A list with
 * `NOTHING` among other codes shrinks to `NOTHING` alone.
 */
function formOf({ purpose, sports_experience, injury_experience, ...answers }: HealthForm): HealthForm {
  return { ...answers, purpose: [...listOf(purpose)], sports_experience: onlyNothing([...listOf(sports_experience)]), injury_experience: onlyNothing([...listOf(injury_experience)]) }
}

/**
 * The date of birth travels as `age`, and lists as text with commas: ['1', '3'] becomes '1,3'.
 */
function requestOf({ birth, purpose, sports_experience, injury_experience, ...answers }: HealthForm): Params<'POST', '/home/my-health-info-mod'> {
  return { ...answers, age: birth, purpose: purpose.join(), sports_experience: sports_experience.join(), injury_experience: injury_experience.join() }
}

/** Chosen "other" without saying what. */
export function lacksOther(form: HealthForm, question: keyof SeveralAnswers) {
  // Purpose has no text of its own to fill in. Spaces alone do not count as an explanation.
  return question !== 'purpose' && form[question].includes(otherOf[question]) && !form[`${question}_other`].trim()
}

/**
 * The middle value is truthy when the rule is met; a sex of '0' becomes 0 and fails. Choosing
 * comes before explaining, so an empty list gets the message that fits.
 */
export function rulesOf(form: HealthForm): Rule[] {
  return [
    ['sex', Number(form.sex), '请先选择性别'],
    ['birth', form.birth, '请先选择出生日期'],
    ['height', form.height, '请输入身高'],
    ['weight', form.weight, '请输入体重'],
    ['purpose', form.purpose.length, '请选择训练目的'],
    ['sports_experience', form.sports_experience.length, '请选择运动史'],
    ['sports_experience', !lacksOther(form, 'sports_experience'), '请输入运动史其他选项'],
    ['injury_experience', form.injury_experience.length, '请选择伤病史'],
    ['injury_experience', !lacksOther(form, 'injury_experience'), '请输入伤病史其他选项'],
    ['sleep_quality', form.sleep_quality, '请选择睡眠质量'],
    ['training_frequency', form.training_frequency, '请选择训练频率'],
  ]
}

/** The answers as the server has them, and as they are being edited. */
export function useHealth() {
  const user = useUserStore()
  const record = useLoaded(() => $http.get('/home/my-health-info', {}))
  const { form, changed, save } = useEdited(record, formOf, requestOf)

  return {
    record,
    form,
    changed,
    async save() {
      // `confirm` goes along only while the health status is 2; spreading false adds nothing.
      const { msg } = await save(request => $http.post('/home/my-health-info-mod', { ...request, ...sameId(user.loginStatusLog.health, 2) && { confirm: '1' as const } }))
      // A save that throws does not get here, so the status stays and the next attempt sends the
      // same `confirm`.
      user.SET_LOGIN_STATUS_ITEM({ itemCode: 'health', value: '0' })
      return msg
    },
  }
}
