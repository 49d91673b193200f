import type { ContentTexts, ReleaseRequest, ReleaseTask, ServiceHours, Specification } from '@contract'
import type { UploadListItem } from '@/components/media/uploads'

/** When something takes place. */
export interface ReleaseTimes extends Pick<ContentTexts, 'frequency' | 'cycle' | 'start_time' | 'end_time' | 'deadline'> {
  /** Once: start and end, "yyyy-MM-dd hh:mm". */
  times: string[]
  /** Weekly: '1' Monday to '7' Sunday. Monthly: the days. */
  activity_day: string[]
  hours: string
}

export type ReleasePlace = Pick<ContentTexts, 'address' | 'province' | 'city' | 'area' | 'lat' | 'lng'>

/** An amount, who pays it, and whether it can be refunded. */
export type ReleaseFee = Pick<ContentTexts, 'payment_method' | 'money' | 'money_code'>

export interface ReleaseMedia {
  image_list: UploadListItem[]
  video_list: UploadListItem[]
  audio_file: UploadListItem[]
}

/** What the form holds while somebody writes. Drafts and stored items bring further keys, which travel along. */
export interface ReleaseIdeaParams extends ContentTexts, ReleaseTimes, ServiceHours, ReleaseMedia {
  /** Only of an item that is being edited. */
  id?: string
  /** Its kind, a key of `contentKinds`. */
  label: string
  /** 'iconLove' shows the love card's form, 'suggestion' that of what the assistant has written. */
  isType: string
  /** Tags as typed, each led by "#". */
  type_str: string
  certificate_image_list: UploadListItem[]
  specifications: Specification[]
  /** When it is to appear, "yyyy-MM-dd hh:mm". */
  scheduledRelease: string
  /** The same of a stored item; it may still be changed while `is_del` is '2'. */
  scheduled_release: string
  is_del: string
  cover: string[]
  file_old?: string
  /** What has gone out last, in case its answer never comes. */
  tried?: ReleaseRequest
}

/** After the form has closed. */
export function emptyRecord(): ReleaseIdeaParams {
  return {
    label: '',
    isType: '',
    title: '',
    content: '',
    type_str: '',
    cover: [],
    image_list: [],
    video_list: [],
    audio_file: [],
    certificate_image_list: [],
    frequency: '',
    times: [],
    cycle: '',
    activity_day: [],
    hours: '',
    start_time: '',
    end_time: '',
    deadline: '',
    number: '',
    leader: '',
    channel: '',
    address: '',
    province: '',
    city: '',
    area: '',
    lat: '',
    lng: '',
    address_type: '',
    sex: '',
    payment_method: '',
    money: '',
    money_code: '',
    consultingServicePay: '',
    registration_deadline: '',
    free_shipping: '',
    return_without_reason: '',
    expected_shipment: '',
    specifications: [],
    num: '',
    vip: '',
    height: '',
    weight: '',
    three_dimensional: '',
    shoe_size: '',
    introduction: '',
    occupation: '',
    annual_salary: '',
    hobby: '',
    age: '',
    wechat: '',
    tel: '',
    scheduledRelease: '',
    scheduled_release: '',
    is_del: '',
    bold: '',
    ServicePeriodMorning: [],
    ServicePeriodAfternoon: [],
    ServicePeriodEvening: [],
  }
}

/** On a page that has just opened. */
export function newRecord(): ReleaseIdeaParams {
  return {
    ...emptyRecord(),
    sex: '0',
    consultingServicePay: '1',
    free_shipping: '1',
    return_without_reason: '1',
    expected_shipment: '2',
  }
}

/** What people wrote of a stored item, without what the server knows of it. */
export function asNew(record: ReleaseIdeaParams): ReleaseIdeaParams {
  const written = Object.keys(emptyRecord()).map(name => [name, record[name as keyof ReleaseIdeaParams]])
  return { ...Object.fromEntries(written), scheduled_release: '', is_del: '' }
}

/** What the form holds besides the record: these outlive it. */
export interface ReleaseTasks {
  /** '1' from the templates, '2' the person's own. */
  taskTemplate: '1' | '2'
  /** The server's templates; reward and limit can be changed. */
  gold_task: ReleaseTask[]
  /** Ids of the chosen ones. */
  gold_task_value: string[]
  gold_task_customize: ReleaseTask[]
  /** Home services. */
  massage_category: ReleaseTask[]
}

export interface ReleaseContent extends ReleaseTasks { record: ReleaseIdeaParams }

let last = 0

/** Another one beside `tasks`, some of which may have brought their numbers from the server. */
export function emptyTask(tasks: ReleaseTask[] = []): ReleaseTask {
  const id = `custom_${last++}`
  return tasks.some(task => task.id === id) ? emptyTask(tasks) : { id, txt: '', gold_coins: '', upper_limit: '' }
}

export function noTasks(): ReleaseTasks {
  return {
    taskTemplate: '1',
    gold_task: [],
    gold_task_value: [],
    gold_task_customize: [emptyTask()],
    massage_category: [emptyTask()],
  }
}
