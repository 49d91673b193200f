/** A voice recording, a cropped picture or the like, straight into object storage. */
export { ossUpload as uploadFileToOss } from '@/common/api/objectStorage'
