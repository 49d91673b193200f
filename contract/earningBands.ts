/**
 * Where the picture of ways to earn has its buttons, which people tap through the app: bands from top to bottom of an
 * area in the middle. `width`, `height` and `bottom` (what lies below it) in percent of the picture, bands of the area.
 */
export const earningArea = { width: 77, height: 35, bottom: 11 } as const
export const earningBands = [12.5, 12.5, 11, 11, 11, 11, 11, 13] as const
