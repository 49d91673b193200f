import { defineStore } from 'pinia'

/** Payments; they come with the cashier. */
export const useOrderStore = defineStore('order', () => ({}))
