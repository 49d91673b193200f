/*
 * Stores uploaded files and deletes them again. Form files and base64 images both end in keep,
 * which names the file and passes its owner to store; the owner is an empty string when nobody is
 * signed in.
 */
import type { Form, UploadEndpoints, UploadForm } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { Buffer } from 'node:buffer'
import { randomBytes } from 'node:crypto'
import { refuse } from '../handler'
import { bucketKey, remove, store } from '../storage'

const ownerOf = (user?: Member) => user?.user_id ?? ''

/** Under a name of its own: only the extension comes from the person. */
function keep(content: Blob, name: string, user?: Member) {
  // Only the last ending counts, with one to eight word characters: 'a.tar.gz' gives '.gz', and a
  // name without one gets no extension.
  const extension = name.match(/\.\w{1,8}$/)?.[0] ?? ''
  return store(`uploads/${randomBytes(12).toString('hex')}${extension}`, content, ownerOf(user))
}

function keepForm({ file, file_name }: Form<UploadForm>, user?: Member) {
  return file instanceof File ? keep(file, file_name ?? file.name, user) : refuse(2001, '请选择文件')
}

/**
 * Deletion accepts a full address or a bare key, since everything through the last /api/ or
 * /media/ is cut off first.
 */
export const upload: Handlers<keyof UploadEndpoints> = {
  'GET /public/oss-configuration': ({ user, origin }) => ({ url: `${origin}/media/`, ...bucketKey(ownerOf(user)) }),
  'POST /public/dow': ({ user, params }) => keepForm(params, user),
  'POST /public/dow64': ({ user, params }) => {
    // The captured type, one of three, becomes the extension.
    const [, type, data = ''] = params.image?.match(/^data:image\/(png|jpeg|webp);base64,(.+)$/) ?? refuse(2001, '图片格式不正确')
    return keep(new Blob([Buffer.from(data, 'base64')]), `.${type}`, user)
  },
  'POST /chat/chat-upload-img': ({ user, params }) => ({ url: keepForm(params, user) }),
  'POST /public/delete': ({ user, params }) =>
    remove(params.url?.replace(/^.*\/(?:api|media)\//, '') ?? '', ownerOf(user)) ? '' : refuse(2001, '文件不存在'),
}
