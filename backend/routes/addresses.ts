/*
 * Keeps the address book of each user in one shared table, where the owner of a row decides who
 * may list, change or delete it. Adding and changing both end in save, which checks the address,
 * settles the default and stores it. The owner is taken off before rows are sent.
 */
import type { AddressEndpoints, CommonAddress, Form } from '../../contract'
import type { Handlers } from '../handler'
import type { SavedAddress } from '../world/people/addresses'
import { only } from '../form'
import { refuse, reply } from '../handler'
import { checkNumber } from '../world/people/accounts'
import { addresses } from '../world/people/addresses'
import { nextId } from '../world/table'

export const addressBook: Handlers<keyof AddressEndpoints> = {
  'GET /home/address-list': ({ user, params: { page, num } }) => {
    // Pages count from 1: page 2 with num 10 starts at row 10 and ends before row 20 of the user's
    // own addresses.
    const start = (Number(page) - 1) * Number(num)
    return addresses.filter(({ owner }) => owner === user.user_id)
      .slice(start, start + Number(num))
      .map(({ owner, ...address }) => address)
  },
  'POST /home/address-add': ({ user, params }) => {
    // The id and owner come last, so nothing sent can replace them.
    save({ ...read(params), id: nextId(addresses), owner: user.user_id })
    return reply(200, '', '保存成功')
  },
  'POST /home/address-mod': ({ user, params }) => {
    // The row is copied before the sent fields go over it, so a refusal in save leaves the stored
    // one unchanged.
    save({ ...find(user.user_id, params.id), ...read(params) })
    return reply(200, '', '保存成功')
  },
  'POST /home/address-del': ({ user, params }) => {
    // An unknown address is refused by find. Otherwise indexOf could give -1, and splice would
    // delete the last row.
    addresses.splice(addresses.indexOf(find(user.user_id, params.id)), 1)
    return reply(200, '', '删除成功')
  },
}

const read = (sent: Form<Omit<CommonAddress, 'id'>>) => only(sent, 'name', 'sex', 'area_code', 'tel', 'address', 'lat', 'lng', 'detailed_address', 'default')

function find(owner: string, id: string) {
  return addresses.find(address => address.owner === owner && address.id === id) ?? refuse(2001, '地址不存在')
}

function save(address: SavedAddress) {
  checkNumber(address.tel)
  if (!address.name || !address.address || !address.detailed_address)
    refuse(2001, '请填写完整的地址')
  // A new default takes the place of the old one.
  if (address.default === '1')
    addresses.filter(({ owner }) => owner === address.owner).forEach(other => other.default = '0')
  // The loop above also set this address's stored row to '0'; the assign brings its '1' back, so
  // it has to come afterwards.
  const known = addresses.find(({ id }) => id === address.id)
  if (known)
    Object.assign(known, address)
  else
    addresses.unshift(address)
}
