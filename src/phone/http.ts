/*
 * Carries calls over XMLHttpRequest: requests, uploads and downloads all go through `send`, which
 * settles one promise per call. A request or upload resolves with whatever status the server gave,
 * even 404, while a download rejects outside 200 to 299. Failures are plain objects with `errMsg`,
 * not Errors, and carry `unsent` when the call never went out.
 */
import { networkType } from './network'

export interface PhoneFile {
  /** Address that an <img> or <video> can show. */
  path: string
  name: string
  size: number
  blob: Blob
}

export interface Answer { status: number, text: string }

/** Progress in whole per cent. */
export type Progress = (percent: number) => void

interface Call {
  url: string
  method?: string
  headers?: Record<string, string>
  body?: string | FormData
  timeout?: number
}

export function request(call: Omit<Call, 'body'> & { body?: string }): Promise<Answer> {
  return send(call).done.then(toAnswer)
}

export function upload({ url, file, name = 'file', fields = {}, headers, timeout, onProgress }: {
  url: string
  file: PhoneFile
  name?: string
  fields?: Record<string, string | number>
  headers?: Record<string, string>
  timeout?: number
  onProgress?: Progress
}): { done: Promise<Answer>, abort: () => void } {
  const body = new FormData()
  // Object storage ignores every field that comes after the file.
  for (const [key, value] of Object.entries(fields))
    body.append(key, String(value))
  body.append(name, file.blob, file.name)
  // Progress is watched on `xhr.upload`, since the events of the request itself tell of the
  // response coming in.
  const { done, abort } = send({ url, method: 'POST', headers, body, timeout }, xhr => watchProgress(xhr.upload, onProgress))
  return { done: done.then(toAnswer), abort }
}

export async function download({ url, onProgress }: { url: string, onProgress?: Progress }): Promise<PhoneFile> {
  const xhr = await send({ url }, (xhr) => {
    // With this type `responseText` would throw, so a download reads `response` and does not pass
    // through `toAnswer`.
    xhr.responseType = 'blob'
    watchProgress(xhr, onProgress)
  }).done
  if (xhr.status < 200 || xhr.status > 299)
    throw failure(`download:fail ${xhr.status}`)
  return phoneFile(xhr.response, fileName(url))
}

/**
 * The object URL keeps the blob in memory until it is revoked or the document goes.
 */
export function phoneFile(blob: Blob, name: string): PhoneFile {
  return { path: URL.createObjectURL(blob), name, size: blob.size, blob }
}

/**
 * The promise's body runs at once, so the call is already under way when `done` and `abort` are
 * handed out. Aborting a call that has ended changes nothing.
 */
function send({ url, method = 'GET', headers = {}, body, timeout = 60_000 }: Call, prepare?: (xhr: XMLHttpRequest) => void) {
  const xhr = new XMLHttpRequest()
  const done = new Promise<XMLHttpRequest>((resolve, reject) => {
    if (networkType() === 'none')
      return reject(unsent('request:fail no network'))
    xhr.onload = () => resolve(xhr)
    xhr.onerror = () => reject(failure('request:fail no connection'))
    xhr.ontimeout = () => reject(failure('request:fail timeout'))
    xhr.onabort = () => reject(failure('request:fail abort'))
    try {
      xhr.open(method, url)
      xhr.timeout = timeout
      for (const [name, value] of Object.entries(headers))
        xhr.setRequestHeader(name, value)
      // Runs after `open` and before `send`: upload listeners added later might hear nothing.
      prepare?.(xhr)
      xhr.send(body)
    }
    catch (error) {
      // An address or header that no request can carry fails like any other call.
      reject(unsent(`request:fail ${(error as Error).message}`))
    }
  })
  return { done, abort: () => xhr.abort() }
}

function toAnswer({ status, responseText }: XMLHttpRequest): Answer {
  return { status, text: responseText }
}

function failure(errMsg: string) {
  return { errMsg }
}

/** It has not left the phone. */
function unsent(errMsg: string) {
  return { errMsg, unsent: true }
}

function watchProgress(source: EventTarget, onProgress?: Progress) {
  // Listening to an upload's progress makes a cross-origin call ask for permission first, so only on demand.
  if (onProgress) {
    source.addEventListener('progress', (event) => {
      const { lengthComputable, loaded, total } = event as ProgressEvent
      // Without a known length there is no share to report; 512 of 2048 bytes gives 25.
      if (lengthComputable && total)
        onProgress(Math.round(loaded / total * 100))
    })
  }
}

function fileName(url: string) {
  // `files/a%20b.pdf?x=1` becomes `a%20b.pdf`, then `a b.pdf`; an address that ends in a slash
  // gives an empty name.
  const last = url.split(/[?#]/)[0]!.split('/').pop()!
  try {
    return decodeURIComponent(last)
  }
  catch {
    return last
  }
}
