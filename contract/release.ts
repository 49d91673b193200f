/** One variant of goods on sale. */
export interface Specification { title: string, money: string, num: string, color: string }

/** A task: its text, what it earns, how often it can be done. For home services: the service, its price, its minutes. */
export interface ReleaseTask { id: string, txt: string, gold_coins: string, upper_limit: string }
