/*
 * Holds the saved addresses of all users in one table, each row tied to its user by `owner`.
 */
import type { CommonAddress } from '../../../contract'
import { table } from '../table'

export interface SavedAddress extends CommonAddress { owner: string }

export const addresses = table<SavedAddress>(() => [
  address('1', '1001', '林晓', '13800000001', '浙江省杭州市西湖区文三路', '30.2760', '120.1310', '学府花园3幢2单元501', '1'),
  address('2', '1001', '林晓', '13800000001', '浙江省杭州市滨江区江南大道', '30.2084', '120.2120', '星光大厦A座18层', '0'),
  address('3', '1002', '周杰', '13800000002', '浙江省杭州市拱墅区湖墅南路', '30.2890', '120.1570', '运河新村6幢102', '1'),
])

/**
 * Hoisted, so the table above can use it. The parameter is `isDefault` because `default` is a
 * reserved word.
 */
function address(id: string, owner: string, name: string, tel: string, address: string, lat: string, lng: string, detailed_address: string, isDefault: string): SavedAddress {
  return { id, owner, name, sex: '0', area_code: '86', tel, address, lat, lng, detailed_address, default: isDefault }
}
