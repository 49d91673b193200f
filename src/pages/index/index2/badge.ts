/** How many pictures a badge shows, and where: each by its top left corner, seen from the middle, in rpx. */
export function placesIn({ count, size, max }: { count: number, size: number, max: number }) {
  const more = Math.max(0, count - max)
  const slots = more ? max + 1 : max
  const radius = Math.min(0.35 * size + 5 * (slots - 2), 0.45 * size)
  const places = Array.from({ length: Math.min(count, slots) }, (_, slot) => {
    const angle = slot * 2 * Math.PI / slots
    return { x: radius * Math.cos(angle), y: radius * Math.sin(angle) }
  })
  return { more, places, item: 0.4 * size }
}
