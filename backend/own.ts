/** An entry of a table by a name from outside, which could also be that of something every object has. */
export const own = <T>(table: Record<string, T>, name: string): T | undefined => Object.hasOwn(table, name) ? table[name] : undefined
