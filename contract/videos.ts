/** A video that a circle shares, as the vertical feed plays it. */
export interface CircleVideo {
  id: string
  label_id: string
  src: string
  user_id: string
  picture: string
  content: string
  room_id: string
  room_name: string
  is_like: string
  /** A word where there is no number yet. */
  like_num: number | string
  comment_num: number | string
}

export interface VideoEndpoints {
  /** The first page begins with the video that was tapped. */
  'GET /circle/video-list': { params: { id: string, label_id: string, page: number, src: string }, data: { list: CircleVideo[] } }
}
