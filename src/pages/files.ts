import type { Component } from 'vue'

/** A page's file lies at its route; its parts lie beside it, with a capital letter. */
export const files = import.meta.glob<{ default: Component }>(['./**/[a-z]*.vue', '!./index/index.vue', './subPack/util/H5Pay.vue'])
