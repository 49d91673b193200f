// What the words mean, which people, server and app share:
// circle      a community; it owns one chat, the room, whose id is its own
// group       a chat that people make among themselves; no circle stands behind it
// server      a feedback group: those who ask (`y`) and those who answer (`s`), not the machine
// system      the chat with customer service
// dynamic     a post of the feed
// activity    what members of a circle do together, a group buy or a lesson; people sign up for it
// recruit     an outing beside the circles, with its own sign-ups; `lug-activity-recruit` lists the orders of all kinds
// lug         a partner for sports (搭子), who can be booked
// appointment some hours with a partner
// job         an appointment order (约单): work for which people sign up
// reservation some hours of a coach or a venue
// booking     a home service, with the hour in which somebody comes
// purchase    goods that somebody has bought
// payment     what somebody pays at the cashier; an order is what they have for it, as each of its two sides sees it
// review      what people say of what they have had; endpoints also call it appraisal, evaluation or comment
// application a sign-up for an activity; with providers, owners and staff what somebody sends to be approved
// approval    what the app's own people decide of that, or of a complaint
// bz          the record that a message's kind needs, as JSON text
// SignUrl     goes with a sent message and comes back in its frame; its `raiseID` pairs the two
// sid         the id of whatever the endpoint is about: a chat, a circle, an order
// label_id    the kind of what a circle shares: an activity, goods, a film; `contentKind` names them
// ante        mentions of the reader that they have not seen; `gift_ante` gifts
// zv          coins, where it is part of a name; alone, the server's switch for gifts and earnings
// code        means another thing at every endpoint: its line in the contract says which

import type { AccountEndpoints } from './account'
import type { ActivityEndpoints } from './activities'
import type { ActivityFormEndpoints } from './activityForm'
import type { AddressEndpoints } from './addresses'
import type { AppointmentEndpoints } from './appointments'
import type { AppraisalEndpoints } from './appraisals'
import type { AreaEndpoints } from './area'
import type { AssistantEndpoints } from './assistant'
import type { ChatEndpoints, ChatFrame } from './chat'
import type { CircleEndpoints } from './circle'
import type { CircleEarningEndpoints } from './circleEarning'
import type { CircleHomeEndpoints } from './circleHome'
import type { CoachWorkEndpoints } from './coachWork'
import type { CommentEndpoints } from './comments'
import type { ComplaintEndpoints } from './complaints'
import type { DynamicEndpoints } from './dynamic'
import type { FoundingEndpoints } from './founding'
import type { GiftEndpoints } from './gifts'
import type { GoodsEndpoints } from './goods'
import type { HealthEndpoints } from './health'
import type { HomeEndpoints } from './home'
import type { IdeaEndpoints } from './ideas'
import type { IdentityEndpoints } from './identity'
import type { KnowledgeEndpoints } from './knowledge'
import type { LoveCardEndpoints } from './loveCards'
import type { MatchingEndpoints } from './matching'
import type { MemberEndpoints } from './member'
import type { OrderKindEndpoints } from './orderKinds'
import type { OrderEndpoints } from './orders'
import type { PayEndpoints } from './pay'
import type { PeopleEndpoints } from './people'
import type { PlateEndpoints } from './plates'
import type { PointsEndpoints } from './points'
import type { ProfileEndpoints } from './profile'
import type { PromotionEndpoints } from './promotion'
import type { ProviderHomeEndpoints } from './providerHomes'
import type { ProviderEndpoints } from './providers'
import type { PublicEndpoints } from './public'
import type { RecruitEndpoints } from './recruits'
import type { ReleaseEndpoints } from './release'
import type { ReservationEndpoints } from './reservations'
import type { TaskEndpoints } from './tasks'
import type { TeamEndpoints } from './teams'
import type { TeenageModeEndpoints } from './teenageMode'
import type { UploadEndpoints } from './upload'
import type { VenueWorkEndpoints } from './venueWork'
import type { VideoEndpoints } from './videos'
import type { WalletEndpoints } from './wallet'
import type { WeChatEndpoints } from './weChat'

export * from './account'
export * from './activities'
export * from './activityForm'
export * from './addresses'
export * from './appointments'
export * from './appointmentSteps'
export * from './appraisals'
export * from './area'
export * from './assistant'
export * from './chat'
export * from './circle'
export * from './circleEarning'
export * from './circleHome'
export * from './coachWork'
export * from './comments'
export * from './complaints'
export * from './content'
export * from './dynamic'
export * from './fees'
export * from './founding'
export * from './gifts'
export * from './goods'
export * from './health'
export * from './home'
export * from './ideas'
export * from './identity'
export * from './knowledge'
export * from './loveCards'
export * from './matching'
export * from './member'
export * from './orderKinds'
export * from './orders'
export * from './orderSteps'
export * from './partners'
export * from './pay'
export * from './people'
export * from './plates'
export * from './points'
export * from './profile'
export * from './promotion'
export * from './providerHomes'
export * from './providers'
export * from './public'
export * from './recruits'
export * from './release'
export * from './reservations'
export * from './roles'
export * from './tasks'
export * from './teams'
export * from './teenageMode'
export * from './upload'
export * from './venueWork'
export * from './videos'
export * from './wallet'
export * from './weChat'

