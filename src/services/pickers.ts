/*
 * Sends the person to a picker page and hands what they picked to the caller's callback. Short
 * values travel in the page's address; lists, editor content and the picture to crop are put into
 * a store before the page opens. `pages.ask` then waits for the result. Without one the callback
 * isn't called and the promise simply resolves, so a caller can't tell from the promise whether
 * something was picked.
 */
import type { CommonAddress, Person } from '@contract'
import type { CropperOption } from '@/store/modules/cropper'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { mayUse } from '@/services/permissionGate'
import { useCropperStore } from '@/store/modules/cropper'
import { useSelectStore } from '@/store/modules/select'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { chooseImage } from './media'
import { updateLocation } from './places'

/** A folder of the people picker, with those of its people that were ticked. */
export interface PickedFolder { department: string, personnel: Person[] }

export interface PickedPeople { folders: PickedFolder[], people: Person[] }

/** Both addresses are stored paths; that of the whole picture is '' when only a part was wanted. */
export interface CroppedPicture { src: string, originalSrc: string }

/** The coordinates are missing when the map service does not know the city. */
export interface PickedCity { name: string, longitude?: string, latitude?: string }

/**
 * Default for `confirm`, so that it can be called without a check.
 */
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
  // All four lists are written on every call, empty ones too; otherwise the picker would find
  // those of the previous caller.
  const select = useSelectStore()
  select.setDefaultDepartment(checkedList)
  select.setDisabledDepartment(disabledList)
  select.setdefaultSelectPeople(people)
  select.setRepresentativeList(representativeList)
  // `friend` is 1 or empty, never 0, and `type` is passed on without being read here.
  const picked = await pages.ask<PickedPeople>(pageUrl('/pages/subPack/select/department', { mode, title, friend: isFriend ? 1 : '', type }))
  if (picked)
    confirm(picked.folders, picked.people)
}

export async function mixinEditEditor({ content = '', confirm = nothing }: { content?: string, confirm?: (content: { html: string }) => void } = {}): Promise<void> {
  // Written even when empty, so that the editor doesn't begin with the text of an earlier call.
  useSelectStore().setEditorContent(content)
  const edited = await pages.ask<{ html: string }>('/pages/subPack/select/editor/editor')
  if (edited)
    confirm(edited)
}

export async function mixinsAddress({ defaultId = '', confirm = nothing }: { defaultId?: string, confirm?: (address: CommonAddress) => void } = {}): Promise<void> {
  const address = await pages.ask<CommonAddress>(pageUrl('/pages/subPack/util/account/commonAddresses', { type: 'select', defaultId }))
  if (address)
    confirm(address)
}

export async function mixinsSearch({ confirm = nothing }: { confirm?: (search: { value: string }) => void } = {}): Promise<void> {
  const search = await pages.ask<{ value: string }>('/pages/system/search')
  if (search)
    confirm(search)
}

/** A picture from camera or album, cropped and stored. */
export async function mixinsCropper({ confirm = nothing, ...options }: CropperOption & { confirm?: (picture: CroppedPicture) => void } = {}): Promise<void> {
  // The gate has told the person about a refusal itself, so this ends silently. On Android a
  // refused camera is enough to end it before the album is asked for.
  if (!await mayUse(['camera', 'album']))
    return
  const picture = await chooseImage()
  if (!picture)
    return
  // iOS may have asked for a permission while the picture was chosen, so the settings are read
  // again. The cropper doesn't wait for that.
  void useSystemPermissionsStore().getAppAuthorize()
  // `src` comes after the spread, so the chosen picture wins over a `src` among the options. This
  // has to be stored before the cropper page opens.
  useCropperStore().SET_CROPPER_OPTION({ ...options, src: picture.path })
  const cropped = await pages.ask<CroppedPicture>('/pages/util/cropper')
  if (cropped)
    confirm(cropped)
}

export async function selectLocation({ isNeedAuthority = true, success }: { isNeedAuthority?: boolean, success?: (city: PickedCity) => void } = {}): Promise<void> {
  // Without a recorded grant (0 or 2) the call only tries to get a position: the city page stays
  // closed and `success` isn't called, even if the person agrees now. Once the record is 1, a
  // later call opens the list. `isNeedAuthority: false` goes there directly.
  if (isNeedAuthority && useSystemPermissionsStore().permissions.location !== 1) {
    await updateLocation()
    return
  }
  const city = await pages.ask<PickedCity>('/pages/subPack/select/city')
  if (city)
    success?.(city)
}
