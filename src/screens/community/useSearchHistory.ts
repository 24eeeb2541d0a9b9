import { computed, shallowRef } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { onPageShow } from '@/core/navigation/stack'
import { randomId } from '@/core/random'
import { storage } from '@/core/storage'
import type { SearchWord } from '@/studio/community/records'
import { useCommunity } from '@/studio/community/store'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { useUser } from '@/studio/user/store'

const KEY = 'communitySearchHistory'
const MOST_WORDS = 10

/** The search history, stored by the back end for customers and on the phone for visitors. */
export function useSearchHistory() {
  const community = useCommunity()
  const user = useUser()
  const linkLogin = useLinkLogin()
  onPageShow(() => linkLogin().then(community.getSearchWordConfig).catch(ignoreApiError))

  const guestWords = shallowRef(storage.get<SearchWord[]>(KEY) ?? [])
  const saveGuestWords = (words: SearchWord[]) => storage.set(KEY, (guestWords.value = words))

  function add(content: string) {
    if (user.isLoggedIn) return void community.addSearchWord(content).catch(ignoreApiError)
    const others = guestWords.value.filter(word => word.content !== content)
    saveGuestWords([{ content, id: randomId(8) }, ...others].slice(0, MOST_WORDS))
  }

  function remove({ id }: SearchWord) {
    if (user.isLoggedIn) community.batchDeleteSearchWord(id).catch(ignoreApiError)
    else saveGuestWords(guestWords.value.filter(word => word.id !== id))
  }

  return {
    words: computed(() => (user.isLoggedIn ? community.historySearchList : guestWords.value)),
    add,
    remove,
  }
}
