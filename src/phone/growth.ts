import { move } from './motion'

/** What was tapped, until its page is there. */
let tapped: HTMLElement | undefined
const origins = new WeakMap<Element, HTMLElement>()

/** The page that opens grows out of the picture that was tapped, where it shows the same one, and goes back into it. */
export async function growFrom(card: HTMLElement, open: () => Promise<unknown>) {
  tapped = card
  await open().finally(() => tapped = undefined)
}

export function grow(page: HTMLElement) {
  if (tapped)
    origins.set(page, tapped)
  travel(page, 'out')
}

/** Not one that a finger draws aside. */
export function shrink(page: HTMLElement) {
  if (!page.closest('.swiping'))
    travel(page, 'back')
}

function travel(page: HTMLElement, direction: 'out' | 'back') {
  const card = origins.get(page)
  if (!card?.isConnected)
    return
  // Where it stands at rest: nobody waits for it to arrive before they go back.
  page.getAnimations().forEach(way => way.cancel())
  Object.assign(page.style, { transform: 'none', transformOrigin: '0 0', transition: 'none' })
  const small = placeIn(card, page)
  // Near its card there is only the picture: the words unfold on the way.
  const steps = small && [{ ...small, offset: 0 }, { clipPath: small.clipPath, offset: 0.4 }, { transform: 'none', clipPath: 'inset(0 round 0)', offset: 1 }]
  const way = steps && move(page, direction === 'out' ? steps : steps.map(step => ({ ...step, offset: 1 - step.offset })).reverse(), { duration: 240, fill: 'both' })
  if (way) {
    page.dataset.grows = direction
    // Nobody sees it twice.
    move(card, direction === 'out' ? [{ opacity: 1 }, { opacity: 0, offset: 0.2 }, { opacity: 0 }] : [{ opacity: 0 }, { opacity: 0, offset: 0.2 }, { opacity: 1, offset: 0.6 }, { opacity: 1 }], { duration: 240, easing: 'linear' })
  }
  else {
    rest(page)
  }
  if (direction === 'out')
    way?.finished.then(() => rest(page, way), () => {})
}

function rest(page: HTMLElement, way?: Animation) {
  way?.cancel()
  Object.assign(page.style, { transform: '', transformOrigin: '', transition: '' })
  delete page.dataset.grows
}

/** How the page has to lie for its picture to cover the card's. */
function placeIn(card: HTMLElement, page: HTMLElement): Keyframe | undefined {
  const picture = card.querySelector('img')
  const same = [...page.querySelectorAll('img')].find(({ src, dataset }) => src === picture?.src || 'cover' in dataset)
  if (!picture || !same)
    return
  const [from, to, screen] = [drawn(picture, picture), drawn(same, picture), page.getBoundingClientRect()]
  const scale = from.width / to.width
  const [x, y] = [from.left - (to.left - screen.left) * scale, from.top - (to.top - screen.top) * scale]
  const { frame } = from
  const inset = [
    Math.max(to.frame.top - screen.top, (frame.top - y) / scale),
    Math.max(screen.right - to.frame.right, screen.width - (frame.right - x) / scale),
    Math.max(screen.bottom - to.frame.bottom + EDGE, screen.height - (frame.bottom - y) / scale),
    Math.max(to.frame.left - screen.left, (frame.left - x) / scale),
  ]
  // Scrolled away, or another picture has taken its place.
  if (inset[0]! + inset[2]! > screen.height - 40 || Math.abs(inset[1]!) > 1 || Math.abs(inset[3]!) > 1)
    return
  return {
    transform: `translate(${x - screen.left}px, ${y - screen.top}px) scale(${scale})`,
    clipPath: `inset(${inset.map(side => `${Math.max(0, side)}px`).join(' ')} round ${ROUND / scale}px)`,
  }
}

/** A page's words lie so far over the edge of its cover. */
const EDGE = 20
const ROUND = 14

/** Where all of a picture would lie, though its frame may cut some of it off. */
function drawn(image: HTMLImageElement, { naturalWidth, naturalHeight }: HTMLImageElement) {
  const frame = image.getBoundingClientRect()
  const { objectFit, objectPosition } = getComputedStyle(image)
  const [x = 0.5, y = 0.5] = objectPosition.split(' ').map(part => Number.parseFloat(part) / 100)
  const size = Math[objectFit === 'contain' ? 'min' : 'max'](frame.width / naturalWidth, frame.height / naturalHeight)
  const [width, height] = [naturalWidth * size, naturalHeight * size]
  return { frame, width, left: frame.left + (frame.width - width) * x, top: frame.top + (frame.height - height) * y }
}
