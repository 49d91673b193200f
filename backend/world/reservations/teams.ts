import { table } from '../table'

/** A coach in a broker's team. While `invited` is set, the coach has not answered yet. */
interface Team { id: string, broker: string, coach: string, /** Of each order, for the broker. */ percent: number, invited?: true }

export const teams = table<Team>(() => [
  { id: '1', broker: '1013', coach: '1003', percent: 10 },
  { id: '2', broker: '1013', coach: '1010', percent: 10 },
])

export function brokerOf(coach: string) {
  const team = teams.find(team => team.coach === coach && !team.invited)
  return team && { user_id: team.broker, percent: team.percent }
}
