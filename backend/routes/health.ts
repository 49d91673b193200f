/*
 * Reads and saves a member's health record. Before the first save the read answers with a draft
 * built from the profile; afterwards it returns the saved record from the shared table.
 */
import type { Data, HealthEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { only } from '../form'
import { reply } from '../handler'
import { profileOf } from '../world/people/profiles'
import { table } from '../world/table'

type Health = Data<'GET', '/home/my-health-info'>

const records = table<Health & { owner: string }>(() => [])

/**
 * Splits a comma-separated form value and drops empty pieces: '1,,3' becomes ['1', '3'], and a
 * missing value becomes [].
 */
const codes = (list = '') => list.split(',').filter(Boolean)

export const health: Handlers<keyof HealthEndpoints> = {
  'GET /home/my-health-info': ({ user: { user_id, sex } }) => {
    const known = records.find(({ owner }) => owner === user_id)
    if (known)
      return known
    // The draft is not stored, so it follows the profile until the member saves.
    const { age: birth, height, weight } = profileOf(user_id)
    return {
      sex,
      birth,
      height,
      weight,
      purpose: [],
      sports_experience: [],
      sports_experience_other: '',
      injury_experience: [],
      injury_experience_other: '',
      sleep_quality: '',
      training_frequency: '',
    }
  },
  'POST /home/my-health-info-mod': ({ user, params }) => {
    const record = {
      ...only(params, 'sex', 'height', 'weight', 'sports_experience_other', 'injury_experience_other', 'sleep_quality', 'training_frequency'),
      owner: user.user_id,
      birth: params.age,
      purpose: codes(params.purpose),
      sports_experience: codes(params.sports_experience),
      injury_experience: codes(params.injury_experience),
    }
    // Replaces the array's contents in place because the read searches the same array. The filter
    // is evaluated before splice empties it, so other members' records survive, and each owner
    // keeps at most one.
    records.splice(0, records.length, record, ...records.filter(({ owner }) => owner !== user.user_id))
    user.health = '0'
    return reply(200, '', '健康信息已保存')
  },
}
