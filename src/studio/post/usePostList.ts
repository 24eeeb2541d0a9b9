import { uniqBy } from 'es-toolkit'
import { computed, reactive, shallowRef, watch } from 'vue'
import { usePagedList } from '@/core/usePagedList'
import type { ContentCard, ContentChange } from '../community/records'
import { onPostChange } from '../community/store'
import { useUser } from '../user/store'
import { loadImage, preLoadImg } from './cover'

type FetchPage = (params: {
  page: number
  pageSize: number
}) => Promise<{ list: ContentCard[]; total: number }>

interface Options {
  /** False when the page itself asks for the first load. */
  immediate?: boolean
  /** Whether a post still belongs here after a change. */
  keeps?: (post: ContentCard) => boolean
}

/** Posts, ten at a time, with their covers measured. It follows every change of a post, wherever it was made. */
export function usePostList(fetchPage: FetchPage, { immediate = true, keeps = () => true }: Options = {}) {
  /** All that it has heard of: a page that was on its way meanwhile does not know of them. */
  const changes: ContentChange[] = []
  const newPosts = shallowRef<ContentCard[]>([])
  let isInUse = false

  function afterChange(posts: ContentCard[], { isDelete, ...change }: ContentChange) {
    return posts.flatMap(post => {
      if (post.contentId !== change.contentId) return [post]
      const changed = { ...post, ...change }
      return isDelete || !keeps(changed) ? [] : [changed]
    })
  }

  const list = usePagedList<ContentCard>(
    async params => {
      isInUse = true
      const known = changes.length
      const { list, total } = await fetchPage(params)
      const measured = await preLoadImg(list)
      return { list: changes.slice(known).reduce(afterChange, measured), total }
    },
    { pageSize: 10, key: 'contentId', immediate },
  )
  const items = computed(() => uniqBy([...newPosts.value, ...list.items], post => post.contentId))

  function apply(change: ContentChange) {
    changes.push(change)
    newPosts.value = afterChange(newPosts.value, change)
    const post = list.items.find(({ contentId }) => contentId === change.contentId)
    if (!post) return
    const [changed] = afterChange([post], change)
    if (changed) list.replace(changed)
    else list.remove(post)
  }

  onPostChange(async change => {
    apply(change)
    const post = change.coverImg && items.value.find(({ contentId }) => contentId === change.contentId)
    if (!post) return
    const { contentId, imgWidth, imgHeight } = await loadImage(post)
    apply({ contentId, imgWidth, imgHeight })
  })

  // A guest's hearts are all empty. The id also tells of the silent logins, which `refreshData` does not.
  const user = useUser()
  watch(
    () => user.isLoggedIn && user.base.id,
    id => id && isInUse && list.refresh(),
  )

  return reactive({
    items,
    status: computed(() => list.status),
    isEmpty: computed(() => list.isEmpty && !items.value.length),
    more: list.more,
    refresh: list.refresh,
    /** From the beginning; the old posts stay until the new ones are there. */
    async reload() {
      await list.reload()
      if (list.status !== 'failed') newPosts.value = []
    },
    /** Empties it for a new query. */
    clear() {
      isInUse = false
      newPosts.value = []
      list.clear()
    },
    /** Puts a post first that the back end may not list yet. */
    async putFirst(post: ContentCard) {
      const measured = await loadImage(post)
      newPosts.value = [measured, ...newPosts.value]
    },
  })
}
