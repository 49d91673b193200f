/*
 * Gives the app's own pictures by name, as SVG strings. The table holds functions rather than
 * finished pictures, so loading the module draws nothing and a picture is put together anew
 * whenever it is asked for. Small helpers make those functions for icons, emoji, coins and tiles,
 * while larger scenes have a function each. drawStatic is the way in: it tries the numbered
 * expressions first and the table after that.
 */
import { own } from '../own'
import { grounds } from './address'
import { readCover } from './cover'
import { drawEarning } from './earning'
import { expressions, expressionsV2 } from './expressions'
import { person } from './face'
import { emojiAt, iconAt, svg } from './icons'

/**
 * These colours and the two arrow helpers below must stand before the table, which uses them while
 * the module loads. The scenes can follow it because function declarations are hoisted.
 */
const accent = '#15DDC5'
const deep = '#0B8F80'
const text = '#4E5969'
const quiet = '#86909C'
const white = '#FFFFFF'

/**
 * The exclamation mark only tells the compiler that the name exists; nothing checks it at run
 * time. A new entry therefore needs a name that the icon set really has.
 */
const icon = (name: string, colour = text) => () => svg(96, 96, iconAt(name, colour, 0, 0, 96)!)
const emoji = (name: string) => () => svg(96, 96, emojiAt(name, 0, 0, 96)!)
/** A white icon on a coloured coin. */
function coin(name: string, colour: string) {
  return () =>
    svg(96, 96, `<circle cx="48" cy="48" r="48" fill="${colour}"/>${iconAt(name, white, 20, 20, 56)}`)
}
/** A coloured icon on a pale tile. */
function tile(name: string, colour: string) {
  return () =>
    svg(112, 112, `<rect width="112" height="112" rx="32" fill="${colour}" opacity=".13"/>${iconAt(name, colour, 28, 28, 56)}`)
}

/** The app's own pictures under `static/`, without their extension. */
const drawings: Record<string, () => string> = {
  'tabBar/nav-dynamicv2': icon('house', quiet),
  'tabBar/nav-dynamicv2-1': icon('house-fill', deep),
  'tabBar/nav-circlev2': icon('users-three', quiet),
  'tabBar/nav-circlev2-1': icon('users-three-fill', deep),
  'tabBar/nav-releasev2-1': () =>
    svg(104, 76, `<rect width="104" height="76" rx="38" fill="${accent}"/>${iconAt('plus-bold', '#053B35', 30, 16, 44)}`),
  'tabBar/nav-messagev2': icon('chat-circle-dots', quiet),
  'tabBar/nav-messagev2-1': icon('chat-circle-dots-fill', deep),
  'tabBar/nav-myv2': icon('user', quiet),
  'tabBar/nav-myv2-1': icon('user-fill', deep),

  'icon/logo': logo,
  'icon/location': icon('map-pin-fill', '#F52F3E'),
  'icon/atlas': map,
  'icon/audio': () => svg(300, 300, `<path fill="${deep}" d="M0 0h300v300H0z"/>${iconAt('music-notes-fill', white, 90, 90, 120)}`),
  'icon/like_01': icon('heart'),
  'icon/like_02': icon('heart-fill', '#F52F3E'),
  'icon/pl_01': icon('chat-circle-dots'),
  'icon/zf_01': icon('share-fat'),
  'icon/chatv1': icon('chat-circle-dots', deep),
  'icon/play-video': icon('play-circle-fill', white),
  'icon/video-icon-cover': icon('video-camera-fill', white),
  'icon/balloon': emoji('balloon'),
  'icon/folder': emoji('file-folder'),
  'icon/official': icon('seal-check-fill', deep),
  'icon/icon-man-1099FF': icon('gender-male-bold', '#1099FF'),
  'icon/icon-woman-FF699B': icon('gender-female-bold', '#FF699B'),

  'chat/friend-default': () => svg(96, 96, `<path fill="#E5E9EF" d="M0 0h96v96H0z"/>${iconAt('user-fill', '#AEB7C4', 20, 20, 56)}`),
  'chat/group-default': () => svg(96, 96, `<path fill="#DFF5F1" d="M0 0h96v96H0z"/>${iconAt('users-three-fill', '#5CBFB1', 20, 20, 56)}`),
  'chat/chat_speaker_v2': icon('microphone', '#0E151D'),
  'chat/img-v2': tile('image', deep),
  'chat/video-v2': tile('video-camera', '#4368E8'),
  'chat/audio-v2': tile('phone', '#56A558'),
  'chat/location-v2': tile('map-pin', '#F27A3D'),
  'chat/gift-v2': tile('gift', '#CB6BDE'),
  'chat/bang': emoji('trophy'),
  'chat/bang_1': emoji('1st-place-medal'),
  'chat/bang_2': emoji('2nd-place-medal'),
  'chat/bang_3': emoji('3rd-place-medal'),
  'chat/room_master': coin('crown-simple-fill', '#F5A742'),
  'chat/room_admin': coin('shield-check-fill', deep),
  'chat/red_envelope': emoji('red-envelope'),
  'chat/gift_conversation_no_bg_v2': emoji('wrapped-gift'),
  'chat/ai-picture': emoji('robot'),
  'chat/ai-send': coin('arrow-up-bold', '#C9CED6'),
  'chat/ai-send-active': coin('arrow-up-bold', deep),
  'chat/call': coin('phone-fill', '#56A558'),
  'chat/answer_conversation': coin('phone-fill', '#56A558'),
  'chat/hang_up_conversation': coin('phone-disconnect-fill', '#F52F3E'),
  'chat/speaker_conversation_s': coin('speaker-high-fill', quiet),
  'chat/flip_over_conversation_s': coin('camera-rotate-fill', quiet),
  'chat/warning-conversation': icon('warning-circle-fill', '#F52F3E'),

  'images/member-bg': memberGround,
  'images/member-card-bg': memberCard,
  'images/circle-leader': circleLeader,
  'images/leader-application': leaderApplication,
  'images/earning': drawEarning,
  'images/points': pointsGround,
  'icon/task_bg_v2': taskGround,
  'images/member-card-masonry': emoji('crown'),
  'images/login_bg': () => readCover('beach-volleyball')!,
  'images/dialogue1': icon('chat-circle-dots'),
  ...photoExamples('man', '24'),
  ...photoExamples('woman', '35'),
  'images/friend1': icon('user'),
  'images/groupChat1': icon('users-three'),
  'images/news1': icon('bell'),
}

