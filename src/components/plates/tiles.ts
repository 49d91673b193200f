import type { EntryTile } from '@contract'
import { IsBasicUrl } from '@/common/tool/media'
import { useRootStore } from '@/store/store'

const PATIENCE = 1000

/** Fetched again after an update. */
export const pictureOf = ({ isPath }: EntryTile) => `${IsBasicUrl(isPath)}?v=${useRootStore().systemVersion}`

/** Tiles are as high as their pictures: what stands below them waits a moment, so that it need not move. */
export function arrived(columns: EntryTile[][]) {
  const pictures = columns.flat().map((tile) => {
    const image = new Image()
    image.src = pictureOf(tile)
    return image.decode()
  })
  return Promise.race([Promise.allSettled(pictures), new Promise(resolve => setTimeout(resolve, PATIENCE))])
}
