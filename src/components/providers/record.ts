/** Times that stand one after the other, each of which stays whole. */
export const separated = (times: string[] = [], separator: string) => times.map((time, index) => index < times.length - 1 ? time + separator : time)
