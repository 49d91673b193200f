import type { MediaEntry } from './circle'

/** '0' nothing to show yet, '1' shown to the publisher, '2' passed, '3' not. */
export type TaskState = '0' | '1' | '2' | '3'

/** What somebody has done of a task. */
export interface TaskResult {
  id: string
  user_id: string
  name: string
  picture: string
  creation_time: string
  state: TaskState
  /** Why it did not pass. */
  reason?: string
  file?: MediaEntry[]
}

/** A task as somebody has taken it, or as they have published it. Amounts are in yuan. */
export interface TaskCard {
  id: string
  /** Its circle. */
  name_room?: string
  txt: string
  /** For doing it once. */
  gold_coins: string
  /** What the taker has got for it. */
  money?: string
  /** What its publisher has paid for it so far. */
  gold_coins_pay?: string
  /** The page behind it. */
  url?: string
  /** '1': the server sees by itself when it is done. */
  sys: string
  state: TaskState
  reason?: string
  /** What the taker has shown. */
  file?: MediaEntry[]
  /** What the publisher has been shown. */
  task_res?: TaskResult[]
}

/** 0 the tasks that somebody has taken, 1 those that they have published. */
export type TaskTab = 0 | 1

export interface TaskEndpoints {
  'GET /release-custom/my-tasks-list': { params: { tab: TaskTab, page: number, num: number }, data: { list?: TaskCard[] } }
  /** Addresses joined with ",". */
  'POST /release-custom/upload-results': { params: { id: string, image_list: string, video_list: string }, data: '' }
  'POST /release-custom/task-pass': { params: { id: string }, data: '' }
  'POST /release-custom/task-not-pass': { params: { id: string, reason: string }, data: '' }
}
