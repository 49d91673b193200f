/*
 * Draws the wide banners and the smaller tiles as SVG, each from a table entry looked up by name.
 * Both lay a cut of a cover at the right over a plain ground and let the ground fade into it,
 * which leaves the left side for words. Banners carry their words in the picture, tiles don't. An
 * unknown name gives `undefined`.
 */
import { own } from '../own'
import { coverAt } from './cover'
import { svg } from './icons'

interface Banner { title: string, line: string, cover: string, ground: string, /** Where on the cover, 1000 high, its people are. */ top: number }

/**
 * Title and line go into the SVG unescaped, so they must not contain `<` or `&`. Each `cover` has
 * to exist, because `coverAt` relies on finding it.
 */
const banners: Record<string, Banner> = {
  feed: { title: '大家今天动了吗', line: '去动态看看，也发一条', cover: 'lakeside-cycling', ground: '#0B5F5C', top: 290 },
  partner: { title: '周末缺个搭子？', line: '看看谁和你一样有空', cover: 'picnic', ground: '#0E6B4F', top: 250 },
  running: { title: '西湖晨跑团', line: '每天六点半，断桥见', cover: 'city-marathon', ground: '#8A2F2B', top: 230 },
  recruit: { title: '明早一起骑个坡', line: '龙井线，报名快截止了', cover: 'road-cycling', ground: '#15564F', top: 200 },
  weekend: { title: '这周末去哪儿', line: '草坪音乐会和另外九件事', cover: 'park-concert', ground: '#4A2C78', top: 300 },
  help: { title: '没找到合适的圈子', line: '问问圈子大管家', cover: 'beach-volleyball', ground: '#0D5C7A', top: 200 },
  near: { title: '附近有谁在动', line: '划一划，遇见下一个搭子', cover: 'skate-park', ground: '#1F3F77', top: 200 },
  match: { title: '缘分匹配', line: '说个愿望，看看谁也这么想', cover: 'two-runners-meet', ground: '#8C4A33', top: 330 },
  voice: { title: '语音速配', line: '先听声音，再见面', cover: 'city-lights', ground: '#221F55', top: 300 },
  video: { title: '视频速配', line: '约杯咖啡的工夫', cover: 'coffee-after-training', ground: '#7A3A22', top: 330 },
  plates: { title: '活动、圈子、俱乐部', line: '想动的时候，从这里开始', cover: 'kayak', ground: '#0B4F6C', top: 300 },
  run: { title: '一起跑', line: '晨跑、夜跑、备赛，都有人等', cover: 'river-run', ground: '#8A3B55', top: 300 },
  poster: { title: '发起一场晨跑', line: '时间地点写好，人就来了', cover: 'running-track', ground: '#9A3B26', top: 250 },
  ask: { title: '不知道参加哪个', line: '告诉客服，帮你挑一场', cover: 'board-game-night', ground: '#4A2A5E', top: 300 },
  coach: { title: '找个人陪你打', line: '羽毛球搭子，新手也欢迎', cover: 'coach-with-beginner', ground: '#0E5F58', top: 300 },
  modes: { title: '换个看法', line: '双列还是横排，你来定', cover: 'climbing-wall', ground: '#5A3A78', top: 300 },
  register: { title: '第一次来？', line: '一个手机号，认识一群搭子', cover: 'running-shoes', ground: '#0B5F5C', top: 300 },
  welcome: { title: '欢迎回来', line: '登录后，看看谁在等你', cover: 'tea-field', ground: '#1F4E79', top: 300 },
  badge: { title: '我们的圈子徽章', line: '每张脸都在上面', cover: 'team-shirt', ground: '#1F4E79', top: 300 },
}

const WIDTH = 702
const HEIGHT = 270
/**
 * Width of the cover's part, which therefore reaches from 342 to 702.
 */
const ART = 360

/** A wide picture with words: what waits behind it. */
export function drawBanner(name: string) {
  const banner = own(banners, name)
  if (!banner)
    return undefined
  const { title, line, cover, ground, top } = banner
  // At 360 by 270 the cut shows 600 of the cover's 1000 units of height, so `top` can go up to 400
  // before it runs past the lower edge.
  const art = coverAt(cover, WIDTH - ART, 0, ART, HEIGHT, top)
  // Later shapes lie on top: ground, cover, fade, words. The fade starts one unit left of the
  // cover, at 341, so that no seam shows.
  return svg(WIDTH, HEIGHT, `<path fill="${ground}" d="M0 0h${WIDTH}v${HEIGHT}H0z"/>${art}
<linearGradient id="fade"><stop stop-color="${ground}"/><stop offset="1" stop-color="${ground}" stop-opacity="0"/></linearGradient>
<path fill="url(#fade)" d="M${WIDTH - ART - 1} 0h160v${HEIGHT}h-160z"/>
<g fill="#fff"><text x="36" y="126" font-size="40" font-weight="700">${title}</text><text x="36" y="172" font-size="25" opacity=".86">${line}</text></g>`)
}

interface Tile { cover: string, ground: string, top: number, tall?: true }

const tiles: Record<string, Tile> = {
  together: { cover: 'two-runners-meet', ground: '#8C4A33', top: 110, tall: true },
  partner: { cover: 'dog-walk', ground: '#0E6B4F', top: 110, tall: true },
  voice: { cover: 'city-lights', ground: '#221F55', top: 300 },
  video: { cover: 'coffee-after-training', ground: '#7A3A22', top: 330 },
  activity: { cover: 'lakeside-cycling', ground: '#0B5F5C', top: 290 },
  circle: { cover: 'beach-volleyball', ground: '#0D5C7A', top: 200 },
}

/** Room for words at the left, the cover's people at the right. */
export function drawTile(name: string) {
  const tile = own(tiles, name)
  if (!tile)
    return undefined
  const { cover, ground, top, tall } = tile
  // A tall tile cuts 890 units out of the cover, which is why its `top` is 110: together they
  // reach exactly 1000. A low one shows 512.
  const [width, height, art] = tall ? [362, 256, 230] : [362, 128, 200]
  // The fade covers three quarters of the art, and its first tenth stays solid to hide the cover's
  // edge.
  return svg(width, height, `<path fill="${ground}" d="M0 0h${width}v${height}H0z"/>${coverAt(cover, width - art, 0, art, height, top)}
<linearGradient id="fade"><stop offset=".1" stop-color="${ground}"/><stop offset="1" stop-color="${ground}" stop-opacity="0"/></linearGradient>
<path fill="url(#fade)" d="M${width - art - 1} 0h${art * 0.75}v${height}h-${art * 0.75}z"/>`)
}
