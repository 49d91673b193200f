import type { Option } from './OptionField.vue'

/** How members pay, wherever an owner decides it. */
export const chargeKinds: Option[] = [{ id: '0', type: '一次性收费' }, { id: '1', type: '按时段收费' }]
export const chargeHints = ['一次性收费:只需要支付一次金额', '按时段收费:可同时设置按月,半年,一年,连续包月等收费方式,用户可以任选其中一种付费方式', '金币:10金币=1元']
