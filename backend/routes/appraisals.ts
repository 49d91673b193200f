import type { AppraisalEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { reply } from '../handler'
import { appraisalLabels, appraise } from '../world/opinions/reviewing'

export const appraisals: Handlers<keyof AppraisalEndpoints> = {
  'GET /public/appraise-label': ({ params: { code } }) => Object.hasOwn(appraisalLabels, code) ? appraisalLabels[code]! : [],
  'POST /home/appraise-operation': ({ user, params }) => {
    appraise(user, params)
    return reply(200, '', '评价成功')
  },
}
