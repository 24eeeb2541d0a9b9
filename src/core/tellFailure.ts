import { ApiError } from './apiError'
import { toast } from './notices'

/**
 * For `catch`: shows the message if the request layer has not, and throws the error again. Without an answer, the
 * message asks for another try, so it is only shown on the page that made the call.
 */
export function tellFailure(failure: unknown): never {
  if (failure instanceof ApiError && !failure.shown && (failure.refused || failure.isHere()))
    toast(failure.message)
  throw failure
}
