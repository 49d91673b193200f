import type { CommonAddress } from '@contract'

/** Where a lesson takes place, and who opens the door. */
export interface Place {
  /** Of the common address that it comes from. */
  id: string
  address: string
  house_number: string
  contacts: string
  contacts_sex: string
  lat: string | number
  lng: string | number
}

export function placeOf({ id, address, detailed_address: house_number, name: contacts, sex: contacts_sex, lat, lng }: CommonAddress): Place {
  return { id, address, house_number, contacts, contacts_sex, lat, lng }
}
