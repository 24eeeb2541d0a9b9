import { ApiError, Outdated } from './apiError'
import { toast } from './notices'

/** Shows why a call failed, also for the codes that the request layer keeps silent, and fails on. */
export function tellFailure(failure: unknown): never {
  if (failure instanceof ApiError && !(failure instanceof Outdated)) toast(failure.message)
  throw failure
}
