/*
 * Registers a Pinia store without any state or actions.
 */
import { defineStore } from 'pinia'

export const useGlobalPopupStore = defineStore('globalPopup', () => ({}))