/**
 * Gives undefined for a name that is neither a known expression nor in the table.
 */
export function drawStatic(name: string): string | undefined {
  // For "expression/v2/7" set is "v2/" and number is "7"; for "expression/7" set is undefined.
  // Other names don't match, and the empty list leaves both undefined.
  const [, set, number] = name.match(/^expression\/(v2\/)?(\d+)$/) ?? []
  // Without a match the index is NaN, which finds no face, so the name goes on to the table.
  // Leading zeros don't matter: "07" and "7" are the same expression.
  const face = (set ? expressionsV2 : expressions)[Number(number)]
  if (face)
    return emoji(face)()
  return own(drawings, name)?.()
}

/** How to look on a photo that proves who somebody is: close, dressed, in good light, from a step further away. */
function photoExamples(sex: string, seed: string) {
  // Only the third view is given this sun; for the others light falls back to an empty string.
  const sun = '<circle cx="196" cy="44" r="24" fill="#FFC043"/><path stroke="#FFC043" stroke-width="6" stroke-linecap="round" d="M196 6v-6M158 44h-8M169 71l-6 6M169 17l-6-6M196 82v8"/>'
  // Ground, left, top and size of the person. The four stay centred, since left plus half the size
  // is 120 each time, as in -70 + 190 and 40 + 80. The first is larger than the picture and
  // cropped by it, the second and third differ only in ground and sun, and the last is small and
  // stands on the lower edge: 80 + 160 = 240.
  const views = [['#DFF5F1', -70, -22, 380], ['#E3E8FF', -15, -30, 270], ['#FFF3CF', -15, -30, 270, sun], ['#FFE4EC', 40, 80, 160]] as const
  // The order of the views makes the names, so the first one for "man" becomes
  // "images/veracity_man_01-v2". Moving a view changes which name shows it.
  return Object.fromEntries(views.map(([ground, x, y, size, light = ''], index) =>
    [`images/veracity_${sex}_0${index + 1}-v2`, () => svg(240, 240, `<path fill="${ground}" d="M0 0h240v240H0z"/>${light}${person(seed, x, y, size)}`)]))
}

function logo() {
  const [light, dark] = grounds.teal
  // The single stroke runs right, back down to the left and right again. It spans 156 to 356
  // across and 168 to 344 down, which puts its middle at 256, the centre of the tile.
  return svg(512, 512, `<defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>
<rect width="512" height="512" rx="116" fill="url(#ground)"/>
<path d="M156 168h200L156 344h200" fill="none" stroke="#fff" stroke-width="56" stroke-linecap="round" stroke-linejoin="round"/>`)
}

/** Evening over the hills, for the members' page. */
function memberGround() {
  // The curve of the hill is relative, so its numbers have to add up: it ends at 560 - 130 + 20 =
  // 450, and 270 more reach the lower edge at 720.
  return svg(780, 720, `<defs><linearGradient id="sky" x2=".4" y2="1"><stop stop-color="#0B2730"/><stop offset="1" stop-color="#10685F"/></linearGradient></defs>
<path fill="url(#sky)" d="M0 0h780v720H0z"/><circle cx="650" cy="190" r="230" fill="#15DDC5" opacity=".1"/><circle cx="650" cy="190" r="140" fill="#15DDC5" opacity=".1"/>
<path fill="#15DDC5" opacity=".12" d="M0 560c200-20 300-110 470-130s220 40 310 20v270H0z"/>`)
}

