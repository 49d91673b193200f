import type { MediaEntry } from './circle'
import type { ContentLabel } from './circleHome'
import type { ContentTexts } from './release'

/** One line of the talk with the writing assistant: a person's wish, or a text that it has written. */
export interface AssistantTurn { content: string, role: 'user' | 'system' }

/** Something to publish, written for a person. */
export interface Suggestion extends Pick<ContentTexts, 'title' | 'content' | 'address' | 'province' | 'city' | 'area' | 'lat' | 'lng' | 'start_time' | 'end_time'> {
  identity: 'AI'
  /** All of it, to read. */
  fullText: string
  /** Tags, each led by "#". */
  type_str: string
  /** Its kind. */
  label: string
  file?: MediaEntry[]
}

export interface AssistantEndpoints {
  /** The kinds that it can write. */
  'GET /zv-ai/get-label': { params: object, data: { list: ContentLabel[] } }
  /** `user_content`: what was last said, the oldest first. `res` 'info': it has only something to say. */
  'POST /zv-ai/content-release': { params: { room_id: string, label_id: string, user_content: AssistantTurn[] }, data: { res: 'info', txt: string } | { res: 'ok', data: Suggestion } }
}
