/*
 * Derives the video and audio uploaders from the image uploader by replacing single prop defaults;
 * all else is shared, so a change to that component reaches all three.
 */
import ZvUploadImg from './ZvUploadImg.vue'

type Uploader = typeof ZvUploadImg
const { props } = ZvUploadImg as unknown as { props: object }

/** The uploader with other defaults. */
const like = (defaults: object) => ({ ...ZvUploadImg, props: { ...props, ...defaults } }) as unknown as Uploader

export { ZvUploadImg }
export const ZvUploadMultipleVideo = like({ uploadCode: { type: String, default: 'videoList' } })
export const ZvUploadMultipleAudio = like({ uploadCode: { type: String, default: 'audioList' }, maxCount: { type: Number, default: 1 } })
