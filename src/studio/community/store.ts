import { defineStore } from 'pinia'
import {
  addSearchWordApi,
  batchDeleteSearchApi,
  contentLikeApi,
  contentLikeCancelApi,
  getContentEnvConfigApi,
  getOfficialContentApi,
  getSearchContentApi,
  getSearchWordConfigApi,
  getTagListApi,
  type OfficialContent,
} from './api'
import type { ContentCard, ContentChange, SceneTag, SearchWord } from './records'

/** The post that is being written. */
const emptyForm = () => ({
  onum: '',
  title: '',
  content: '',
  tagList: [] as SceneTag[],
  imgList: [] as unknown[],
  contentId: undefined as number | undefined,
  /** 0 without an order, 1 with one, 99 changes a post. */
  type: 0 as 0 | 1 | 99,
})

export const useCommunity = defineStore('community', {
  state: () => ({
    tagList: [] as SceneTag[],
    officialContent: [] as OfficialContent[],
    defaultTipsContent: '',
    searchWordPrefix: '请输入',
    defaultSearchWord: '',
    ruleExplainImg: [] as string[],
    historySearchList: [] as SearchWord[],
    hotSearchList: [] as SearchWord[],
    publishForm: emptyForm(),
    /** A post just published, for the feed that shows next. */
    specialPublish: null as ContentCard | null,
    /** Changes of posts, for the lists that show next. */
    specialUpdate: [] as ContentChange[],
    contentEnvConfig: { env: '', tag: undefined as string | undefined, publishTitle: '', downPhotoTitle: '' },
  }),
  userFields: ['historySearchList', 'publishForm', 'specialPublish', 'specialUpdate'],

  actions: {
    async getSceneTag() {
      const config = await getTagListApi()
      this.searchWordPrefix = config.prefix
      this.tagList = config.tagList
      this.defaultTipsContent = config.defaultTipsContent
      this.defaultSearchWord = config.defaultSearchWord
      this.ruleExplainImg = config.ruleExplainImgList
    },
    async getOfficialContentList(tagId: number) {
      return (this.officialContent = await getOfficialContentApi(tagId))
    },
    async getSearchWordConfig() {
      const config = await getSearchWordConfigApi()
      this.searchWordPrefix = config.prefix
      this.defaultSearchWord = config.defaultSearchWord
      this.historySearchList = config.historySearch
      this.hotSearchList = config.hotSearch
    },
    async addSearchWord(word: string) {
      if (await addSearchWordApi(word)) await this.getSearchWordConfig()
    },
    async batchDeleteSearchWord(id: number | string) {
      if (await batchDeleteSearchApi([id])) await this.getSearchWordConfig()
    },
    getSearchContent({
      searchWord,
      ...params
    }: {
      searchWord: string
      sortType?: string
      page: number
      pageSize: number
    }) {
      return getSearchContentApi({ sortType: 'recommend', ...params, searchName: searchWord })
    },
    likeContent({ isLike, contentId }: { isLike: boolean; contentId: number }) {
      return isLike ? contentLikeCancelApi(contentId) : contentLikeApi(contentId)
    },
    /** Notes a change of a post; several changes of one post add up. */
    noteChange(change: ContentChange) {
      const earlier = this.specialUpdate.find(({ contentId }) => contentId === change.contentId)
      const others = this.specialUpdate.filter(({ contentId }) => contentId !== change.contentId)
      this.specialUpdate = [...others, { ...earlier, ...change }]
    },
    async getContentEnvConfig() {
      const reply = await getContentEnvConfigApi()
      const tags: Record<string, string> = {
        close_beta_period: 'new',
        open_beta_period: '',
        publicity_period: '',
      }
      this.contentEnvConfig = {
        env: reply.contentEnvironment,
        tag: tags[reply.contentEnvironment],
        publishTitle: reply.contentPublishStreamerTitle,
        downPhotoTitle: reply.downPhotoStreamerTitle,
      }
    },
  },
})
