/** Grounds of scenes and badges: from the light corner to the deep one. */
export const grounds = {
  teal: ['#2ED3BF', '#0C9AA0'],
  green: ['#9BD06C', '#56A558'],
  blue: ['#6E9BFB', '#3F63E6'],
  orange: ['#FFB870', '#F27A3D'],
  pink: ['#F7A8C0', '#CB6BDE'],
  purple: ['#B49BF8', '#7A5CE0'],
  yellow: ['#FFDB73', '#F5A742'],
  slate: ['#8C97A9', '#57617A'],
} as const
export type Ground = keyof typeof grounds

/** Width and height of a scene. */
export const shapes = { square: [600, 600], wide: [800, 600], tall: [600, 800] } as const
export type Shape = keyof typeof shapes

/** Where a drawn picture lies. Emoji go by their Fluent names: `badminton`, `sports-medal` … */
export const face = (seed: string) => `face/${seed}.png`
export const badge = (ground: Ground, emoji: string) => `badge/${ground}/${emoji}.png`
/** An emoji on no ground. */
export const gift = (emoji: string) => `gift/${emoji}.png`
/** The first emoji stands in the middle, a second one in the corner. */
export function scene(ground: Ground, emoji: [string, string?], shape: Shape = 'square') {
  return `scene/${shape}/${ground}/${emoji.join('_')}.png`
}

/** An illustrated cover, four wide and five high. As a video it has the same first picture. */
export const cover = (name: string) => `cover/${name}.png`
export const film = (name: string) => `cover/${name}.mp4`
/** A wide picture that says where a tap on it leads. */
export const banner = (name: string) => `banner/${name}.png`
/** One of the ways that home's feed opens with; the app writes the words on it. */
export const tile = (name: string) => `tile/${name}.png`
/** Where a circle is found on the web, and the code that leads there when it is scanned. */
export const circleLink = (number: string) => `https://zolvan.example/c/${number}`
export const circleCode = (number: string) => `qr/${number}.png`
/** Where somebody's friends sign up. */
export const inviteLink = (number: string) => `https://zolvan.example/i/${number}`

/** The picture that stands for a file: itself, or the first one of a video. */
export function stillOf(path = '') {
  return path.startsWith('cover/') ? path.replace('.mp4', '.png') : /\.(?:mp4|mov|avi|flv|mkv)$/i.test(path) ? `${path}?x-oss-process=video/snapshot,t_5000,m_fast` : path
}
