import type {
  CardReply,
  ConfessionReply,
  GraduationReply,
  GuofengReply,
  PrincessReply,
  SchoolReply,
} from '../../src/studio/activity/records'
import type { Action } from '../../src/studio/links/records'
import type { CardKind } from '../pictures/seasons/cards'
import type { SeasonKey } from '../pictures/seasons/looks'
import { PICTURES } from './pictures'
import { SEASONS } from './seasonList'

// The configuration of the five campaign pages. ",dressed" in a setting adds the season's clothes.

const seasonCard = (season: SeasonKey, kind: CardKind, size: string, setting: string, words: string) =>
  `${PICTURES}/season/${season}/${kind}/${size}/${setting}/${words}.png`

const web = (content: string): Action => ({ type: 'jump_h5', content })
const site = (page: string) => `/crm-v2/#/${page}`
const lineOf = (id: number) => (id === 703 || Math.floor(id / 1000) === 2 ? 'gold' : 'blue')
const productLink = (spuId: number) => `/#/prodDetail/${lineOf(spuId)}/${spuId}/${spuId}`
const packageLink = (id: number) => `/#/packageDetail/${lineOf(id)}/${id}/${id}`

const IN_MINI_PROGRAM: Action = { type: 'jump_app_page', content: '/pages/allProduct/index' }
const LIVE: Action = { type: 'jump_wechat_live', id: 'qinghe-live' }
const toast = (content: string): Action => ({ type: 'popup_toast_content', content })

/** A card's target is a product, an action or an address. */
function cardsOf(season: SeasonKey, sizes: Partial<Record<CardKind, string>>) {
  const draw = (kind: CardKind, setting: string, words: string) =>
    seasonCard(season, kind, sizes[kind] ?? '390x604', setting, words)

  const card =
    (kind: CardKind) =>
    (words: string, setting: string, target: number | string | Action): CardReply => ({
      name: words.split('~')[0],
      imgUrl: draw(kind, setting, words),
      ...(typeof target === 'number'
        ? {
            brand: lineOf(target),
            categoryId: target,
            productId: target * 100 + 1,
            action: web(productLink(target)),
          }
        : typeof target === 'string'
          ? { scriptUrl: target }
          : { action: target }),
    })

  const { name, activityName, tagId, characters, setting } = SEASONS[season]
  return {
    common: {
      activityName,
      shareTitle: name,
      shareImg: draw('board', setting, name),
      userContent: {
        tagId: season === 'school' ? String(tagId) : tagId,
        categories: Object.entries(characters).map(([name, group]) => ({
          name,
          characters: Object.entries<number[]>(group).map(([name, productIds]) => ({ name, productIds })),
        })),
      },
    },
    entry: card('entry'),
    tile: card('tile'),
    board: card('board'),
    /** Each print as "名字 backdrop/people". */
    prints: (target: number | string, ...prints: string[]) =>
      prints.map(print => card('print')(print.split(' ')[0], print.split(' ')[1], target)),
    tab: (name: string, kind: CardKind = 'tab') => ({
      name,
      selectedImgUrl: draw(kind, 'none/none', `${name}~on`),
      unselectedImgUrl: draw(kind, 'none/none', `${name}~off`),
    }),
    notice: (words: string): Action => ({
      type: 'popup_image',
      content: seasonCard(season, 'notice', '596x324', 'none/none', words),
    }),
  }
}

const tabList = (...names: string[]) =>
  ['shootingStrategy', 'activityModule', 'officialContent'].map((key, at) => ({ key, name: names[at] }))

