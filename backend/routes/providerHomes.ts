/*
 * Answers for the public pages of merchants and venues, and for reviews with their likes, comments
 * and replies. A merchant page is put together from the merchant entry and the details of the
 * person behind it, while the review handlers find the review first and leave writing and removing
 * to the discussion module. Comments and replies share one pattern: code '0' adds, any other code
 * removes.
 */
import type { ProviderHomeEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { noteVenue } from '../companion'
import { refuse, reply } from '../handler'
import { comments } from '../world/opinions/comments'
import { answer, remove, write } from '../world/opinions/discussion'
import { providerReviews } from '../world/opinions/providerReviews'
import { listedReview, repliesTo, reviewDetails, reviewKey, reviewsOfVenue, sifted } from '../world/opinions/reviewRecords'
import { countedPage } from '../world/pages'
import { detailsOf } from '../world/people/details'
import { personOf } from '../world/people/people'
import { merchantOf } from '../world/providers/applications'
import { venueHome } from '../world/providers/venueHome'

export const providerHomes: Handlers<keyof ProviderHomeEndpoints> = {
  'GET /clubs/details': ({ user, params: { user_id } }) => {
    // What is not named here gathers in shop, which the choice of pictures below falls back on.
    const { name, picture, introduction, address, lat, lng, identity, qualification, ...shop } = merchantOf(user_id) ?? refuse(2001, '该商家不存在或已下架')
    // These three are taken out of person because the answer sends them under their own names.
    const { sex, zv_number, collect, ...person } = detailsOf(personOf(user_id)!, user?.user_id)
    const { tel_authentication, real_person, identity_authentication, name_authentication } = person
    // The page leads its owner to the pictures of their profile.
    const { background_image, background_video } = person.background_image?.length || person.background_video?.length ? person : shop
    // Name and picture fall back to those of the person when the merchant entry has none. An empty
    // string counts as given, since ?? steps in for null and undefined alone.
    return {
      details: {
        user_id,
        name: name ?? person.name,
        picture: picture ?? person.picture,
        sex,
        zv_number,
        collect,
        introduction,
        address,
        lat,
        lng,
        tel_authentication,
        real_person,
        identity_authentication,
        name_authentication,
        identity,
        qualification: qualification?.length ? '1' : '0',
        background_image,
        background_video,
      },
    }
  },

  'GET /venue/venue-details': ({ user, params }) => {
    const home = venueHome(params.user_id, user?.user_id)
    // The owner looking at their own venue is not noted, nor is a reader without a login.
    if (user && user.user_id !== home.user_id)
      noteVenue(user.user_id, home)
    return home
  },
  'GET /venue/venue-appraise-list': ({ user, params: { user_id, ...wish } }) => {
    // The labels and the stars are worked out over all reviews of the venue, so they stay the same
    // while the reader filters the list.
    const { all, label, total_star } = reviewsOfVenue(user_id)
    const found = sifted(all, wish)
    return { ...countedPage(found, wish, review => listedReview(review, user?.user_id)), label, total_star }
  },

  'GET /coach/appraise-details': ({ user, params: { id, page } }) => reviewDetails(reviewOf(id), page, user?.user_id),
  'POST /coach/appraise-like': ({ user: { user_id }, params }) => {
    const review = reviewOf(params.id)
    // A second like takes the first one back. A new one goes to the front of a fresh array, and
    // the old array is left as it was.
    review.likedBy = review.likedBy.includes(user_id) ? review.likedBy.filter(id => id !== user_id) : [user_id, ...review.likedBy]
    return ''
  },
  'POST /coach/appraise-comment': ({ user, params }) => {
    // When adding, the id is that of the review. The id of the new comment is returned so that the
    // app can refer to it.
    if (params.code === '0')
      return reply(200, write(user, reviewKey(reviewOf(params.id)), params.content).id, '评论成功')
    // When removing, the same field holds the id of the comment, so no review is looked up.
    remove(user, { code: '1', sid: params.id })
    return reply(200, '', '删除成功')
  },
  'POST /coach/comment-reply': ({ user, params }) => {
    if (params.code === '0')
      return reply(200, answer(user, params, 'review ').id, '回复成功')
    // Code '2' tells remove that the id belongs to a reply, where the comments above pass '1'.
    remove(user, { code: '2', sid: params.id })
    return reply(200, '', '删除成功')
  },
  'GET /coach/comment-reply-all': ({ params: { id } }) => repliesTo(comments.find(comment => comment.id === id) ?? refuse(2001, '评论不存在或已删除')),
}

/**
 * Refuses instead of returning undefined, so the handlers can use the result without a check.
 */
const reviewOf = (id: string) => providerReviews.find(review => review.id === id) ?? refuse(2001, '评价不存在或已删除')
