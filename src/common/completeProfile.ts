import { pages } from '@/phone/pages'

const editor = 'pages/subPack/util/account/personalInfo'

/** Leads to the profile editor. Whoever is asked while they are there stays with what they have written. */
export async function completeProfile(query = ''): Promise<void> {
  if (pages.top?.route !== editor)
    await pages.open(`/${editor}${query}`)
}