// prettier-ignore
export function schoolSeason(): SchoolReply {
  const { common, prints, entry, tile, board, notice } = cardsOf('school', { print: '369x512', entry: '750x240', tile: '320x320' })
  const stage = (productModule: string, name: string, productCards: CardReply[]) => ({ productModule, name, productCards })
  return {
    ...common,
    shootingStrategy: [
      stage('kindergarten', '幼儿园', prints(1001, '入园照 blue/dan', '小太阳 sunny/le', '好朋友 peach/ying+le', '红底照 red/cheng')),
      stage('primary', '小学', prints(1001, '学籍照 blue/cheng', '一年级 sunny/ying', '和妈妈 peach/wan+cheng', '白底照 white/le')),
      stage('middle', '初中', prints(1001, '学生证 blue/ayin', '十三岁 lilac/xing', '同桌 cool/fei+hua', '团员照 red/qian')),
      stage('senior', '高中', prints(1002, '准考证 white/rong', '十八岁 peach/wenxing', '留学签证 cool/shan', '黑白 film/he')),
      stage('university', '大学', prints(1005, '校园卡 blue/qing', '社团招新 sunny/hua', '室友 blush/fei+qian', '实习 cool/xiaotang')),
    ],
    activityModule: {
      studentActivity: entry('学生认证~凭学生证，全年立减 20 元~去认证', 'blue/qing', web(site('student'))),
      communityActivity: entry('晒照有礼~在小程序里领取相框~去领取', 'sunny/le', IN_MINI_PROGRAM),
      bluePackage: tile('入职套餐~¥278起', 'cool/xiaotang', web(packageLink(701))),
      goldPackage: tile('大师一日~¥1598起', 'taupe/jia', web(packageLink(703))),
    },
    officialContent: [
      board('从一年级起~每年同一天，拍同一张', 'sunny/cheng', 1001),
      board('开学须知~带什么，穿什么', 'cool/qing', notice('开学须知~请穿深色有领上衣~电子版当天可取')),
      board('开学直播间~摄影师教你拍证件照', 'lilac/hua', LIVE),
      board('更多款式~在小程序里慢慢挑', 'peach/ying', IN_MINI_PROGRAM),
    ],
  }
}

// prettier-ignore
export function graduationSeason(): GraduationReply {
  const { common, prints, entry, tile, board, notice } = cardsOf('graduation', { print: '386x536', entry: '622x226', tile: '300x300' })
  return {
    ...common,
    graduationAnniversary: prints(1005, '学士服 blue/qing,dressed', '和室友 sunny/fei+hua,dressed', '白衬衫 red/rong', '拨穗 peach/xing,dressed'),
    exploreSelf: prints(1009, '书店 taupe/ayin', '天台 lilac/hua', '唱片 film/he', '麦田 sunny/shan'),
    jobAssistance: prints(1004, '经典灰 cool/xiaotang', '简历照 white/qian', '自然光 peach/ling', '工牌 blue/hao'),
    activityModule: {
      memberActivity: entry('毕业生礼包~入会就送加印券~去领取', 'sunny/hua,dressed', site('graduate')),
      retailActivity: entry('时光明信片~一年后寄到你手上~去预订', 'peach/qing', toast('明信片请到门店预订')),
      blueGraduationPackage: tile('好朋友~¥578起', 'film/fei+hua', web(packageLink(702))),
      goldGraduationPackage: tile('大师~¥1598起', 'taupe/jia', packageLink(703)),
    },
    bulletinBoard: [
      board('宿舍合影~四个人，一个都不少', 'sunny/fei+hua,dressed', 1006),
      board('校园快闪~这周到你的学校', 'blue/rong,dressed', site('campus')),
      board('借学士服~门店都已备好', 'lilac/xing,dressed', notice('借学士服~各学科的垂布都有~到店告诉化妆师即可')),
    ],
  }
}

// prettier-ignore
export function guofengSeason(): GuofengReply {
  const { common, prints, entry, board, tab, notice } = cardsOf('guofeng', { print: '343x476', entry: '750x240', tab: '168x52' })
  const style = (productModule: string, name: string, ...cards: string[]) =>
    ({ productModule, ...tab(name), productCards: prints(1009, ...cards.map(card => `${card},dressed`)) })
  return {
    ...common,
    tabList: tabList('拍摄攻略', '国风活动', '国风画卷'),
    shootingStrategy: [
      style('song', '宋韵', '点茶 cool/yi', '簪花 blush/hua', '听雨 film/shu'),
      style('ming', '明风', '上元 red/wan', '踏雪 white/fei', '游园 lilac/jia'),
      style('tang', '唐妆', '春宴 sunny/xiaotang', '双姝 peach/fei+hua', '望月 taupe/ling'),
    ],
    activityModule: [
      entry('汉服雅集~周末到店，免费试妆~去报名', 'blush/hua,dressed', web(site('hanfu'))),
      entry('团扇小礼~拍国风照，送手绘团扇~去看看', 'cool/shu,dressed', toast('团扇在取片时一并送上')),
      entry('妆造直播~看一支簪子怎么戴~去围观', 'peach/wan,dressed', LIVE),
    ],
    officialContent: [
      board('春山图~山色入衣', 'cool/yi,dressed', 1009),
      board('对弈图~与知己同框', 'taupe/fei+hua,dressed', 1006),
      board('衣冠小识~拍之前，读一读', 'blush/jia,dressed', notice('衣冠小识~服装与发饰由门店备好~妆造约需九十分钟')),
    ],
  }
}

