/*
 * Draws the tall page of ways to earn money, placing everything by the area and the bands from the
 * contract. The area sets the card, the card sets the steps above it, and the steps set where the
 * cover photo ends, so a change in the contract moves the whole picture. The first bands hold the
 * offers, the last two the buttons.
 */
import { earningArea, earningBands } from '../../contract/earningBands'
import { coverAt } from './cover'
import { emojiAt, iconAt, svg } from './icons'

/** What the first bands offer: in words, what it brings, and the title of the content behind it. */
export const offers = [
  { emoji: 'camera-with-flash', words: '跟拍晨跑一小时', brings: '￥120', title: '周六晨跑，跟拍一小时' },
  { emoji: 'stadium', words: '替大家抢周末场地', brings: '￥20', title: '代订周末场地' },
  { emoji: 'framed-picture', words: '拍一张夜场合影', brings: '￥5', title: '拍一张夜场合影，人脸都要在' },
  { emoji: 'bar-chart', words: '统计下周来几个人', brings: '￥2', title: '帮忙统计下周人数' },
  { emoji: 'waving-hand', words: '给新人写句欢迎词', brings: '￥1', title: '给新人写一句欢迎词' },
  { emoji: 'dog-face', words: '周末遛狗半小时', brings: '￥30', title: '周末帮忙遛狗，一次半小时' },
]

const WIDTH = 750
const HEIGHT = 2200
/**
 * The contract gives percentages, with `bottom` counted from the lower edge. The area is centred:
 * a width of 90 would leave 37.5 on either side.
 */
const area = { x: WIDTH * (100 - earningArea.width) / 200, y: HEIGHT * (100 - earningArea.bottom - earningArea.height) / 100, width: WIDTH * earningArea.width / 100, height: HEIGHT * earningArea.height / 100 }
/**
 * Each band starts where the shares before it end: with shares of 10, 10 and 20, the third begins
 * at 20 percent of the area.
 */
const bands = earningBands.map((share, index) => ({ height: area.height * share / 100, y: area.y + area.height * earningBands.slice(0, index).reduce((sum, other) => sum + other, 0) / 100 }))
/** The card on which they lie, and above it the steps. */
const card = { y: area.y - 146, height: area.height + 150 }
const stepsAt = card.y - 210
const right = area.x + area.width

/**
 * Words go in unescaped, and `y` is the baseline, not the top.
 */
const text = (words: string, x: number, y: number, size: number, more = '') => `<text x="${x}" y="${y}" font-size="${size}" ${more}>${words}</text>`
const middle = 'text-anchor="middle"'

const steps = [['magnifying-glass-tilted-left', '挑一件', '会做的事'], ['flexed-biceps', '认真做完', '传上结果'], ['money-bag', '对方确认', '马上到账']] as const

function drawSteps() {
  return steps.map(([emoji, first, second], index) => {
    // Centres at 150, 375 and 600, so the middle step stands in the middle of the page.
    const x = 150 + index * 225
    return `<circle cx="${x}" cy="${stepsAt}" r="56" fill="#E2F9F6"/>${emojiAt(emoji, x - 32, stepsAt - 32, 64)}${text(first, x, stepsAt + 98, 28, `${middle} font-weight="600"`)}${text(second, x, stepsAt + 134, 24, `${middle} fill="#4E5969"`)}`
  }).join('')
}

function drawOffers() {
  return offers.map(({ emoji, words, brings }, index) => {
    // Offer and band belong together by position. There must be a band for every offer and two
    // more for the buttons, or they would overlap.
    const { y, height } = bands[index]!
    const line = y + height / 2
    return `${emojiAt(emoji, area.x + 4, line - 26, 52)}${text(words, area.x + 76, line + 11, 31)}${text(brings, right - 44, line + 11, 31, 'text-anchor="end" font-weight="600" fill="#08786B"')}${iconAt('caret-right', '#5F6975', right - 34, line - 14, 28)}`
  }).join('')
}

function drawButtons() {
  // Order matters: the band before the last is for customer service, the last for circle leaders.
  const [service, leader] = bands.slice(-2) as [typeof bands[0], typeof bands[0]]
  // The button keeps 8 units free above and below, and its radius is half of what remains, which
  // makes the ends round.
  const button = ({ y, height }: typeof service, colour: string, ink: string, words: string) =>
    `<rect x="${area.x}" y="${y + 8}" width="${area.width}" height="${height - 16}" rx="${height / 2 - 8}" fill="${colour}"/>${text(words, WIDTH / 2, y + height / 2 + 11, 31, `${middle} font-weight="600" fill="${ink}"`)}`
  return button(service, '#F0F2F5', '#0E151D', '有问题？问问客服') + button(leader, '#15DDC5', '#053B35', '当圈主，收入更稳')
}

/** Ways to earn money. The app lays its buttons over it. */
export function drawEarning() {
  // Painted from back to front. The lower fade is one unit higher than the photo, so that its
  // bottom edge melts into the ground.
  return svg(WIDTH, HEIGHT, `<defs><linearGradient id="dusk" x2="0" y2="1"><stop offset=".55" stop-color="#F6F7F9" stop-opacity="0"/><stop offset="1" stop-color="#F6F7F9"/></linearGradient><linearGradient id="shade" x2="0" y2="1"><stop stop-color="#0E151D" stop-opacity=".72"/><stop offset="1" stop-color="#0E151D" stop-opacity="0"/></linearGradient></defs>
<path fill="#F6F7F9" d="M0 0h${WIDTH}v${HEIGHT}H0z"/>${coverAt('city-marathon', 0, 0, WIDTH, stepsAt - 90, 120)}<path fill="url(#shade)" d="M0 0h750v420H0z"/><path fill="url(#dusk)" d="M0 0h750v${stepsAt - 89}H0z"/>
<g fill="#0E151D"><g fill="#fff">${text('爱动的人，也能赚钱', 48, 112, 60, 'font-weight="700"')}${text('拍照、陪练、做任务，时间你来定', 48, 166, 30)}</g>
${drawSteps()}
<rect x="32" y="${card.y}" width="686" height="${card.height}" rx="28" fill="#fff"/>${text('现在就能做', area.x, card.y + 82, 38, 'font-weight="700"')}${text('点开看看要求', right, card.y + 82, 24, 'text-anchor="end" fill="#5F6975"')}
${drawOffers()}${drawButtons()}
${text('收入进入“我的钱包”，随时提现', WIDTH / 2, card.y + card.height + 70, 26, `${middle} fill="#5F6975"`)}</g>`)
}
