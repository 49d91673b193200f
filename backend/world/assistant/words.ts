/*
 * Holds the sentences from which texts about an activity, a piece of knowledge or a shared moment
 * can be put together. Each sentence is a function of a `Subject`, so the same wording serves any
 * circle, time, place and price. `doingOf` supplies the phrase for what a circle does, and
 * `styles` groups the sentences by kind of content and by their position in the text.
 */
import type { ContentKind } from '../../../contract'
import { contentKind } from '../../../contract'

/** What a text speaks of. */
export interface Subject {
  /** What the circle does: 打羽毛球, 露营. */
  doing: string
  /**
   * Day first, then a space and the hours: titles keep only what stands before the first space, so
   * '周六 14:00' becomes '周六'.
   */
  when: string
  place: string
  /** What each pays, in yuan. */
  price: number
}

type Words = (subject: Subject) => string

export interface Style {
  titles: Words[]
  openings: Words[]
  /** The more of them, the longer the text. */
  middles: Words[]
  endings: Words[]
}

const verbs: Record<string, string> = { 羽毛球: '打羽毛球', 篮球: '打篮球', 足球: '踢足球', 网球: '打网球', 乒乓球: '打乒乓球', 沙滩排球: '打沙滩排球', 高尔夫: '打高尔夫', 水上: '玩桨板', 雪山: '看雪山', 滑板: '玩滑板', 瑜伽: '练瑜伽', 桌游: '玩桌游', 咖啡: '喝咖啡', 音乐: '听音乐', 城市漫步: '逛老街', 交友: '认识新朋友' }
/**
 * A kind without an entry is used as it stands, so it has to read well after 一起: 露营 stays 露营.
 */
export const doingOf = (kind: string) => verbs[kind] ?? kind

/**
 * A price of 0 chooses the sentence that nothing is charged; 38 gives 每人38元左右.
 */
const costs: Words = ({ price }) => price ? `费用AA，每人${price}元左右，多退少补。` : '这次不收费，人来就行。'

/**
 * Partial, so looking up another kind gives undefined. Only the activity sentences use `when`,
 * `place` and `price`; the other two styles need `doing` alone. Each style has four middles, which
 * is also the most that a wish for a longer text asks for in `Plan.middles`.
 */
export const styles: Partial<Record<ContentKind, Style>> = {
  [contentKind.activity]: {
    titles: [
      ({ doing, when }) => `${when.split(' ')[0]}一起${doing}，还差几位`,
      ({ doing }) => `约起来，一起${doing}`,
      ({ doing, when }) => `${when.split(' ')[0]}有空吗？来${doing}`,
      ({ doing }) => `新朋友也欢迎，一起${doing}吧`,
    ],
    openings: [
      ({ doing, when, place }) => `${when}，我们在${place}${doing}。`,
      ({ when, place }) => `时间地点定好了：${when}，${place}见。`,
      ({ doing, when, place }) => `忙了几天，出来${doing}吧。${when}在${place}集合。`,
      ({ when, place }) => `老朋友带新朋友，${when}，${place}等你。`,
      ({ when, place }) => `位置已经占好，${place}，${when}开始。`,
    ],
    middles: [costs, () => '第一次来也没关系，现场有人带。', () => '装备不全先说一声，多半借得到。', () => '提前十分钟到，不慌不忙。'],
    endings: [() => '想来的点报名，人齐了我再提醒大家。', () => '结束后一起吃点东西，不赶时间的留下来。', () => '来不了也早点说，把位置让给别人。'],
  },
  [contentKind.knowledge]: {
    titles: [
      ({ doing }) => `第一次${doing}，先记住这几件事`,
      ({ doing }) => `${doing}想更尽兴？试试这样准备`,
      ({ doing }) => `带过很多新手${doing}，我最常说的几句`,
      ({ doing }) => `${doing}之前，花两分钟看看这个`,
    ],
    openings: [
      ({ doing }) => `常有人问我${doing}要准备什么，写在这里。`,
      () => '这些都是自己踩过的坑，你就不用再踩了。',
      () => '不难，做到了差别却很大。',
      ({ doing }) => `和大家${doing}久了，攒下几条经验。`,
      () => '新来的朋友先看这条，老朋友帮我补充。',
    ],
    middles: [
      () => '装备先借后买，试过三次再决定。',
      () => '水带够，别等渴了再喝。',
      () => '第一次不求多，留点余力，下次才想再来。',
      () => '前一晚看好天气和路线，出门不慌。',
    ],
    endings: [() => '还有想知道的，在评论里问我。', () => '觉得有用就留着，下次出门前再看一眼。', () => '你有什么好办法？也说来听听。'],
  },
  [contentKind.share]: {
    titles: [
      ({ doing }) => `今天${doing}，开心`,
      ({ doing }) => `又是一起${doing}的一天`,
      ({ doing }) => `差点没出门，还好来${doing}了`,
      ({ doing }) => `${doing}的快乐，分你一半`,
    ],
    openings: [
      ({ doing }) => `今天和大家一起${doing}，什么都刚刚好。`,
      ({ doing }) => `本来想偷个懒，最后还是去${doing}了，真不后悔。`,
      ({ doing }) => `带了一位朋友来${doing}，他说下次还要来。`,
      () => '手机里又多了一堆照片，挑几张给大家看。',
      ({ doing }) => `忙了一周，就等着这次${doing}。`,
    ],
    middles: [
      () => '有人早到帮忙占位置，有人带了水果，谢谢你们。',
      () => '新来的朋友一点也不拘束，很快就熟了。',
      () => '慢慢来，反而玩得更久。',
      () => '聊着聊着，天就黑了。',
    ],
    endings: [() => '下次谁来？', () => '你们今天过得怎么样？', () => '下回见，记得早点来。'],
  },
}
