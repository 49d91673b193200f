import { defineStore } from 'pinia'

/** The conversation list kept on the phone; it comes with its page. */
export const useChatOptimizeStore = defineStore('chatOptimize', () => ({}))
