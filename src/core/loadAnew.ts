import { keepTrying } from './keepTrying'
import { session } from './session'

/** Reloads data after a change or a refusal. Never rejects, and tries again later if no answer came. */
export function loadAnew(load: () => Promise<unknown>) {
  const isOver = session.watchEnd()
  return keepTrying(async () => isOver() || load())
}
