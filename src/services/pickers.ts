import type { Person } from '@contract'
import type { AppEvents } from '@/phone/events'
import type { CropperOption } from '@/store/modules/cropper'
import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { mayUse } from '@/services/permissionGate'
import { useCropperStore } from '@/store/modules/cropper'
import { useSelectStore } from '@/store/modules/select'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { chooseImage } from './media'
import { updateLocation } from './places'

/** A folder of the people picker, with those of its people that were ticked. */
export interface PickedFolder { department: string, personnel: Person[] }

/** A saved address, as the address list hands it over. */
export interface PickedAddress {
  id: string
  name: string
  sex: string
  area_code: string
  tel: string
  address: string
  lat: string
  lng: string
  detailed_address: string
  default: string
}

/** The coordinates are missing when the map service does not know the city. */
export interface PickedCity { name: string, longitude?: string, latitude?: string }

interface Picks {
  AppSelectDepartment: [folders: PickedFolder[], people: Person[]]
  AppEditEditor: [content: { html: string }]
  selectAddress: [address: PickedAddress]
  mixinsOnSearch: [search: { value: string }]
  mixinsOnCropper: [picture: { src: string, originalSrc: string }]
  chooseCallBack: [city: PickedCity]
}

declare module '@/phone/events' {
  interface AppEvents extends Picks {}
}

/**
 * Opens a page and resolves with what its one result event carries.
 * The next pick of the same kind takes its place: a pick that was given up never answers.
 */
export function pickFrom<E extends keyof Picks>(url: string, event: E): Promise<AppEvents[E]> {
  void pages.open(url)
  events.off(event)
  return new Promise(resolve => events.once(event, (...result) => resolve(result)))
}

/** For pages that leave it to the caller to close them. */
async function pickAndReturn<E extends keyof Picks>(url: string, event: E): Promise<AppEvents[E][0]> {
  const [result] = await pickFrom(url, event)
  await pages.back()
  return result
}

function nothing() {}

export async function mixinSelectDepartment({ mode = 'checkbox', title = '选择人员', isFriend = false, type = 1, checkedList = [], disabledList = [], people = [], representativeList = [], confirm = nothing }: {
  mode?: 'checkbox' | 'radio' | 'group' | 'radioGroup' | 'peopleradio'
  title?: string
  /** Puts the friends and the recent conversations first. */
  isFriend?: boolean
  type?: number | string
  checkedList?: Pick<Person, 'user_id'>[]
  disabledList?: string[]
  people?: Person[]
  representativeList?: Person[]
  confirm?: (folders: PickedFolder[], people: Person[]) => void
} = {}): Promise<void> {
  const select = useSelectStore()
  select.setDefaultDepartment(checkedList)
  select.setDisabledDepartment(disabledList)
  select.setdefaultSelectPeople(people)
  select.setRepresentativeList(representativeList)
  const event = 'AppSelectDepartment'
  const url = pageUrl('/pages/subPack/select/department', { mode, title, name: event, friend: isFriend ? 1 : '', type })
  confirm(...await pickFrom(url, event))
}

export async function mixinEditEditor({ content = '', confirm = nothing }: { content?: string, confirm?: (content: { html: string }) => void } = {}): Promise<void> {
  useSelectStore().setEditorContent(content)
  confirm(...await pickFrom('/pages/subPack/select/editor/editor', 'AppEditEditor'))
}

export async function mixinsAddress({ defaultId = '', confirm = nothing }: { defaultId?: string, confirm?: (address: PickedAddress) => void } = {}): Promise<void> {
  const url = pageUrl('/pages/subPack/util/account/commonAddresses', { type: 'select', defaultId })
  confirm(await pickAndReturn(url, 'selectAddress'))
}

export async function mixinsSearch({ confirm = nothing }: { confirm?: (search: { value: string }) => void } = {}): Promise<void> {
  confirm(await pickAndReturn('/pages/system/search', 'mixinsOnSearch'))
}

/** A picture from camera or album, cropped and stored. */
export async function mixinsCropper({ confirm = nothing, ...options }: CropperOption & { confirm?: (picture: { src: string, originalSrc: string }) => void } = {}): Promise<void> {
  if (!await mayUse(['camera', 'album']))
    return
  const picture = await chooseImage()
  if (!picture)
    return
  void useSystemPermissionsStore().getAppAuthorize()
  useCropperStore().SET_CROPPER_OPTION({ ...options, src: picture.path })
  confirm(await pickAndReturn('/pages/util/cropper', 'mixinsOnCropper'))
}

/** Unlike the other picks, one that was given up still hears of the next city. */
export async function selectLocation({ isNeedAuthority = true, success }: { isNeedAuthority?: boolean, success?: (city: PickedCity) => void } = {}): Promise<void> {
  if (isNeedAuthority && useSystemPermissionsStore().permissions.location !== 1) {
    await updateLocation()
    return
  }
  events.once('chooseCallBack', (city: PickedCity) => success?.(city))
  await pages.open('/pages/subPack/select/city')
}