/** Everything the app can ask of the back end, by method and path. */
export interface Endpoints extends
  AccountEndpoints,
  ActivityEndpoints,
  ActivityFormEndpoints,
  AddressEndpoints,
  AppointmentEndpoints,
  AppraisalEndpoints,
  AreaEndpoints,
  AssistantEndpoints,
  ChatEndpoints,
  CircleEndpoints,
  CircleEarningEndpoints,
  CircleHomeEndpoints,
  CoachWorkEndpoints,
  CommentEndpoints,
  ComplaintEndpoints,
  DynamicEndpoints,
  FoundingEndpoints,
  GiftEndpoints,
  GoodsEndpoints,
  HealthEndpoints,
  HomeEndpoints,
  IdeaEndpoints,
  IdentityEndpoints,
  KnowledgeEndpoints,
  LoveCardEndpoints,
  MatchingEndpoints,
  MemberEndpoints,
  OrderKindEndpoints,
  OrderEndpoints,
  PayEndpoints,
  PeopleEndpoints,
  PlateEndpoints,
  PointsEndpoints,
  ProfileEndpoints,
  PromotionEndpoints,
  ProviderEndpoints,
  ProviderHomeEndpoints,
  PublicEndpoints,
  RecruitEndpoints,
  ReleaseEndpoints,
  TaskEndpoints,
  ReservationEndpoints,
  TeamEndpoints,
  TeenageModeEndpoints,
  UploadEndpoints,
  VenueWorkEndpoints,
  VideoEndpoints,
  WalletEndpoints,
  WeChatEndpoints {}

/** Everything the back end pushes over the websocket. */
export type Frame = { type: 'init', client_id: string } | ChatFrame

export type Method = 'GET' | 'POST'
export type Path<M extends Method> = keyof Endpoints extends infer K ? K extends `${M} ${infer P}` ? P : never : never
export type Params<M extends Method, P extends Path<M>> = `${M} ${P}` extends keyof Endpoints ? Endpoints[`${M} ${P}`]['params'] : never
export type Data<M extends Method, P extends Path<M>> = `${M} ${P}` extends keyof Endpoints ? Endpoints[`${M} ${P}`]['data'] : never

/** The body of every reply. `code` is a number or its decimal text. */
export interface Envelope<T = unknown> {
  code: number | string
  msg: string
  data: T
}

/** What arrives of a form: files as they are, every other leaf as text, empty lists and absent fields not at all. */
export type Form<T>
  = T extends string | Blob ? T
    : T extends number | boolean | null ? string
      : T extends readonly (infer I)[] ? Form<I>[] | undefined
        : T extends object ? { [K in keyof T]: Form<T[K]> }
          : T

/** Endpoints that answer without a login, and never with "login expired". */
export type OpenEndpoint = `${Method} ${typeof openPaths[number]}${string}`
export const openPaths = [
  '/logreg/',
  '/public/',
  '/home/get-version',
  '/home/user-info',
  '/home/ip-territory',
  '/chat/version-control',
  '/circle/circle-card-mode',
  '/circle/list',
  '/circle/content-sharing',
  '/dynamic/dynamic-list',
  '/dynamic/dynamic-detail',
  '/dynamic/dynamic-comment-list',
  '/dynamic/dynamic-reply-list',
  '/dynamic/lke-list',
  '/live-chat/bin-user-push',
  '/lug/details',
  '/lug/list',
  '/knowledge/details',
  '/about-order/details',
  '/release-share/details',
  '/release-custom/details',
  '/release-commodity/details',
  '/lug-activity/details',
  '/lug-activity/list',
  '/lug-activity/application-more',
  '/zv/index',
  '/circle-love/details',
  '/circle/idea-details',
  '/circle/idea-comment-list',
  '/circle/idea-reply-list',
  '/bai-ai/',
  '/coach/details-album',
  '/clubs/details',
  '/clubs/list',
  '/venue/venue-details',
  '/venue/venue-appraise-list',
  '/coach/appraise-details',
  '/coach/comment-reply-all',
  '/recruit/recruit-detail',
  '/recruit/recruit-share-view',
] as const
