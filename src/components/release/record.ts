import type { ReleaseTask, Specification } from '@contract'
import type { UploadListItem } from '@/components/media/uploads'

/** When something takes place. */
export interface ReleaseTimes {
  /** '0' once, '1' repeating, '3' some hours after enough people have signed up, '4' undecided. */
  frequency: string
  /** Once: start and end, "yyyy-MM-dd hh:mm". */
  times: string[]
  /** Repeating: '1' daily, '2' weekly, '3' monthly. */
  cycle: string
  /** Weekly: '1' Monday to '7' Sunday. Monthly: the days. */
  activity_day: string[]
  hours: string
  /** Repeating: the window of the day, "hh:mm". */
  start_time: string
  end_time: string
  /** Hours before the start at which the sign-up closes, '0' never. */
  deadline: string
}

export interface ReleasePlace {
  /** '待定': undecided. */
  address: string
  province: string
  city: string
  area: string
  lat: string
  lng: string
}

/** An amount in yuan, who pays it, and whether it can be refunded. */
export interface ReleaseFee {
  /** Events: '2' the organiser pays, '4' a fee is charged. Appointment orders: the poster gives ('1') or takes ('2') the job. */
  payment_method: string
  money: string
  /** '1': no refunds. */
  money_code: string
}

/** Each part of the day: empty, or from and to, "hh:mm". */
export interface ServiceHours {
  ServicePeriodMorning: string[]
  ServicePeriodAfternoon: string[]
  ServicePeriodEvening: string[]
}

export interface ReleaseMedia {
  image_list: UploadListItem[]
  video_list: UploadListItem[]
  audio_file: UploadListItem[]
}

/** What the form holds while somebody writes. Drafts and stored items bring further keys, which travel along. */
export interface ReleaseIdeaParams extends ReleaseTimes, ReleasePlace, ReleaseFee, ServiceHours, ReleaseMedia {
  /** Only of an item that is being edited. */
  id?: string
  /** Its kind, a key of `contentKinds`. */
  label: string
  /** 'iconLove' shows the love card's form. */
  isType: string
  title: string
  content: string
  /** Tags as typed, each led by "#". */
  type_str: string
  certificate_image_list: UploadListItem[]
  /** How many can take part, '0' as many as like. */
  number: string
  /** '1' online, '2' offline. */
  channel: string
  /** '0' anybody, '1' men, '2' women. */
  sex: string
  /** '1': by the minute. */
  consultingServicePay: string
  /** '0' no limit, or a date. */
  registration_deadline: string
  /** '1' yes, '2' no. */
  free_shipping: string
  return_without_reason: string
  /** '1' the next day, '2' within 48 hours. */
  expected_shipment: string
  specifications: Specification[]
  /** Goods: in stock, of the first specification. */
  num: string
  /** '1': for paying members of the circle only. */
  vip: string
  height: string
  weight: string
  three_dimensional: string
  shoe_size: string
  introduction: string
  occupation: string
  annual_salary: string
  hobby: string
  /** The birthday. */
  age: string
  wechat: string
  tel: string
  /** When it is to appear, "yyyy-MM-dd hh:mm". */
  scheduledRelease: string
  /** The same of a stored item; it may still be changed while `is_del` is '2'. */
  scheduled_release: string
  is_del: string
  // What only the server gives a meaning.
  address_type: string
  bold: string
  cover: string[]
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
