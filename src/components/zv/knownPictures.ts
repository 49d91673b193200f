/**
 * Pictures that have been shown before, by address, with their width by height. Lists bring them back again and again:
 * they stand there at once, and take their place before they are loaded.
 */
export const knownPictures = new Map<string, number>()
