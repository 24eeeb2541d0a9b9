import { compact } from 'es-toolkit'
import { listOf } from '@/core/replies'
import type { Action } from '../links/records'

/** A configured picture. `title` and `content` are for analytics. */
export interface Card {
  img: string
  title?: string
  content?: string | number
  action?: Action
}

export interface GroupTab {
  name: string
  selectedImgUrl?: string
  unselectedImgUrl?: string
}

export interface SampleGroup extends GroupTab {
  key?: string
  cards: Card[]
  /** The tab of the upper level, if there are two. Groups of one tab share this object. */
  parent?: GroupTab
}

/** Filters a feed by products. */
export interface Character {
  key: string
  name: string
  productIds: number[]
}

export interface SeasonConfig {
  activityName: string
  /** The campaign's tag in the community. Without it there is no feed. */
  tagId?: number
  categories: { name: string; characters: Character[] }[]
  /** Labels of the section bar. */
  sections: string[]
  groups: SampleGroup[]
  entries: Card[]
  packages: Card[]
  board: Card[]
  /** The picture above the love letters. */
  hall?: Card
  luckyDraw?: Action
  outsideStation?: Action
  /** The notice that customers can subscribe to. */
  noticeEvent?: string
}

export interface CardReply {
  imgUrl?: string
  name?: string
  key?: string
  type?: string
  brand?: string
  categoryId?: number
  productId?: number
  action?: Action
  scriptUrl?: string
}

interface SeasonReply {
  shareTitle?: string
  shareImg?: string
  activityName?: string
  tabList?: { key: string; name: string }[]
  userContent?: {
    tagId?: number | string
    categories?: { name: string; characters?: { name: string; productIds?: number[] }[] }[]
  }
}

type ProductModuleReply = GroupTab & { productModule: string; productCards?: CardReply[] }

export interface SchoolReply extends SeasonReply {
  shootingStrategy?: ProductModuleReply[]
  activityModule?: Partial<
    Record<'studentActivity' | 'communityActivity' | 'bluePackage' | 'goldPackage', CardReply>
  >
  officialContent?: CardReply[]
}

export interface GraduationReply extends SeasonReply {
  graduationAnniversary?: CardReply[]
  exploreSelf?: CardReply[]
  jobAssistance?: CardReply[]
  activityModule?: Partial<
    Record<'memberActivity' | 'retailActivity' | 'blueGraduationPackage' | 'goldGraduationPackage', CardReply>
  >
  bulletinBoard?: CardReply[]
}

export interface GuofengReply extends SeasonReply {
  shootingStrategy?: ProductModuleReply[]
  activityModule?: CardReply[]
  officialContent?: CardReply[]
}

export interface ConfessionReply extends SeasonReply {
  shootingStrategy?: (GroupTab & { alias?: string; cardList?: CardReply[] })[]
  activityModule?: { cardList?: CardReply[] }[]
  officialContent?: { cardList?: CardReply[] }[]
}

export interface PrincessReply extends SeasonReply {
  shootingStrategy?: (GroupTab & { imgTypeModules?: (GroupTab & { modules?: CardReply[] })[] })[]
  activityModule?: { luckyDraw?: CardReply; outsideStation?: CardReply & { eventName?: string } }
}

const webPage = (content?: string): Action | undefined => (content ? { type: 'jump_h5', content } : undefined)
const withScriptAction = (card: CardReply): CardReply => ({
  ...card,
  action: card.action ?? webPage(card.scriptUrl),
})

const toProduct = ({ imgUrl = '', brand, categoryId, productId, action }: CardReply): Card => ({
  img: imgUrl,
  title: brand,
  content: categoryId || productId,
  action,
})
const toEntry = ({ imgUrl = '', name, key, type, action }: CardReply): Card => ({
  img: imgUrl,
  title: name || key || type,
  content: action?.content,
  action,
})
const toNamed = (card: CardReply): Card => ({ ...toEntry(card), content: card.name })
const toLinkedEntry = (card: CardReply) => toEntry(withScriptAction(card))

