import type { PhoneFile } from './http'
import { app } from './app'
import { device } from './device'
import { download, phoneFile } from './http'
import { showOverlay } from './overlay'
import { permissions } from './permissions'
import { phone, simulated } from './simulate'
import { actionSheet, toast } from './ui'

export type MediaSource = 'camera' | 'album'

interface Choice {
  /** How many the person may pick. */
  count?: number
  /** With both, the person picks one of them first. */
  sources?: MediaSource[]
}

/** Why nothing was chosen: 2 the camera is refused, 8 the album is refused, 0 the person went back. */
export class MediaFailure extends Error {
  code: 0 | 2 | 8

  constructor(code: 0 | 2 | 8) {
    super(`choose:fail ${{ 0: 'cancel', 2: 'camera refused', 8: 'album refused' }[code]}`)
    this.code = code
  }
}

/** Rejects with a `MediaFailure`. */
export const chooseImages = (choice?: Choice) => chooseMedia('image/*', '拍照', choice)

/** Rejects with a `MediaFailure`. */
export const chooseVideos = (choice?: Choice) => chooseMedia('video/*', '拍摄', choice)

/** Any file, by the kinds of an input's `accept`. */
export function chooseFiles({ accept = '', count = 1 }: { accept?: string, count?: number } = {}): Promise<PhoneFile[]> {
  return pick(accept, count)
}

async function chooseMedia(accept: string, take: string, { count = 1, sources = ['camera', 'album'] }: Choice = {}) {
  const source = sources.length > 1 ? sources[await actionSheet([take, '从手机相册选择'])] : sources[0]
  if (!source)
    throw new MediaFailure(0)
  if (await permissions.ask(source) !== 'granted')
    throw new MediaFailure(source === 'camera' ? 2 : 8)
  return pick(accept, source === 'camera' ? 1 : count, source === 'camera')
}

/** The web view opens the phone's own camera or album for a file input. */
function pick(accept: string, count: number, capture = false): Promise<PhoneFile[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: count > 1, hidden: true })
  if (capture)
    input.capture = 'environment'
  document.body.append(input)
  return new Promise<PhoneFile[]>((resolve, reject) => {
    input.onchange = () => {
      const files = [...input.files ?? []]
      if (files.length > count)
        toast(`最多选择${count}个`)
      resolve(files.slice(0, count).map(file => phoneFile(file, file.name)))
    }
    input.oncancel = () => reject(new MediaFailure(0))
    app.isChoosing = true
    input.click()
  }).finally(() => {
    app.isChoosing = false
    input.remove()
  })
}

/** Not every phone knows every kind of picture, and a copy may be empty. */
export function canShow(url: string) {
  return new Promise<boolean>(resolve =>
    Object.assign(new Image(), { onload: () => resolve(true), onerror: () => resolve(false), src: url }))
}

/** Pictures over the whole screen, to swipe and to zoom; resolves once they are closed. `onHold`: a finger rests on one. */
export function previewImages({ urls, current = 0, onHold }: { urls: string[], current?: number, onHold?: (url: string) => void }): Promise<void> {
  return showOverlay(() => import('./ImagePreview.vue'), { urls, current, onHold }, 'light')
}

/** Puts a picture among the person's own. */
export async function saveToAlbum(url: string): Promise<void> {
  if (simulated) {
    phone.album.push(url)
    return
  }
  const { Media } = await import('@capacitor-community/media')
  const name = document.title
  const find = async () => (await Media.getAlbums()).albums.find(album => album.name === name)?.identifier
  // Android files an app's pictures in an album of its own.
  const albumIdentifier = device.info().osName === 'android' ? await find() ?? await Media.createAlbum({ name }).then(find) : undefined
  await Media.savePhoto({ path: url.startsWith('blob:') ? await dataAddress(url) : url, albumIdentifier })
}

/** What only this web view can read, as text. */
async function dataAddress(url: string): Promise<string> {
  const reader = new FileReader()
  reader.readAsDataURL((await download({ url })).blob)
  await new Promise(resolve => reader.onloadend = resolve)
  return reader.result as string
}
