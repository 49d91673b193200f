/** Where something is, as forms keep and send it. */
export interface Address { province: string, city: string, area: string, address: string, lat: string, lng: string }

/** A person and a place that orders and bookings can use again. */
export interface CommonAddress {
  id: string
  name: string
  /** '0': not given. */
  sex: string
  area_code: string
  tel: string
  address: string
  lat: string
  lng: string
  detailed_address: string
  /** '1' for one of them at most. */
  default: string
}

export interface AddressEndpoints {
  'GET /home/address-list': { params: { page: number, num: '10' }, data: CommonAddress[] }
  'POST /home/address-add': { params: Omit<CommonAddress, 'id'>, data: '' }
  'POST /home/address-mod': { params: CommonAddress, data: '' }
  'POST /home/address-del': { params: { id: string }, data: '' }
}
