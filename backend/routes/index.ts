import type { Endpoint, Handlers } from '../handler'
import { account } from './account'
import { activities } from './activities'
import { activityForm } from './activityForm'
import { addressBook } from './addresses'
import { appointments } from './appointments'
import { appraisals } from './appraisals'
import { area } from './area'
import { assistant } from './assistant'
import { chat } from './chat'
import { circle } from './circle'
import { circleEarning } from './circleEarning'
import { circleHome } from './circleHome'
import { coachWork } from './coachWork'
import { talk } from './comments'
import { complaining } from './complaints'
import { dynamic } from './dynamic'
import { founding } from './founding'
import { gifts } from './gifts'
import { goods } from './goods'
import { health } from './health'
import { home } from './home'
import { ideas } from './ideas'
import { identity } from './identity'
import { knowledge } from './knowledge'
import { loveCards } from './loveCards'
import { matching } from './matching'
import { orderKinds } from './orderKinds'
import { orders } from './orders'
import { pay } from './pay'
import { member } from './pay/member'
import { points } from './pay/points'
import { wallet } from './pay/wallet'
import { persons } from './people'
import { plates } from './plates'
import { profile } from './profile'
import { promotion } from './promotion'
import { providerHomes } from './providerHomes'
import { providers } from './providers'
import { open } from './public'
import { recruits } from './recruits'
import { release } from './release'
import { reservations } from './reservations'
import { tasks } from './tasks'
import { teamWork } from './teams'
import { teenageMode } from './teenageMode'
import { upload } from './upload'
import { venueWork } from './venueWork'
import { videos } from './videos'
import { weChat } from './weChat'

/** Every call of the contract has its answer here. */
export const routes: Handlers<Endpoint> = {
  ...account,
  ...activities,
  ...activityForm,
  ...addressBook,
  ...appointments,
  ...appraisals,
  ...area,
  ...assistant,
  ...chat,
  ...circle,
  ...circleEarning,
  ...circleHome,
  ...coachWork,
  ...complaining,
  ...dynamic,
  ...founding,
  ...gifts,
  ...goods,
  ...health,
  ...home,
  ...ideas,
  ...identity,
  ...knowledge,
  ...loveCards,
  ...matching,
  ...member,
  ...open,
  ...orderKinds,
  ...orders,
  ...pay,
  ...persons,
  ...plates,
  ...points,
  ...profile,
  ...promotion,
  ...providerHomes,
  ...providers,
  ...recruits,
  ...release,
  ...reservations,
  ...talk,
  ...tasks,
  ...teamWork,
  ...teenageMode,
  ...upload,
  ...venueWork,
  ...videos,
  ...wallet,
  ...weChat,
}
