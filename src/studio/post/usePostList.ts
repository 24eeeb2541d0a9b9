import { takeWhile, uniqBy } from 'es-toolkit'
import { computed, reactive, shallowRef, watch } from 'vue'
import type { Paging } from '@/core/replies'
import { usePagedList } from '@/core/usePagedList'
import type { Post, PostChange } from '../community/records'
import { onPostChange } from '../community/store'
import { useUser } from '../user/store'
import { coverSize, loadImage, preLoadImg } from './cover'

type FetchPage = (paging: Paging) => Promise<{ list: Post[]; total: number }>

interface Options {
  /** False to load only on `reload`. */
  immediate?: boolean
  /** Whether a changed post stays in the list. */
  keeps?: (post: Post) => boolean
}

/**
 * A list of posts in pages of ten, with measured covers. It reflects changes to posts made on other pages.
 */
export function usePostList(fetchPage: FetchPage, { immediate = true, keeps = () => true }: Options = {}) {
  /** Also applied to pages that were requested before the change. */
  const changes: PostChange[] = []
  const newPosts = shallowRef<Post[]>([])
  let isInUse = false

  function afterChange(posts: Post[], { isDelete, ...change }: PostChange) {
    return posts.flatMap(post => {
      if (post.contentId !== change.contentId) return [post]
      const changed = { ...post, ...change }
      return isDelete || !keeps(changed) ? [] : [changed]
    })
  }

  const list = usePagedList<Post>(
    async params => {
      isInUse = true
      const known = changes.length
      const { list, total } = await fetchPage(params)
      // the posts on the screen stay until the new ones can be shown at once
      if (items.value.length) await preLoadImg(list)
      return { list: changes.slice(known).reduce(afterChange, list), total }
    },
    { pageSize: 10, key: 'contentId', immediate },
  )
  const posts = computed(() => uniqBy([...newPosts.value, ...list.items], post => post.contentId))
  watch(posts, preLoadImg)
  /** The first posts appear one after the other, as soon as their covers are measured, so that no card moves. */
  const items = computed(() => takeWhile(posts.value, post => !!coverSize(post)))

  function apply(change: PostChange) {
    changes.push(change)
    newPosts.value = afterChange(newPosts.value, change)
    const post = list.items.find(({ contentId }) => contentId === change.contentId)
    if (!post) return
    const [changed] = afterChange([post], change)
    if (changed) list.replace(changed)
    else list.remove(post)
  }

  onPostChange(async change => {
    const post = posts.value.find(({ contentId }) => contentId === change.contentId)
    if (post && change.coverImg) await loadImage({ ...post, ...change })
    apply(change)
  })

  // Likes depend on the customer. Watch the id, since `refreshData` does not cover silent logins.
  const user = useUser()
  watch(
    () => user.isLoggedIn && user.base.id,
    id => id && isInUse && list.refresh(),
  )

  return reactive({
    items,
    status: computed(() => (items.value.length < posts.value.length ? 'loading' : list.status)),
    isEmpty: computed(() => list.isEmpty && !posts.value.length),
    more: list.more,
    refresh: list.refresh,
    /** Reloads from the first page, and keeps the old posts until then. */
    async reload() {
      await list.reload()
      if (list.status !== 'failed') newPosts.value = []
    },
    /** Empties the list for a new query. */
    clear() {
      isInUse = false
      newPosts.value = []
      list.clear()
    },
    /** Adds a new post at the top, in case the back end does not list it yet. */
    async putFirst(post: Post) {
      await loadImage(post)
      newPosts.value = [post, ...newPosts.value]
    },
  })
}
