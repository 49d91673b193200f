import type { Choice, ServiceHours } from '@contract'
import type { ReleaseFee, ReleaseIdeaParams, ReleaseMedia, ReleasePlace, ReleaseTimes } from '../record'
import type { OptionKind } from './choices'
import { showOverlay } from '@/phone/overlay'

/**
 * One sheet for each field of what people publish. Each resolves with the field's new value, those of several fields
 * with a record to assign, and with nothing when the person closed it: then nothing has changed.
 */

export { optionText } from './choices'
export { dropFiles } from './files'
export { timeSummary } from './time'

type Fields<K extends keyof ReleaseIdeaParams> = Pick<ReleaseIdeaParams, K>

/** The fee of an event. `note`: what the server says about refunds. */
export function chooseFee({ payment_method, money, money_code }: ReleaseFee, { note = '', methods }: { note?: string, methods?: Choice[] } = {}): Promise<ReleaseFee | undefined> {
  return showOverlay(() => import('./FeeSheet.vue'), { fee: { payment_method, money, money_code }, note, methods })
}

/** What an appointment order pays. */
export const chooseOrderAmount = (money: string): Promise<string | undefined> => showOverlay(() => import('./OrderAmountSheet.vue'), { money })

/** What knowledge or a consultation costs. */
export function chooseKnowledgeFee({ money, consultingServicePay }: Fields<'money' | 'consultingServicePay'>, { note = '', consultation = false }: { note?: string, consultation?: boolean } = {}): Promise<Fields<'money' | 'consultingServicePay'> | undefined> {
  return showOverlay(() => import('./KnowledgeFeeSheet.vue'), { money, method: consultingServicePay, note, consultation })
}

export const chooseTime = (time: ReleaseTimes): Promise<ReleaseTimes | undefined> => showOverlay(() => import('./TimeSheet.vue'), { time })

/** When a home service can be had. */
export const chooseServiceHours = (hours: ServiceHours): Promise<ServiceHours | undefined> => showOverlay(() => import('./ServiceHoursSheet.vue'), { hours })

export const choosePlace = (place: ReleasePlace): Promise<ReleasePlace | undefined> => showOverlay(() => import('./PlaceSheet.vue'), { place })

/** How many can take part; '0': as many as like. */
export const chooseNumber = (number: string): Promise<string | undefined> => showOverlay(() => import('./NumberSheet.vue'), { number })

/** The last day on which people can sign up; '0': no limit. */
export const chooseDeadline = (date: string): Promise<string | undefined> => showOverlay(() => import('./DeadlineSheet.vue'), { date })

/** What goods offer their buyers: '1' or '2'. */
export const chooseOption = (kind: OptionKind, value: string): Promise<string | undefined> => showOverlay(() => import('./OptionSheet.vue'), { kind, value })

export interface TextQuestion {
  title: string
  value: string
  maxLength: number
  placeholder?: string
  /** Room for more than one line. */
  long?: boolean
}
export const enterText = (question: TextQuestion): Promise<string | undefined> => showOverlay(() => import('./TextSheet.vue'), question)

/** At least one way to reach somebody. */
export const enterContact = ({ wechat, tel }: Fields<'wechat' | 'tel'>): Promise<Fields<'wechat' | 'tel'> | undefined> => showOverlay(() => import('./ContactSheet.vue'), { wechat, tel })

/** Pictures, videos and, with `audio`, a sound. They may still be on their way to the server when the sheet closes. */
export function chooseMedia({ image_list, video_list, audio_file }: ReleaseMedia, { audio = false }: { audio?: boolean } = {}): Promise<ReleaseMedia | undefined> {
  return showOverlay(() => import('./MediaSheet.vue'), { media: { image_list, video_list, audio_file }, audio })
}

export const chooseCertificates = ({ certificate_image_list }: Fields<'certificate_image_list'>): Promise<Fields<'certificate_image_list'> | undefined> => showOverlay(() => import('./CertificateSheet.vue'), { certificates: certificate_image_list })

/** The variants of goods; price and stock are those of the first. */
export const chooseSpecifications = ({ specifications }: Fields<'specifications'>): Promise<Fields<'specifications' | 'money' | 'num'> | undefined> => showOverlay(() => import('./SpecificationsSheet.vue'), { specifications })
