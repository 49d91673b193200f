import type { FileCode } from '@contract'
import type { PhoneFile } from '@/phone/http'
import { apiUrl } from '@/common/api/address'
import { defaultHeader } from '@/common/api/header'
import { datedFolder, ossUpload } from '@/common/api/objectStorage'
import { parseRecord } from '@/common/tool/data'
import { generateUUID } from '@/common/tool/device'
import { device } from '@/phone/device'
import { upload } from '@/phone/http'
import { canShow, chooseFiles, chooseImages, chooseVideos, MediaFailure } from '@/phone/media'
import { toast } from '@/phone/ui'
import { noteRefusal } from './media'
import { mayTakeVideo, mayUse } from './permissionGate'

/** A running upload: `abort()` ends it, which counts as a failure. */
export type UploadTask = ReturnType<typeof upload>

interface Run {
  /** The envelope of a refusal, or the failure of the transport; nothing when there is no more to say. */
  fail?: (reason?: unknown) => void
}

/** Files sent in chats are answered with a record that holds their path, all others with the path alone. */
type Target<Data> = Data extends string ? { mode?: '' } : { mode: 'chat-image' }

interface Images<Data> extends Run {
  fileType?: 'image'
  count?: number
  /** The local addresses; nothing is sent before this has finished. */
  select?: (paths: string[]) => unknown
  startTask?: (index: number, task: UploadTask) => void
  success?: (index: number, data: Data, name: string) => void
  onProgressUpdate?: (index: number, state: { progress: number }) => void
}

interface Videos extends Run {
  fileType: 'video'
  mode?: '' | 'chat-image'
  count?: number
  select?: (videos: PickedVideo[]) => unknown
  /** `url` is the full address. */
  success?: (index: number, data: { url: string }, name: '') => void
}

interface OneFile<Data> extends Run {
  fileType: 'audio' | 'file'
  select?: (files: [{ name: string, size: number, filePath: string }]) => unknown
  startTask?: (task: UploadTask) => void
  success?: (data: Data, name: string) => void
  onProgressUpdate?: (state: { progress: number }) => void
}

export type PickedVideo = PhoneFile & { tempFilePath: string }
export type ImageUpload = Images<string> & Target<string> | Images<{ url: string }> & Target<{ url: string }>
export type FileUpload = OneFile<string> & Target<string> | OneFile<{ url: string }> & Target<{ url: string }>

/**
 * Lets the user choose files and uploads them. Once `select` was called, each file ends in `success` or `fail`;
 * before that the user may have gone back, or was told why nothing happens.
 */
export function fileUpload(options: Videos): void
export function fileUpload(options: OneFile<string> & Target<string>): void
export function fileUpload(options: OneFile<{ url: string }> & Target<{ url: string }>): void
export function fileUpload(options: Images<{ url: string }> & Target<{ url: string }>): void
export function fileUpload(options?: Images<string> & Target<string>): void
export function fileUpload(options: ImageUpload | Videos | FileUpload = {}): void {
  const run = options.fileType === 'video' ? uploadVideos(options) : isOneFile(options) ? uploadFile(options) : uploadImages(options)
  run.catch(reason => options.fail?.(reason))
}

const isOneFile = (options: ImageUpload | FileUpload): options is FileUpload => !!options.fileType && options.fileType !== 'image'

async function uploadImages({ mode, count, select, startTask, success, onProgressUpdate, fail }: ImageUpload) {
  const images = await chooseUploads('image', count)
  if (!images.length)
    return
  await select?.(images.map(({ path }) => path))
  images.forEach((image, index) => {
    const onProgress = (progress: number) => onProgressUpdate?.(index, { progress })
    onProgress(0)
    send(image, 'img', { mode, onProgress, startTask: task => startTask?.(index, task) })
      .then(data => success?.(index, data as never, image.name), fail)
  })
}

async function uploadVideos({ mode, count, select, success }: Videos) {
  const videos = await chooseUploads('video', count)
  if (!videos.length)
    return
  await select?.(videos.map(video => ({ ...video, tempFilePath: video.path })))
  // A page may have covered itself since `select`, so a video that cannot be sent has to end the run aloud.
  for (const [index, video] of videos.entries())
    success?.(index, { url: await sendVideo(video, { mode }) }, '')
}

async function uploadFile({ fileType, mode, select, startTask, success, onProgressUpdate }: FileUpload) {
  const [file] = await chooseUploads(fileType)
  if (!file)
    return
  void select?.([{ name: file.name || '未知名称文件', size: file.size, filePath: file.path }])
  const data = await send(file, fileType === 'audio' ? 'audio' : codeOf(file.name), { mode, startTask, onProgress: progress => onProgressUpdate?.({ progress }) })
  success?.(data as never, file.name)
}

