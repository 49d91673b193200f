/*
 * Draws two kinds of picture as SVG strings: posters that mix a cover, a few words and a QR code,
 * and small pictures of a reward. Both functions take their arguments as a list of strings, look
 * the first one up in a fixed table and give undefined for a name they don't know. A poster is put
 * together in layers, so the order of the pieces in the string decides what lies on top.
 */
import { renderSVG } from 'uqr'
import { own } from '../own'
import { inviteLink } from './address'
import { coverAt } from './cover'
import { emojiAt, svg } from './icons'

const WIDTH = 750
const HEIGHT = 1000

interface Poster { title: string, lines: [string, string], cover: string, top: number, ground: string, deep: string }

const posters: Record<string, Poster> = {
  'invite': { title: '周末一起动一动', lines: ['找搭子、进圈子、约场地', '扫码加入，我在这里等你'], cover: 'picnic', top: 150, ground: '#0C8F80', deep: '#053B35' },
  'talent-circle': { title: '你的粉丝，也是你的球友', lines: ['开一个圈子，把人聚到线下', '成员付费和任务都有分成'], cover: 'park-concert', top: 170, ground: '#5B37A0', deep: '#2B1458' },
  'talent-lesson': { title: '会教，就有人来学', lines: ['发一节课，定时间和价格', '每笔报名都算进你的分红'], cover: 'coach-with-beginner', top: 120, ground: '#1E6FB8', deep: '#0D3156' },
  'activity-run': { title: '发起一场晨跑', lines: ['写下时间地点，三分钟发布', '人到齐了，出发'], cover: 'river-run', top: 140, ground: '#B4552F', deep: '#5A2410' },
  'activity-court': { title: '场地订好了，就差人', lines: ['双打、半场、五对五都可以', '报名费自动收齐'], cover: 'badminton-hall', top: 120, ground: '#0F7A63', deep: '#063B30' },
}

/** Somebody's own poster carries the code that leads to them. */
export function drawPoster([name = '', number = '']: string[]) {
  const poster = own(posters, name)
  if (!poster)
    return undefined
  const { title, lines, cover, top, ground, deep } = poster
  // With no number this stays an empty string, and the poster has neither tile nor code. The code
  // itself is drawn without a border, so the white tile has to give the quiet edge that scanners
  // need: (168 - 140) / 2 = 14 on each side. The replacement touches the first svg tag only,
  // giving the nested picture its place and size.
  const code = number && `<rect x="534" y="788" width="168" height="168" rx="20" fill="#fff"/>${renderSVG(inviteLink(number), { border: 0, ecc: 'M' }).replace('<svg ', '<svg x="548" y="802" width="140" height="140" ')}`
  // The ground is laid over the cover from 460 down and is solid at 460 + 0.45 * 540 = 703, which
  // hides the lower edge of the cover at 780 and keeps the white words readable.
  return svg(WIDTH, HEIGHT, `<defs><linearGradient id="foot" x2="0" y2="1"><stop stop-color="${ground}" stop-opacity="0"/><stop offset=".45" stop-color="${ground}"/><stop offset="1" stop-color="${deep}"/></linearGradient></defs>
${coverAt(cover, 0, 0, WIDTH, 780, top)}<path fill="url(#foot)" d="M0 460h750v540H0z"/>
<g fill="#fff"><text x="48" y="762" font-size="54" font-weight="700">${title}</text>
<text x="48" y="838" font-size="29" opacity=".92">${lines[0]}</text><text x="48" y="882" font-size="29" opacity=".92">${lines[1]}</text>
<text x="48" y="946" font-size="25" opacity=".8">${number ? `Zolvan号 ${number}` : 'Zolvan'}</text></g>${code}`)
}

/** What points are turned into: notes or coins on a ground of their own. */
export function drawReward([kind = '', value = '']: string[]) {
  const look = own({ cash: ['#FFE9D6', '#FFC79B', 'money-with-wings'], coins: ['#FFF3CF', '#FFD978', 'coin'] } as const, kind)
  // One to four digits pass, so 0 to 9999. Cash needs a valid value too, although only coins print
  // it.
  if (!look || !/^\d{1,4}$/.test(value))
    return undefined
  const [light, ground, emoji] = look
  return svg(340, 240, `<defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${ground}"/></linearGradient></defs>
<path fill="url(#ground)" d="M0 0h340v240H0z"/><circle cx="290" cy="30" r="90" fill="#fff" opacity=".3"/>${emojiAt(emoji, 112, 24, 116)}${kind === 'coins' ? `<text x="170" y="206" font-size="42" font-weight="700" text-anchor="middle" fill="#6B4310">${value}金币</text>` : ''}`)
}
