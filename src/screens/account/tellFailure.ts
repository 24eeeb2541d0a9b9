import { ApiError, Outdated } from '@/core/apiError'
import { toast } from '@/core/notices'

/** Shows why a call failed, also for the codes that the request layer keeps silent, and fails on. */
export function tellFailure(failure: unknown): never {
  if (failure instanceof ApiError && !(failure instanceof Outdated)) toast(failure.message)
  throw failure
}
