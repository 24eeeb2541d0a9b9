import { ignoreApiError, isSilence } from '@/core/apiError'
import { toast, withLoading } from '@/core/notices'
import { useUser } from './store'

/** Changes the customer's own data behind the overlay: true when it worked. */
export async function saveUser(fields: Record<string, unknown>, type: 'info' | 'tag' = 'info') {
  try {
    await withLoading('', () => useUser().changeUserInfo({ ...fields, type }))
    return true
  } catch (failure) {
    ignoreApiError(failure)
    // a refusal has been shown with its reason
    if (isSilence(failure)) toast('抱歉，系统繁忙！')
    return false
  }
}
