import { keepTrying } from './keepTrying'
import { session } from './session'

/** Reloads data after a successful change. A failure here does not make the change fail. */
export function loadAnew(load: () => Promise<unknown>) {
  const isOver = session.watchEnd()
  return keepTrying(async () => isOver() || load())
}
