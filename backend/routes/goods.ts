/*
 * Answers two reads about goods: the details of one item, and the reviews left on a piece of
 * content or an activity. Lookups go to the world modules, and the review read adds its totals to
 * the page.
 */
import type { GoodsEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contentKind } from '../../contract'
import { activityOf } from '../world/activities/applications'
import { contentOf } from '../world/content/contents'
import { opened } from '../world/content/details'
import { goodsDetails } from '../world/deals/details'
import { reviewRecord, reviewsOn } from '../world/opinions/reviews'
import { countedPage } from '../world/pages'

export const goods: Handlers<keyof GoodsEndpoints> = {
  'GET /release-commodity/details': ({ user, params: { id } }) => goodsDetails(opened({ id, label_id: contentKind.goods }, user), user),

  'GET /lug-activity/details-comment-list': ({ params: { lug_activity_id: id, label_code: label_id, type, ...paging } }) => {
    // An id that names no content under this label is tried as an activity.
    const { rows, all, good } = reviewsOn(contentOf({ id, label_id }) ?? activityOf(id), type)
    // Bad is whatever is not good: 12 reviews with 9 good give 3 bad.
    return { ...countedPage(rows, paging, reviewRecord), good, bad: all - good, comment_num: all }
  },
}
