import { createEventHook } from '@vueuse/core'
import { defineStore } from 'pinia'
import { unlessLeft } from '@/core/navigation/presence'
import type { Paging } from '@/core/replies'
import { latestOf } from '@/core/snapshot'
import {
  addSearchWordApi,
  batchDeleteSearchApi,
  contentLikeApi,
  contentLikeCancelApi,
  getContentDetail,
  getContentEnvConfigApi,
  getSearchContentApi,
  getSearchWordConfigApi,
  getTagListApi,
} from './api'
import {
  emptyForm,
  type Post,
  type PostChange,
  type PublishForm,
  type SceneTag,
  type SearchWord,
  toEditForm,
} from './records'

const changes = createEventHook<PostChange>()

/** Listens to changes, likes and deletions of posts, as long as the calling component exists. */
export const onPostChange = changes.on

export const useCommunity = defineStore('community', {
  state: () => ({
    tagList: [] as SceneTag[],
    defaultTipsContent: '',
    searchWordPrefix: '请输入',
    defaultSearchWord: '',
    ruleExplainImg: [] as string[],
    historySearchList: [] as SearchWord[],
    hotSearchList: [] as SearchWord[],
    publishForm: emptyForm(),
    /** A new post that the feed still has to show. */
    specialPublish: null as Post | null,
    contentEnvConfig: { env: '', tag: undefined as string | undefined, publishTitle: '', downPhotoTitle: '' },
  }),
  userFields: ['historySearchList', 'publishForm', 'specialPublish'],
  // so that a half-written post survives when the phone closes the app
  snapshot: { restore: ['publishForm'], drafts: ['publishForm'] },

  actions: {
    async getSceneTag() {
      const config = await getTagListApi()
      this.searchWordPrefix = config.prefix
      this.tagList = config.tagList
      this.defaultTipsContent = config.defaultTipsContent
      this.defaultSearchWord = config.defaultSearchWord
      this.ruleExplainImg = config.ruleExplainImgList
    },
    async ensureTags() {
      if (!this.tagList.length) await this.getSceneTag()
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
      if (!(await batchDeleteSearchApi([id]))) return
      this.historySearchList = this.historySearchList.filter(word => word.id !== id)
      await this.getSearchWordConfig()
    },
    getSearchContent({ searchWord, ...params }: Paging & { searchWord: string; sortType?: string }) {
      return getSearchContentApi({ sortType: 'recommend', ...params, searchName: searchWord })
    },
    toggleLike({ isLike, contentId }: { isLike: boolean; contentId: number }) {
      return isLike ? contentLikeCancelApi(contentId) : contentLikeApi(contentId)
    },
    /** Fills the publish form with what any tab has left half-written. */
    restoreForm() {
      this.publishForm = (latestOf('community')?.publishForm as PublishForm | undefined) ?? emptyForm()
    },
    /** Fills the publish form with an existing post. */
    async editPost(contentId: number) {
      this.publishForm = toEditForm(contentId, await unlessLeft(getContentDetail(contentId)))
    },
    /** Updates the post on all open pages. */
    noteChange(change: PostChange) {
      void changes.trigger(change)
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
