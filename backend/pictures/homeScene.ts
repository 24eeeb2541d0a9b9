import { drawScene } from './scene'

/** The app's own pictures for the home tab, by file name: "backdrop/people/shape/title". */
const SCENES = new Map(
  Object.entries({
    home_fix: 'none/rong/figure',
    home_takePhoto: 'none/wenxing/figure',
    'home-giftCard': 'blush/shan/avatar',
    home_business: 'blue/hao/avatar',
    home_brand_blue: 'cool/xiaotang+hao/banner/青禾映~仪式生活',
    home_brand_gold: 'taupe/jia/banner/青禾映大师~艺术美学',
    home_brand_family: 'peach/wan+ying+xue/banner/青禾映家庭~家庭记忆',
    home_brand_new_kids: 'sunny/dan+cheng/banner/青禾映儿童~成长每刻',
    home_brand_lab: 'film/qing+xing/banner/青禾映LAB~创新灵感',
    home_brand_dorvek: 'blush/wan+hao/banner/澜序婚纱~爱情见证',
    home_brand_studio: 'lilac/fei/banner/澜序写真~质感画报',
    small_brand_blue: 'none/xiaotang/figure',
    small_brand_gold: 'none/jia/figure',
    small_brand_family: 'none/wan/figure',
    small_brand_new_kids: 'none/dan/figure',
    small_brand_lab: 'none/qing/figure',
    small_brand_dorvek: 'none/hao/figure',
    small_brand_studio: 'none/fei/figure',
  }),
)

/** The presentation for companies, from top to bottom. */
const COMPANY_SLICES = [
  'cool/hao+hua/banner/一起工作的人~值得一张好合影',
  'cool/ling+hao+hua/wide',
  'film/jia/banner/统一的形象照~同一束光，同一块背景',
  'film/jia+he/wide',
  'taupe/rong+qing/banner/上门拍摄~会议室就是影棚',
  'taupe/rong+qing+xing/wide',
  'blue/ayin/banner/证件照~一天拍完整个部门',
  'blue/ayin+rong/wide',
  'peach/fei+hua/banner/年会与团建~笑得比工位上开心',
  'peach/fei+hua+qian/wide',
  'lilac/qian/banner/礼品卡~送给每一位同事',
  'lilac/qian+yi/wide',
]

export function drawHomeScene(folder: string, name: string) {
  const slice = folder === 'business' && COMPANY_SLICES[(Number(name) - 1) % COMPANY_SLICES.length]
  const [backdrop, people, shape, title] = (slice || SCENES.get(name))?.split('/') ?? []
  return people ? drawScene({ backdrop, people: people.split('+'), shape, title }) : undefined
}
