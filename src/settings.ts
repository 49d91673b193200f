import { local } from '@contract/local'

/** Every value that differs between installations; each can be given as `VITE_…` when the app is built. */
const env = import.meta.env
const origin = typeof location === 'undefined' ? 'http://localhost:5173' : location.origin
const baseUrl = env.VITE_BASE_URL ?? `${origin}/api`
const mediaHeader = env.VITE_MEDIA_URL ?? `${origin}/media`

export const $config = Object.freeze({
  /** REST calls, uploads to the server and shared links start here. */
  baseUrl,
  /** An earlier host, cut out of stored pictures. */
  oldBaseUrl: env.VITE_OLD_BASE_URL ?? 'https://old.zolvan.example',
  mediaHeader,
  /** The host under which the media store names its own files. */
  mediaHostName: env.VITE_MEDIA_HOST_NAME ?? new URL(mediaHeader).host,
  groupDefaultUrl: 'static/chat/group-default.png',
  friendDefaultUrl: `${mediaHeader}/static/chat/friend-default.png`,
  webSocketUrl: env.VITE_WEB_SOCKET_URL ?? `${origin.replace(/^http/, 'ws')}/socket`,

  request: {
    get: { header: {} },
    post: { header: { 'content-type': 'application/x-www-form-urlencoded' } },
  },
  router: {
    loginPage: '/pages/login/login',
    redirectPage: '/pages/index/index',
    /** An entry ending in `/*` covers a folder. The dialog page must stay free: it asks for the login. */
    needLoginPage: [
      '/pages/chat/index',
      '/pages/chatOptimize/index',
      '/pages/release/*',
      '/pages/subPack/benefits/*',
      '/pages/subPack/chat/*',
      '/pages/subPack/comment/evaluate',
      '/pages/subPack/comment/evaluate-recruit',
      '/pages/subPack/dynamic/release',
      '/pages/subPack/index/activity/*',
      '/pages/subPack/index/circle/*',
      '/pages/subPack/index/invite/*',
      '/pages/subPack/index/match/*',
      '/pages/subPack/index/recruit/*',
      '/pages/subPack/order/*',
      '/pages/subPack/pair/*',
      '/pages/subPack/release/*',
      '/pages/subPack/select/department',
      '/pages/subPack/smallTools/*',
      '/pages/subPack/user/*',
      '/pages/subPack/util/account/*',
      '/pages/subPack/util/chat/*',
      '/pages/subPack/util/cooperation/*',
      '/pages/subPack/util/other/*',
      '/pages/subPack/util/report/*',
      '/pages/subPack/venue/reservation',
    ],
    /** What people publish can be read without a login, also where its folder needs one. */
    guestPages: [
      '/pages/subPack/chat/idea/comment',
      '/pages/subPack/chat/room/activity',
      '/pages/subPack/chat/room/love',
      '/pages/subPack/chat/room/makeOrder',
      '/pages/subPack/chat/room/wares',
      '/pages/subPack/user/clubs/clubsDetails',
    ],
  },
  about: {
    appName: 'Zolvan',
    agreements: {
      user: { url: env.VITE_USER_AGREEMENT_URL ?? `${baseUrl}/agreements/user` },
      report: { url: env.VITE_REPORT_AGREEMENT_URL ?? `${baseUrl}/agreements/report` },
    } as Record<string, { url: string }>,
  },
  NODE_ENV: env.PROD ? 'production' : 'development',

  signSaltHead: env.VITE_SIGN_SALT_HEAD ?? local.signSaltHead,
  signSaltTail: env.VITE_SIGN_SALT_TAIL ?? local.signSaltTail,
  signAppKey: env.VITE_SIGN_APP_KEY ?? local.signAppKey,
  matchCode: env.VITE_MATCH_CODE ?? local.matchCode,
  /** Sent as `coo` with version checks and file downloads. */
  versionCheckCode: env.VITE_VERSION_CHECK_CODE ?? local.versionCheckCode,
  /** The store or site from which the app is installed. */
  installChannel: env.VITE_INSTALL_CHANNEL ?? '',

  mapServiceUrl: env.VITE_MAP_SERVICE_URL ?? `${origin}/map`,
  mapServiceKey: env.VITE_MAP_SERVICE_KEY ?? '00000000000000000000000000000000',
  /** Map pictures, with {z}, {x} and {y}; without one, maps show places on a plain ground. */
  mapTileUrl: env.VITE_MAP_TILE_URL ?? '',
  navigationSourceName: env.VITE_NAVIGATION_SOURCE_NAME ?? 'zolvan',

  /** Stands beside links that are shared without a picture of their own. */
  sharePicture: env.VITE_SHARE_PICTURE ?? `${mediaHeader}/static/icon/logo.png`,
  /** The app's page in the store, where people rate it. */
  appStoreUrl: env.VITE_APP_STORE_URL ?? 'https://apps.example/zolvan',

  alipayAuthUrl: env.VITE_ALIPAY_AUTH_URL ?? 'https://openauth.alipay.example/oauth2/publicAppAuthorize.htm',
  alipayAppId: env.VITE_ALIPAY_APP_ID ?? '0000000000000000',
  editorFontUrl: env.VITE_EDITOR_FONT_URL ?? '',
  callAppId: Number(env.VITE_CALL_APP_ID ?? 0),
  /** The API path that signs a user in to the real-time service. */
  callUserSigSource: env.VITE_CALL_USER_SIG_SOURCE ?? '/live-chat/user-signature',
  /** Where the real-time service brings the phones of a call together. */
  callRoomUrl: env.VITE_CALL_ROOM_URL ?? `${origin.replace(/^http/, 'ws')}/rooms`,
  loveCircleId: env.VITE_LOVE_CIRCLE_ID ?? '',
})