function memberCard() {
  // The pale wave ends at 300 - 110 + 30 = 220, from where 140 more reach the lower edge at 360.
  return svg(702, 360, `<defs><linearGradient id="gold" x2="1" y2="1"><stop stop-color="#FFF3D9"/><stop offset="1" stop-color="#F3C98A"/></linearGradient></defs>
<path fill="url(#gold)" d="M0 0h702v360H0z"/><path fill="#fff" opacity=".3" d="M0 300c160-10 240-90 390-110s220 50 312 30v140H0z"/>`)
}

/** Behind somebody's points. */
function pointsGround() {
  // The wave comes last and so passes over the foot of the star, which reaches down to 250 + 112 =
  // 362. Drawn earlier, it would lie behind the star.
  return svg(750, 460, `<defs><linearGradient id="sun" x2="1" y2="1"><stop stop-color="#FFE9B8"/><stop offset="1" stop-color="#FFB870"/></linearGradient></defs>
<path fill="url(#sun)" d="M0 0h750v460H0z"/><circle cx="640" cy="170" r="230" fill="#fff" opacity=".18"/><circle cx="640" cy="170" r="140" fill="#fff" opacity=".2"/>${emojiAt('glowing-star', 600, 250, 112)}${emojiAt('sparkles', 536, 290, 52)}
<path fill="#fff" opacity=".25" d="M0 400c160-60 300-10 440-30s220-60 310-40v130H0z"/>`)
}

/** Over a list of tasks: morning light, and what there is to win. */
function taskGround() {
  // The coin is drawn after the clipboard because they overlap: the clipboard ends at 680 across
  // and 270 down, the coin starts at 650 and 226.
  return svg(750, 520, `<defs><linearGradient id="light" x2="0" y2="1"><stop stop-color="#A9F0E4"/><stop offset="1" stop-color="#F6F7F9"/></linearGradient></defs>
<path fill="url(#light)" d="M0 0h750v520H0z"/><circle cx="640" cy="150" r="170" fill="#fff" opacity=".3"/>${emojiAt('clipboard', 560, 150, 120)}${emojiAt('coin', 650, 226, 62)}`)
}

/** A quiet piece of town by a lake, for cards that show a place. */
function map() {
  // Land, water, white streets and the yellow road are painted in this order, so the two upright
  // streets cross the lake instead of vanishing under it.
  return svg(600, 280, `<path fill="#E6F0EA" d="M0 0h600v280H0z"/>
<path fill="#BFE1F4" d="M0 165c90-50 190-20 290 10s210 20 310-25v130H0z"/>
<path stroke="#fff" stroke-width="18" fill="none" d="M0 58h600M175 0v280M420 0v280"/>
<path stroke="#FFE0A0" stroke-width="14" fill="none" d="M0 125c120-50 240-40 340-15s170 30 260 40"/>`)
}

/** Invites people to lead a circle. */
function circleLeader() {
  // The words keep to the left half, as the trophy takes the space from 532 to 656 in front of the
  // two circles. The same two sentences stand at the head of the leader application.
  return svg(702, 176, `<path fill="#0B8F80" d="M0 0h702v176H0z"/><circle cx="600" cy="60" r="150" fill="#15DDC5" opacity=".3"/><circle cx="600" cy="60" r="92" fill="#15DDC5" opacity=".3"/>
<g fill="#fff"><text x="36" y="82" font-size="38" font-weight="700">成为圈主</text><text x="36" y="128" font-size="24">带大家一起动，也有自己的收入</text></g>${emojiAt('trophy', 532, 26, 124)}`)
}

/** The ground of the leader application: the app lays its form on the card; a tap on the lowest 400 sends it. */
function leaderApplication() {
  // The cover is made smaller by rewriting its size, 800 by 1000 becoming 750 by 937. This relies
  // on the exact text of those attributes: if the cover were written with another size or order,
  // replace would find nothing and leave it as it is.
  const summit = readCover('snowy-summit')!.replace('width="800" height="1000"', 'y="-30" width="750" height="937"')
  // The mist is solid at 460 + 448 = 908, just past the lower edge of the cover at 937 - 30 = 907,
  // so the photo fades into the ground without a seam. The card ends at 1884 and the button fills
  // 1912 to 2000, well inside the lowest 400, which begin at 1650. Moving either one means
  // matching the app's form and its tap area.
  return svg(750, 2050, `<defs><linearGradient id="mist" x2="0" y2="1"><stop stop-color="#F6F7F9" stop-opacity="0"/><stop offset="1" stop-color="#F6F7F9"/></linearGradient></defs>
<path fill="#F6F7F9" d="M0 0h750v2050H0z"/>${summit}<path fill="url(#mist)" d="M0 460h750v448H0z"/>
<g fill="#fff"><text x="48" y="110" font-size="56" font-weight="700">成为圈主</text><text x="48" y="160" font-size="28">带大家一起动，也有自己的收入</text></g>
<rect x="48" y="512" width="654" height="1372" rx="28" fill="#fff"/>
<rect x="48" y="1912" width="654" height="88" rx="44" fill="${accent}"/><text x="375" y="1967" font-size="32" font-weight="600" fill="#053B35" text-anchor="middle">提交报名</text>`)
}