type FileType = 'image' | 'video' | 'audio' | 'file'

/** Lets the user choose files to send. None when they went back, refused the permission or took one that is too large or can't be shown, and were told so. */
export async function chooseUploads(fileType: FileType, count = 1): Promise<PhoneFile[]> {
  const isIos = device.info().osName === 'ios'
  if (fileType === 'image') {
    const images = await mayUse(['camera', 'album']) ? await chosen(chooseImages({ count })) : []
    return tooLarge(images, 20) || await unreadable(images) ? [] : images
  }
  if (fileType === 'video') {
    const videos = await mayTakeVideo()
      ? await chosen(chooseVideos({ count: isIos ? 1 : count }), code => isIos || toast(`选择视频出错 ！ code:${code}`))
      : []
    return isIos && tooLarge(videos, 100) ? [] : videos
  }
  const files = await chosen(chooseFiles({ accept: fileType === 'audio' ? 'audio/*' : '' }))
  return tooLarge(files, 100) ? [] : files
}

/** Sends one chosen file; resolves with the address that records keep. Never fails without a reason: the person is to hear of it. */
export async function sendUpload(fileType: FileType, file: PhoneFile, options: Sending = {}): Promise<string> {
  try {
    if (fileType === 'video')
      return await sendVideo(file, options)
    const data = await send(file, fileType === 'image' ? 'img' : fileType === 'audio' ? 'audio' : codeOf(file.name), options)
    return typeof data === 'string' ? data : (data as { url: string }).url
  }
  catch (reason) {
    throw reason ?? {}
  }
}

/** Nothing when the user went back or refused what the chooser needs. */
async function chosen(choice: Promise<PhoneFile[]>, refused?: (code: number) => unknown): Promise<PhoneFile[]> {
  try {
    return await choice
  }
  catch (error) {
    noteRefusal(error)
    if (error instanceof MediaFailure && error.code)
      refused?.(error.code)
    return []
  }
}

function tooLarge(files: PhoneFile[], megabytes: number): boolean {
  const found = files.some(({ size }) => size > megabytes * 2 ** 20)
  if (found)
    toast(`文件过大！请重新选择${megabytes}mb以内的文件。`, { duration: 3000 })
  return found
}

async function unreadable(images: PhoneFile[]): Promise<boolean> {
  const found = (await Promise.all(images.map(({ path }) => canShow(path)))).includes(false)
  if (found)
    toast('图片打不开，请换一张')
  return found
}

interface Sending {
  mode?: '' | 'chat-image'
  startTask?: (task: UploadTask) => void
  onProgress?: (percent: number) => void
}

async function send(file: PhoneFile, code: FileCode, { mode, startTask, onProgress }: Sending): Promise<unknown> {
  const task = upload({
    url: apiUrl(mode === 'chat-image' ? '/chat/chat-upload-img' : '/public/dow'),
    file,
    fields: { size: file.size, code, file_name: file.name, blob_num: 0, random: generateUUID(), total_blobNum: 1, app: 1 },
    headers: defaultHeader(),
    timeout: 120_000,
    // Everything is on its way, but only the server knows whether it has arrived.
    onProgress: percent => onProgress?.(Math.min(percent, 99)),
  })
  startTask?.(task)
  const answer = await task.done
  const reply = parseRecord(answer.text)
  if (answer.status !== 200 || Number(reply?.code) !== 200)
    throw reply
  onProgress?.(100)
  return reply!.data
}

/** Straight into object storage, which takes these kinds only. */
async function sendVideo(video: PhoneFile, { mode, ...running }: Sending): Promise<string> {
  if (!/\.(?:mp4|mp3|mov)$/i.test(video.name))
    throw undefined
  const { data } = await ossUpload(video, video.name.replace(/mov$/i, 'MOV'), datedFolder(mode === 'chat-image'), running)
  return data
}

/** By extension. The phones write the capital ones themselves when they record sound. */
const extensions: Partial<Record<FileCode, string>> = {
  img: 'png jpg jpeg gif tga',
  word: 'doc docx',
  excel: 'xls xlsx',
  ppt: 'ppt pptx',
  pdf: 'pdf',
  zip: 'zip 7z rar',
  video: 'mp4',
  audio: 'mp3 M4A AAC CAF',
  three: 'fbx',
}

export function codeOf(name: string): FileCode {
  const extension = name.match(/\.([^.]+)$/)?.[1]
  return (Object.keys(extensions) as FileCode[]).find(code => extensions[code]!.split(' ').includes(extension!)) ?? 'file'
}
