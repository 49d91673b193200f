/*
 * Hands out the review labels for a code and passes a sent review on. Only the table's own keys
 * count, so a code such as toString gets an empty list instead of an inherited function.
 */
import type { AppraisalEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { reply } from '../handler'
import { review, reviewLabels } from '../world/opinions/reviewing'

export const appraisals: Handlers<keyof AppraisalEndpoints> = {
  'GET /public/appraise-label': ({ params: { code } }) => Object.hasOwn(reviewLabels, code) ? reviewLabels[code]! : [],
  'POST /home/appraise-operation': ({ user, params }) => {
    review(user, params)
    return reply(200, '', '评价成功')
  },
}
