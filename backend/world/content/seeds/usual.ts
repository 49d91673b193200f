/*
 * Gives the defaults by kind that seeds() lays under each row. They are built anew on each call
 * because next and until count from the current time; a constant would keep the dates of the
 * moment it was loaded.
 */
import type { Content } from '../content'
import { contentKind } from '../../../../contract'
import { contactPrice } from '../price'
import { next, until } from './times'
import { venues } from './venues'

/**
 * Spread first, so that a kind can correct it afterwards: a lesson turns the 16 places into 8, and
 * a group purchase blanks number and sex.
 */
const event = { channel: '2', deadline: '0', number: '16', sex: '0', payment_method: '4', money_code: '' }
const contact = { wechat: 'zolvan_helper', tel: '13800000001' }

/** What an item of a kind has where its row says nothing else. */
export function usual(): Partial<Record<Content['label_id'], Partial<Content>>> {
  return {
    [contentKind.activity]: { ...event, ...venues.binjiangHall(), ...next('六', '14:00', '17:00'), money: '38' },
    [contentKind.groupBuy]: { ...event, ...venues.binjiangHall(), number: '', sex: '', money: '28' },
    [contentKind.lesson]: { ...event, ...venues.binjiangHall(), ...next('日', '10:00', '11:30'), number: '8', money: '99' },
    [contentKind.knowledge]: { money: '9.9' },
    [contentKind.order]: { payment_method: '2', money: '80', ...until(7) },
    [contentKind.goods]: { free_shipping: '1', return_without_reason: '1', expected_shipment: '1' },
    [contentKind.consultation]: { money: '30', consultingServicePay: '1' },
    [contentKind.love]: { annual_salary: '3', ...contact },
    [contentKind.modelCard]: { ...contact, money: contactPrice[contentKind.modelCard] },
    [contentKind.information]: { ...contact, money: contactPrice[contentKind.information] },
  }
}
