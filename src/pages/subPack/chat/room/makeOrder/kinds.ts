import type { Component } from 'vue'
import { contentKind as kind } from '@contract'
import ModelFacts from './ModelFacts.vue'
import ServiceFacts from './ServiceFacts.vue'
import TaskNote from './TaskNote.vue'

interface OrderKind {
  /** Where its record comes from. */
  from: '/about-order/details' | '/release-share/details' | '/release-custom/details'
  /** It has a price, for this much of it. */
  per?: string
  /** Stands in place of its text. */
  facts?: Component
  /** People come for its text, and can have it read aloud and translated. */
  reads?: true
  /** Stands below its text. */
  note?: Component
}

const custom: OrderKind = { from: '/release-custom/details' }

/** What the ten kinds that end in an agreement show each in their own way. What others can do with them: `offers`. */
const kinds: Record<string, OrderKind> = {
  [kind.order]: { from: '/about-order/details', per: '' },
  [kind.share]: { from: '/release-share/details', reads: true },
  [kind.consultation]: { ...custom, per: '/分钟' },
  [kind.modelCard]: { ...custom, facts: ModelFacts },
  [kind.task]: { ...custom, note: TaskNote },
  [kind.massage]: { ...custom, facts: ServiceFacts },
}

export const orderKindOf = (label: string) => kinds[label] ?? custom
