/** What the back end sorts uploaded files by. */
export type FileCode = 'img' | 'word' | 'excel' | 'ppt' | 'pdf' | 'zip' | 'video' | 'audio' | 'three' | 'file'

/** A file goes up in one piece; the numbers of the pieces belong to the form all the same. */
export interface UploadForm {
  file: File
  size: number
  code: FileCode
  file_name: string
  blob_num: 0
  random: string
  total_blobNum: 1
  app: 1
}

/** Where large files go without passing the back end, and what signs them. Names as the back end spells them. */
export interface OssConfiguration {
  /** Takes the form, and with the key behind it is the address of the stored file. */
  url: string
  OSSAccessKeyId: string
  OssAccesskeySercet: string
}

export interface UploadEndpoints {
  'GET /public/oss-configuration': { params: object, data: OssConfiguration }
  /** Answers with the stored file's path. */
  'POST /public/dow': { params: UploadForm, data: string }
  /** A picture as a data address. */
  'POST /public/dow64': { params: { image: string }, data: string }
  'POST /chat/chat-upload-img': { params: UploadForm, data: { url: string } }
  /** Takes back a file that no record holds yet. */
  'POST /public/delete': { params: { url: string }, data: '' }
}
