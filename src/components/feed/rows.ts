import { reactive } from 'vue'

/** Posts that were unfolded stay so in every list; one menu is open at a time. */
export const rows = reactive({ unfolded: new Set<string>(), menuOf: '' })
