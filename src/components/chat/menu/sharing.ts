import { reactive } from 'vue'
import { events } from '@/phone/events'

/** Sharing messages with another circle begins where it ended. */
export const lastChoice = reactive({ circle: '', postscript: '' })
events.on('signedOut', () => Object.assign(lastChoice, { circle: '', postscript: '' }))
