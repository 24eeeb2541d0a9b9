import { gotNoReply, ignoreApiError, isRefusal } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import { presence } from '@/core/navigation/presence'
import { toast, withLoading } from '@/core/notices'
import { untilKnown } from '@/core/untilKnown'
import { useUser } from './store'

/** Saves the customer's data behind the overlay. True on success. */
export async function saveUser(fields: Record<string, unknown>, type: 'info' | 'tag' = 'info') {
  const user = useUser()
  const isHere = presence()
  const change = () => user.changeUserInfo({ ...fields, type })
  async function hasArrived() {
    const saved: Record<string, unknown> = { ...(await user.getUserInfo()) }
    return Object.keys(fields).every(field => saved[field] === fields[field])
  }
  try {
    await withLoading('', type === 'info' ? () => untilKnown('account', change, hasArrived) : change)
    return true
  } catch (failure) {
    ignoreApiError(failure)
    // the reason of a refusal was already shown
    if (gotNoReply(failure) && isHere()) toast('抱歉，系统繁忙！')
    // the birthday can have been set on another phone
    if (isRefusal(failure)) void loadAnew(user.getUserInfo)
    return false
  }
}
