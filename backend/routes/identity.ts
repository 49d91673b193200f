/*
 * Handles the steps by which a member proves who they are: real name through papers and a face
 * page, real person through a photo or video, and a company through its business data, bank
 * account and a compared amount. The handlers check that the form is complete, then pass it to the
 * world modules that keep the state. Calls that only change state answer with an empty string.
 */
import type { IdentityEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse } from '../handler'
import { banksLike, citiesOf, provinces } from '../world/people/banks'
import { acceptCompany, companyOf, compareAmount, paymentNews, payTo } from '../world/people/companies'
import { comparePapers, realNameOf, realPersonOf, sendPhoto, startFace } from '../world/people/identities'
import { applicationOf, merchants } from '../world/providers/applications'

/**
 * The second argument of realNameOf is true only if the member's merchant application was sent
 * with identity '1'. Without an application the optional chain gives undefined, so it is false.
 */
export const identity: Handlers<keyof IdentityEndpoints> = {
  'GET /real-auth/real-name-status': ({ user }) => realNameOf(user, applicationOf(merchants, user.user_id)?.sent.identity === '1'),
  'POST /real-auth/person-face-recognition': ({ user, params }) => {
    // The result is not used, so a mismatch can reach the client only as a thrown refusal.
    comparePapers(user, params)
    return ''
  },
  'POST /real-auth/create-face-url': ({ user, origin }) => ({ face_recognition_url: `${origin}/face/${startFace(user)}` }),

  'GET /real-auth/real-person': ({ user }) => realPersonOf(user),
  'POST /real-auth/real-person': ({ user, params }) => {
    const { verification_code } = realPersonOf(user)
    // A picture is needed in both modes; code '2' needs a video file as well.
    if (!params.picture || (params.code === '2' && !params.video_file))
      refuse(2001, '请上传真人头像')
    // The code sent with a video must equal the one currently held for the member, so a recording
    // made for an older code has to be repeated.
    if (params.code === '2' && params.verification_code !== verification_code)
      refuse(2001, '验证码已更新，请重新录制')
    sendPhoto(user, params.picture)
    return ''
  },

  'POST /real-auth/real-name-status': ({ user }) => companyOf(user),
  'POST /real-auth/business-information-comparison': ({ user, params }) => {
    const { name, identity, legalPerson, legalPersonIdentity, business_license } = params
    // A single missing or empty value among the five refuses the whole form.
    if (![name, identity, legalPerson, legalPersonIdentity, business_license].every(Boolean))
      refuse(2001, '企业信息不完整')
    acceptCompany(user, name)
    return ''
  },
  'POST /real-auth/get-bank-all-province': () => provinces,
  'POST /real-auth/bank-city-code-list': ({ params }) => citiesOf(params.province_name),
  'POST /real-auth/bank-code-list': ({ params }) => banksLike(params.keyword),
  'POST /real-auth/corporate-account-audit': ({ user, params }) => {
    if (!params.bankCard || !params.bankName || !params.bankAreaCode)
      refuse(2001, '账户信息不完整')
    // Only is_reset '1' asks for a reset; a missing value counts as false.
    payTo(user, params, params.is_reset === '1')
    return ''
  },
  'POST /real-auth/pay-auth-query': ({ user }) => ({ msg: paymentNews(user) }),
  'POST /real-auth/check-money': ({ user, params }) => {
    compareAmount(user, params.money)
    return ''
  },
}