// prettier-ignore
export function confessionSeason(): ConfessionReply {
  const { common, prints, entry, board, tab, notice } = cardsOf('confession', { print: '400x555', entry: '696x260', tab: '168x52', board: '668x720' })
  const hall = cardsOf('confession', { entry: '668x280' }).entry
  return {
    ...common,
    tabList: tabList('拍摄攻略', '活动手册', '情书展厅'),
    shootingStrategy: [
      { alias: 'inLove', ...tab('热恋'), cardList: prints(1008, '窗边 peach/qian+rong', '沙发 taupe/xiaotang+hao', '星期天 sunny/hua+he') },
      { alias: 'engaged', ...tab('备婚'), cardList: prints(1003, '经典红 red/shan+hao', '白衬衫 blush/wan+hao', '请柬照 lilac/jia+he') },
      { alias: 'married', ...tab('纪念日'), cardList: prints(1008, '第一年 cool/yi+hao', '第十年 film/ling+jiaming', '金婚 taupe/wenyu+jiaming') },
    ],
    activityModule: [{ cardList: [
      entry('代写情书~你说，我们写在照片背面~去写信', 'blush/wan+hao', site('letter')),
      entry('七夕礼盒~两个人来，带一盒回去~看礼盒', 'peach/qian+rong', notice('七夕礼盒~一只相框，两张明信片~拍摄当天在前台领取')),
      entry('一年一照~约好每年的今天~去约定', 'lilac/jia+he', web(site('couple'))),
    ] }],
    officialContent: [
      { cardList: [hall('七夕告白季~一百封情书，正在展出~去看展', 'red/shan+hao', site('hall'))] },
      { cardList: [
        board('见字如面~第一千天，还是想见你', 'peach/xiaotang+hao', 1008),
        board('余生请多指教~领证那天的白衬衫', 'blush/wan+hao', productLink(1003)),
        board('老来伴~情书写了四十年', 'taupe/wenyu+jiaming', 2002),
      ] },
    ],
  }
}

// prettier-ignore
export function princessSeason(): PrincessReply {
  const { common, prints, tab } = cardsOf('princess', { print: '312x529', tab: '375x94' })
  const look = (name: string, ...cards: string[]) =>
    ({ ...tab(name), modules: prints(productLink(1009), ...cards.map(card => `${card},dressed`)) })
  const princess = (name: string, ...imgTypeModules: ReturnType<typeof look>[]) => ({ ...tab(name, 'crowned'), imgTypeModules })
  return {
    ...common,
    shootingStrategy: [
      princess('月光', look('舞会', '新月 lilac/xiaotang', '满月 film/shu', '银河 blue/hua'), look('小公主', '晚安 lilac/ying', '星星糖 blush/le')),
      princess('森林', look('花冠', '晨雾 cool/fei', '小鹿 sunny/yi', '野莓 peach/wan'), look('姐妹', '野餐 cool/fei+hua', '萤火 taupe/yi+ling')),
      princess('海风', look('珍珠', '浪花 blue/jia', '贝壳 blush/qian'), look('远航', '灯塔 film/wan', '日出 peach/hua', '信风 blue/ling')),
    ],
    activityModule: {
      luckyDraw: { scriptUrl: site('luckyStar') },
      outsideStation: { scriptUrl: site('partyList'), eventName: 'princess_party_notice' },
    },
  }
}
