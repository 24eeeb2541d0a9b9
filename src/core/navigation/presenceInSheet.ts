import { watchClosings } from './layers'
import { presence } from './presence'

/** Like `presence`, but also false when the customer has gone back inside a sheet or closed it. */
export function presenceInSheet() {
  const isHere = presence()
  const hasClosed = watchClosings()
  return () => isHere() && !hasClosed()
}
