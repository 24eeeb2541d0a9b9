import { gotNoReply, ignoreApiError } from '@/core/apiError'
import { toast, withLoading } from '@/core/notices'
import { useUser } from './store'

/** Saves the customer's data behind the overlay. True on success. */
export async function saveUser(fields: Record<string, unknown>, type: 'info' | 'tag' = 'info') {
  try {
    await withLoading('', () => useUser().changeUserInfo({ ...fields, type }))
    return true
  } catch (failure) {
    ignoreApiError(failure)
    // the reason of a refusal was already shown
    if (gotNoReply(failure)) toast('抱歉，系统繁忙！')
    return false
  }
}
