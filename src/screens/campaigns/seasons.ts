import { settings } from '@/core/settings'
import {
  getBeginSeasonConfig,
  getColumnCommonConfig,
  getGraduationSeasonConfig,
  getGuoSeasonConfig,
  getPrincessSeasonConfig,
} from '@/studio/activity/api'
import type { Season } from './season'

/** The shared values of the three older pages. `feed` is the posts' name in analytics. */
const older = (pageName: string, area: string, feed: string, [hot, latest] = ['tag-1', 'tag-2']) =>
  ({
    pageName,
    from: pageName,
    emptyText: '期待您的第一条发布哦～',
    sortTabs: {
      recommend: { name: '热门', tracked: '最热', selected: `${hot}.png`, unselected: `${hot}_u.png` },
      publishTime: {
        name: '最新',
        tracked: '最新',
        selected: `${latest}.png`,
        unselected: `${latest}_u.png`,
      },
    },
    topEvent: ['float_click', { page_name: pageName, float_title: '置顶' }],
    postTapped: () => ({ module_area_name: area, content: feed }),
    postLiked: { tags: [feed] },
  }) satisfies Partial<Season>

export const SCHOOL: Season = {
  ...older('承接页-开学季', 'vu', settings.schoolFeedTitle),
  load: getBeginSeasonConfig,
  overlay: '加载中',
  folder: '/activity/begin',
  colours: { ground: '#fcefc0', ink: '#1f2a24', accent: '#2c6049' },
  publishButton: 'publish-btn.png',
  refusal: '请先拍摄证件照系列再来发布喔！',
}

export const GRADUATION: Season = {
  ...older('承接页-毕业季', '寄给未来的照片', '寄给未来的照片'),
  load: getGraduationSeasonConfig,
  folder: '/activity/graduationActivity/2023',
  colours: { ground: '#dcedfa', ink: '#16213d', accent: '#24386b' },
  publishButton: 'publish.png',
  refusal: `请先完成指定照片拍摄再来发布喔~(毕业照/青春日记/${settings.graduationPartnerSeries}联名照-毕业特辑)`,
}

export const GUOFENG: Season = {
  ...older('承接页-国风vu', 'vu', '国风画卷', ['tag-2', 'tag-1']),
  load: getGuoSeasonConfig,
  folder: '/activity/guofeng',
  colours: { ground: '#f4eddd', ink: '#2a2420', accent: '#b2352a' },
  barRoom: 240,
  publishButton: 'publish.png',
  refusal: '请先拍摄国风照再来发布喔',
}

const CONFESSION_PAGE = '承接页-告白季'

export const CONFESSION: Season = {
  load: () => getColumnCommonConfig({ activityName: 'loveLetter' }),
  folder: '/activity/confessionSeason',
  colours: { ground: '#fce2e2', ink: '#3d1622', accent: '#a3254b' },
  barRoom: 168,
  publishButton: 'publish.png',
  refusal: '请先拍摄青禾映情侣照/备婚照再来发布喔~',
  emptyText: '期待你的第一条发布哟',
  sortTabs: {
    recommend: { name: '热门', tracked: '热门', selected: 'hot-selected.png', unselected: 'hot.png' },
    publishTime: { name: '最新', tracked: '最新', selected: 'new-selected.png', unselected: 'new.png' },
  },
  pageName: CONFESSION_PAGE,
  from: CONFESSION_PAGE,
  topEvent: ['floatClick', { page_type: CONFESSION_PAGE, float_title: '置顶' }],
  publishEvent: ['floatClick', { page_type: CONFESSION_PAGE, float_title: '发布' }],
  postTapped: content_name => ({ module_area_name: '告白空间', content_name }),
  postLiked: { from_page_name: CONFESSION_PAGE },
}

const PRINCESS_PAGE = '承接页-公主季'

export const PRINCESS: Season = {
  load: () => getPrincessSeasonConfig({ page: 1, pageSize: 10, tagId: 0 }),
  overlay: '加载中',
  folder: '/princessParty',
  colours: { ground: '#2b2155', ink: '#ffffff', accent: '#f1d995' },
  barRoom: 160,
  refusal: `请先拍摄${settings.partnerName}公主照再来发布喔~`,
  emptyText: '期待你的第一条发布哟',
  sortTabs: {
    recommend: {
      name: '最热',
      tracked: '热门',
      selected: 'screen-button-4.png',
      pinned: 'screen-button-1.png',
    },
    publishTime: {
      name: '最新',
      tracked: '最新',
      selected: 'screen-button-5.png',
      pinned: 'screen-button-2.png',
    },
  },
  pageName: PRINCESS_PAGE,
  floatName: 'vu',
  topEvent: ['floatClick', { page_type: PRINCESS_PAGE, float_title: '置顶' }],
  publishEvent: ['to_publish_click', { page_name: PRINCESS_PAGE, text: '发布' }],
  postTapped: content_name => ({ module_area_name: '派对现场', content_name }),
}
