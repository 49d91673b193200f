/*
 * Keeps the verification badges in one table, from which both the lookup of icons by label and the
 * list of a person's badges are made.
 */
import type { PersonDetails } from '@contract'
import { sameId } from '@/common/tool/data'

/**
 * The order here is the order in which badges show. `as const` keeps each flag a literal, so
 * `person[flag]` is checked against the contract.
 */
const badges = [
  { label: '手机认证', flag: 'tel_authentication', icon: 'device-mobile' },
  { label: '真人认证', flag: 'real_person', icon: 'smiley' },
  { label: '身份认证', flag: 'identity_authentication', icon: 'identification-card' },
  { label: '实名认证', flag: 'name_authentication', icon: 'seal-check' },
  { label: '学历认证', flag: 'edu_authentication', icon: 'graduation-cap' },
  { label: '商家认证', flag: 'is_clubs', icon: 'storefront' },
  { label: '资质认证', flag: 'qualification', icon: 'certificate' },
] as const

/** Badges by their names, as the server lists them elsewhere. */
export const badgeIcons: Record<string, string> = Object.fromEntries([...badges, { label: '教练认证', icon: 'medal' }].map(({ label, icon }) => [label, icon]))

/** What has been verified about somebody. */
export const badgesOf = (person: PersonDetails & { qualification?: string }) => badges.filter(({ flag }) => sameId(person[flag], 1))
