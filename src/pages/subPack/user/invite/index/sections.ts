/*
 * Ties each section's code to its title and to the component that fills it. Codes 1 and 2 share
 * one component, so only the code tells them apart.
 */
import type { Component } from 'vue'
import PromotionBinding from './PromotionBinding.vue'
import PromotionCode from './PromotionCode.vue'
import PromotionDividendRules from './PromotionDividendRules.vue'
import PromotionList from './PromotionList.vue'
import PromotionMyDividend from './PromotionMyDividend.vue'
import PromotionPosters from './PromotionPosters.vue'

interface Section {
  code: string
  text: string
  /** Has a tab. The others open by their address only. */
  shown?: true
  /**
   * Optional because the entry with code 7 has none: whoever shows a section has to expect that.
   */
  component?: Component
}

/**
 * The order here is not that of the codes: 8 comes before 6.
 */
export const sections: Section[] = [
  { code: '1', text: '达人推广', component: PromotionPosters },
  { code: '2', text: '活动推广', component: PromotionPosters },
  { code: '3', text: '分红规则', component: PromotionDividendRules },
  { code: '4', text: '推广码', shown: true, component: PromotionCode },
  { code: '5', text: '我的分红', component: PromotionMyDividend },
  { code: '8', text: '绑定关系', shown: true, component: PromotionBinding },
  { code: '6', text: '我邀请的用户', shown: true, component: PromotionList },
  { code: '7', text: '推广订单' },
]
