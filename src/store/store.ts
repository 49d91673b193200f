import { defineStore } from 'pinia'
import { useCore } from './core'

/** The state that the whole app shares. What happens to it from start to sign-out is the session's. */
export const useRootStore = defineStore('root', useCore)
