/*
 * Lists the health questions that are answered by choosing, with their labels and choices. Where
 * `nothing` is present, it is one more choice that excludes the others.
 */
import { healthOptions, NOTHING } from '@contract'
import { sex_option } from '@/common/options'

interface Choosing { label: string, choices: { id: string, label: string }[], /** Rules out all choices. */ nothing?: { id: string, label: string } }

/** What is answered by choosing. */
export const questions = {
  sex: { label: '性别', choices: sex_option.map(({ code: id, label }) => ({ id, label })) },
  purpose: { label: '训练目的', choices: healthOptions.purpose },
  sports_experience: { label: '运动史', choices: healthOptions.sports_experience, nothing: { id: NOTHING, label: '无运动史' } },
  injury_experience: { label: '伤病史', choices: healthOptions.injury_experience, nothing: { id: NOTHING, label: '无伤病史' } },
  sleep_quality: { label: '睡眠质量', choices: healthOptions.sleep_quality },
  training_frequency: { label: '训练频率', choices: healthOptions.training_frequency },
} satisfies Record<string, Choosing>

export type Question = keyof typeof questions
/**
 * The return type widens the entry, so `nothing` can be read for each question, also where it is
 * not defined.
 */
export const questionOf = (name: Question): Choosing => questions[name]