const toTab = ({ name, selectedImgUrl, unselectedImgUrl }: GroupTab) => ({
  name,
  selectedImgUrl,
  unselectedImgUrl,
})
/** Leaves out empty tabs. */
const withCards = (groups: SampleGroup[]) => groups.filter(({ cards }) => cards.length)

/** The part that all campaigns share. An empty reply gives a page with empty sections. */
export function toSeason({ activityName = '', tabList, userContent }: SeasonReply = {}): SeasonConfig {
  let characters = 0
  return {
    activityName,
    tagId: Number(userContent?.tagId) || undefined,
    categories: listOf(userContent?.categories, category => ({
      name: category.name,
      characters: listOf(category.characters, ({ name, productIds = [] }) => ({
        key: String(++characters),
        name,
        productIds,
      })),
    })),
    sections: listOf(tabList, ({ name }) => name),
    groups: [],
    entries: [],
    packages: [],
    board: [],
  }
}

export function toSchool(reply: SchoolReply = {}): SeasonConfig {
  const { studentActivity, communityActivity, bluePackage, goldPackage } = reply.activityModule ?? {}
  return {
    ...toSeason(reply),
    groups: listOf(reply.shootingStrategy, ({ productModule, name, productCards }) => ({
      key: productModule,
      name,
      cards: listOf(productCards, toProduct),
    })),
    entries: compact([studentActivity, communityActivity]).map(toEntry),
    packages: compact([bluePackage, goldPackage]).map(toEntry),
    board: listOf(reply.officialContent, toProduct),
  }
}

export function toGraduation(reply: GraduationReply = {}): SeasonConfig {
  const offers = reply.activityModule ?? {}
  return {
    ...toSeason(reply),
    groups: [
      { name: '毕业纪念', cards: listOf(reply.graduationAnniversary, toProduct) },
      { name: '探索自我', cards: listOf(reply.exploreSelf, toProduct) },
      { name: '求职助力', cards: listOf(reply.jobAssistance, toProduct) },
    ],
    entries: compact([offers.memberActivity, offers.retailActivity]).map(toLinkedEntry),
    packages: compact([offers.blueGraduationPackage, offers.goldGraduationPackage]).map(toLinkedEntry),
    board: listOf(reply.bulletinBoard, card => toProduct(withScriptAction(card))),
  }
}

export const toGuofeng = (reply: GuofengReply = {}): SeasonConfig => ({
  ...toSeason(reply),
  groups: withCards(
    listOf(reply.shootingStrategy, group => ({
      ...toTab(group),
      cards: listOf(group.productCards, toNamed),
    })),
  ),
  entries: listOf(reply.activityModule, toEntry),
  board: listOf(reply.officialContent, toProduct),
})

export function toConfession(reply: ConfessionReply = {}): SeasonConfig {
  const [hall, board] = reply.officialContent ?? []
  return {
    ...toSeason(reply),
    groups: withCards(
      listOf(reply.shootingStrategy, group => ({ ...toTab(group), cards: listOf(group.cardList, toEntry) })),
    ),
    entries: listOf(reply.activityModule?.[0]?.cardList, toLinkedEntry),
    hall: listOf(hall?.cardList, toLinkedEntry).at(0),
    board: listOf(board?.cardList, toLinkedEntry),
  }
}

export function toPrincess(reply: PrincessReply = {}): SeasonConfig {
  const { luckyDraw, outsideStation } = reply.activityModule ?? {}
  const groups = listOf(reply.shootingStrategy, princess => {
    const parent = toTab(princess)
    return listOf(princess.imgTypeModules, look => ({
      ...toTab(look),
      parent,
      cards: listOf(look.modules, card => ({ ...toNamed(card), action: webPage(card.scriptUrl) })),
    }))
  })
  return {
    ...toSeason(reply),
    groups: withCards(groups.flat()),
    luckyDraw: webPage(luckyDraw?.scriptUrl),
    outsideStation: webPage(outsideStation?.scriptUrl),
    noticeEvent: outsideStation?.eventName,
  }
}
