import type { SeasonKey } from '../pictures/seasons/looks'
import type { Setting } from './pictures'

interface Season {
  name: string
  /** Also its tag in the community. */
  title: string
  address: string
  setting: Setting
  activityName: string
  tagId: number
  /** Variants by group and character, for the filters of the feed. */
  characters: Record<string, Record<string, number[]>>
}

/** 林小满 has one campaign order without a post: the red passport photo. */
export const SEASONS: Record<SeasonKey, Season> = {
  school: {
    name: '青禾映开学季',
    title: '开学第一张',
    address: '/activity/begin',
    setting: 'sunny/le+qing',
    activityName: 'schoolSeason',
    tagId: 11,
    characters: {
      小朋友: { 幼儿园: [400401], 小学生: [400402] },
      大朋友: { 中学生: [100103], 大学生: [100102], 留学生: [100202] },
    },
  },
  graduation: {
    name: '青禾映毕业季',
    title: '寄给未来的照片',
    address: '/activity/graduate',
    setting: 'blue/fei+qing+hua',
    activityName: 'graduationSeason',
    tagId: 12,
    characters: { 毕业: { 学士服: [100501], 和好友: [100601] }, 求职: { 形象照: [100401, 100403] } },
  },
  guofeng: {
    name: '青禾映国风季',
    title: '走进画里',
    address: '/activity/guofeng',
    setting: 'lilac/yi',
    activityName: 'chineseStyleSeason',
    tagId: 13,
    characters: { 衣冠: { 茶席: [100924], 旗袍: [100925] } },
  },
  confession: {
    name: '青禾映告白季',
    title: '写给你的情书',
    address: '/activity/loverDay',
    setting: 'blush/wan+hao',
    activityName: 'loveLetter',
    tagId: 14,
    characters: { 我们: { 热恋中: [100802], 要结婚啦: [100302] } },
  },
  princess: {
    name: '青禾映公主派对',
    title: '今晚，你是主角',
    address: '/activity/princessParty',
    setting: 'lilac/hua+xiaotang+fei',
    activityName: 'princessSeason',
    tagId: 15,
    characters: { 公主: { 月光: [100923], 森林: [100911], 海风: [100902] } },
  },
}

export const variantsOf = ({ characters }: Season) =>
  Object.values(characters).flatMap(group => Object.values(group).flat())

/**
 * "title variant backdrop/people". The studio posted the first two of each campaign. 留学生 has no posts on
 * purpose.
 */
// prettier-ignore
export const SEASON_POSTS: Record<SeasonKey, string[]> = {
  school: [
    '入园照怎么拍 400401 sunny/dan', '学生证穿什么 100103 white/qing', '第一天没有哭 400401 blue/le',
    '门牙掉得正是时候 400402 sunny/cheng', '初一，新校服 100103 cool/ayin', '校园卡终于能见人了 100102 red/rong',
    '小班新同学 400401 peach/ying', '一年级的小豆包 400402 blue/ying', '高三，加油 100103 film/he',
    '报到前一天 100102 peach/hua', '书包比人大 400401 blush/dan', '自己挑的背带裤 400402 cool/le',
    '剪了开学头 100103 lilac/xing', '研一，重新做新生 100102 taupe/qian', '姐弟俩同一天开学 400402 sunny/ying+le',
    '老师说这张最精神 100103 blue/shan', '军训之前赶紧拍 100102 sunny/fei', '中班啦 400401 lilac/cheng',
    '转学第一周 400402 peach/dan', '同桌也来拍了 100103 blush/fei+hua', '离家一千公里 100102 cool/wenxing',
    '大班的哥哥 400401 cool/cheng', '十八岁的学生证 100102 blush/shu',
  ],
  graduation: [
    '毕业照指南 100501 blue/qing', '第一张简历照 100401 cool/rong', '四年，一张 100501 film/xing',
    '散伙饭之前 100601 sunny/fei+hua', '拿到录用通知了 100403 cool/ling', '写给三十岁的我 100501 peach/ayin',
  ],
  guofeng: [
    '国风妆造手记 100924 lilac/yi', '旗袍怎么选 100925 blush/wan', '偷得半日闲 100924 taupe/shu',
    '外婆的旗袍 100925 peach/jia', '一盏春茶 100924 cool/hua', '江南的雨 100925 film/fei',
  ],
  confession: [
    '两个人怎么站 100802 blush/wan+hao', '登记照小抄 100302 red/shan+hao', '异地的第三年 100802 peach/qian+rong',
    '我们领证啦 100302 red/jia+he', '他先笑场的 100802 sunny/hua+he', '情书在照片背面 100802 lilac/yi+hao',
  ],
  princess: [
    '派对请柬 100923 lilac/hua', '三位公主 100911 cool/fei', '做了一晚月光 100923 lilac/shu',
    '森林里的下午茶 100911 cool/yi+ling', '海风吹过来 100902 blue/jia', '三十岁的公主梦 100923 blush/wan',
  ],
}
