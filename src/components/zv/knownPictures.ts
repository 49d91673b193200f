import { ref } from 'vue'
import { network } from '@/phone/network'

/**
 * Pictures that have been shown before, by address, with their width by height. Lists bring them back again and again:
 * they stand there at once, and take their place before they are loaded.
 */
export const knownPictures = new Map<string, number>()

/** Goes up when the phone is connected again: a picture that could not be had gets another try. */
export const connection = ref(0)
network.onChange(({ isConnected }) => isConnected && connection.value++)
