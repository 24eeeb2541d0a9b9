import { keepTrying } from './keepTrying'
import { session } from './session'

/** Loads what a finished change of the customer has altered. The change is a success whatever becomes of this. */
export function loadAnew(load: () => Promise<unknown>) {
  const isOver = session.note()
  return keepTrying(async () => isOver() || load())
}
