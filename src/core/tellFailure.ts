import { ApiError } from './apiError'
import { toast } from './notices'

/** Shows why a call failed unless the customer has read it, and throws the failure again. */
export function tellFailure(failure: unknown): never {
  if (failure instanceof ApiError && !failure.shown) toast(failure.message)
  throw failure
}
