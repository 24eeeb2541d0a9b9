import { ApiError } from './apiError'
import { toast } from './notices'

/** For `catch`: shows the message if the request layer has not, and throws the error again. */
export function tellFailure(failure: unknown): never {
  if (failure instanceof ApiError && !failure.shown) toast(failure.message)
  throw failure
}
