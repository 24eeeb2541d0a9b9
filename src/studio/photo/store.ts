import { uniqBy } from 'es-toolkit'
import { defineStore } from 'pinia'
import { ignoreApiError } from '@/core/apiError'
import { latest } from '@/core/latest'
import type { PagedList } from '@/core/usePagedList'
import { deleteSharePhotoApi, getOrderPhotoApi, getPhotoAlbumApi } from './api'
import type { CutChoice, CutPhotoData } from './crop'
import { type AlbumEntry, albumIsWhole, type AlbumPaging, type Photo, type TakePhotoInfo } from './records'
import type { PosterTemplate } from './templates'

/** The photo for a poster, with the templates of its product. */
interface PosterPhoto {
  url: string
  thumb: string
  template?: PosterTemplate[]
  productId: number
  orderNum: string
  sizeData: string
}

/** Storage key: whether the album had photos on the last visit. */
export const HAS_PHOTOS = 'hasProfilePhotos'

const firstPage = (): AlbumPaging => ({
  page: 1,
  pageSize: 10,
  lastOrderReserveTime: '',
  total: 0,
  shareLastTime: '',
})

const fetchAlbumPage = latest(getPhotoAlbumApi)
let requestedPage = 1

export const usePhotos = defineStore('photo', {
  state: () => ({
    /** By order number. */
    photoMap: {} as Partial<Record<string, Photo[]>>,
    /** By product id. */
    photoTemplateMap: {} as Partial<Record<string, PosterTemplate[]>>,
    /** How the prints of the last loaded order are delivered. */
    takePhotoInfo: undefined as TakePhotoInfo | undefined,
    albumData: [] as AlbumEntry[],
    albumPageData: firstPage(),
    albumStatus: 'more' as PagedList<AlbumEntry>['status'],
    selectCutPhoto: undefined as CutChoice | undefined,
    cutPhotoData: undefined as CutPhotoData | undefined,
    currentPosterPhoto: undefined as PosterPhoto | undefined,
  }),
  snapshot: {
    restore: ['photoMap', 'selectCutPhoto', 'cutPhotoData'],
    drafts: ['selectCutPhoto', 'cutPhotoData'],
  },
  userFields: [
    'photoMap',
    'photoTemplateMap',
    'takePhotoInfo',
    'albumData',
    'albumPageData',
    'albumStatus',
    'selectCutPhoto',
    'cutPhotoData',
    'currentPosterPhoto',
  ],
  userStorage: [HAS_PHOTOS],

  getters: {
    orderPhotoList: state => (orderNum: string) => state.photoMap[orderNum] ?? [],
    onePhoto: state => (orderNum: string, photoId: number) =>
      state.photoMap[orderNum]?.find(photo => photo.photoId === photoId),
  },

  actions: {
    async getOrderPhotoByOrderNum(orderNum: string) {
      const { photos, templateMap, takePhotoInfo } = await getOrderPhotoApi(orderNum)
      this.photoMap[orderNum] = photos
      Object.assign(this.photoTemplateMap, templateMap)
      this.takePhotoInfo = takePhotoInfo
      return photos
    },

    /** The photos of an order, loaded on first use. */
    async ensurePhotos(orderNum: string) {
      const loaded = this.orderPhotoList(orderNum)
      return loaded.length ? loaded : this.getOrderPhotoByOrderNum(orderNum)
    },

    /** Loads a page of the album; the first one replaces it. `albumStatus` shows failures. */
    async getPhotoAlbumByPage(page = 1) {
      const before = page === 1 ? firstPage() : this.albumPageData
      const { pageSize, lastOrderReserveTime } = before
      requestedPage = page
      this.albumStatus = 'loading'
      try {
        const reply = await fetchAlbumPage({ page, pageSize, lastOrderReserveTime })
        if (!reply) return
        const { data, total } = reply
        this.albumData = uniqBy([...(page === 1 ? [] : this.albumData), ...data], entry => entry.orderNum)
        for (const { orderNum, photos } of data) this.photoMap[orderNum] = photos
        const last = data.at(-1)
        const shareLastTime = page === 1 ? reply.shareLastTime : before.shareLastTime
        this.albumPageData = last
          ? { page, pageSize, total, shareLastTime, lastOrderReserveTime: last.reserveTime }
          : before
        this.albumStatus = !last || albumIsWhole(this.albumPageData) ? 'end' : 'more'
      } catch (failure) {
        this.albumStatus = 'failed'
        ignoreApiError(failure)
      }
    },

    /** Loads the next page, or repeats the failed one. Does nothing while loading or at the end. */
    async moreOfAlbum() {
      if (this.albumStatus === 'failed')
        await this.getPhotoAlbumByPage(this.albumData.length ? requestedPage : 1)
      else if (this.albumStatus === 'more')
        await this.getPhotoAlbumByPage(this.albumData.length ? this.albumPageData.page + 1 : 1)
    },

    /** Deletes a friend's photos from the album. True on success. */
    async deleteSharedPhotos(orderNum: string) {
      try {
        const isDeleted = await deleteSharePhotoApi(orderNum)
        // at once, in case the reload fails
        if (isDeleted) this.albumData = this.albumData.filter(entry => entry.orderNum !== orderNum)
        return isDeleted
      } finally {
        // the photos may be deleted even if the answer was lost
        delete this.photoMap[orderNum]
        await this.getPhotoAlbumByPage(1)
      }
    },

    clearAlbum() {
      this.albumData = []
      this.albumPageData = firstPage()
      this.albumStatus = 'more'
    },
  },
})
