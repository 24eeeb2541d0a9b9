import { Refusal } from './reply'

type Data = Record<string, unknown>

/** Selects one of several simultaneous calls to the same path, by the data that were sent. */
type Condition = (data: Data) => boolean

interface Failure {
  message?: string
  code?: number | string
  /** Breaks the connection in place of an answer. */
  hangUp?: boolean
  only?: Condition
}

interface Hold {
  call: string
  only: Condition
  arrive: () => void
  released: Promise<void>
}

/** Failures planned by a test. Each affects only the next matching call. */
export function createPlannedFailures() {
  const failures: { call: string; only: Condition; failure: Refusal | 'hangUp' }[] = []
  const holds: Hold[] = []
  const postponed: Hold[] = []
  const lostReplies: string[] = []

  /** Refuses the next matching call without carrying it out. */
  function failOnce(call: string, { message = '服务繁忙', code, hangUp, only = () => true }: Failure = {}) {
    failures.push({ call, only, failure: hangUp ? 'hangUp' : new Refusal(message, code) })
  }

  /** Carries out the next matching call, but loses the reply. */
  const loseReply = (call: string) => void lostReplies.push(call)

  /**
   * Delays the reply to the next matching call until `release()`. `arrived` resolves when the back end has
   * received the call.
   */
  const hold = (call: string, only?: Condition) => addHold(holds, call, only)

  /** Like `hold`, but carries out the call only after `release()`, when the app may have given up on it. */
  const postpone = (call: string, only?: Condition) => addHold(postponed, call, only)

  const take = (call: string, data: Data) => ({
    failure: takeFirst(failures, plan => plan.call === call && plan.only(data))?.failure,
    losesReply: !!takeFirst(lostReplies, planned => planned === call),
    held: takeFirst(holds, plan => plan.call === call && plan.only(data)),
    postponed: takeFirst(postponed, plan => plan.call === call && plan.only(data)),
  })

  /** The calls of planned failures that have not happened. */
  const missed = () => [...failures.map(({ call }) => call), ...lostReplies]

  return { failOnce, loseReply, hold, postpone, take, missed }
}

function addHold(holds: Hold[], call: string, only: Condition = () => true) {
  let arrive!: () => void
  let release!: () => void
  const arrived = new Promise<void>(resolve => (arrive = resolve))
  holds.push({ call, only, arrive, released: new Promise(resolve => (release = resolve)) })
  return { arrived, release }
}

function takeFirst<T>(list: T[], fits: (item: T) => boolean) {
  const index = list.findIndex(fits)
  return index < 0 ? undefined : list.splice(index, 1)[0]
}
