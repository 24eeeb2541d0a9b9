import { Refusal } from './reply'

type Data = Record<string, unknown>

/** Picks among calls of one path, where several leave together. */
type Only = (data: Data) => boolean

interface Failure {
  message?: string
  code?: number | string
  /** The call arrives, and the connection breaks in place of a refusal. */
  hangUp?: boolean
  only?: Only
}

interface Hold {
  call: string
  only: Only
  arrive: () => void
  released: Promise<void>
}

/** What a test has planned to go wrong. Each plan meets one call, the next that fits. */
export function createMishaps() {
  const failures: { call: string; only: Only; failure: Refusal | 'hangUp' }[] = []
  const holds: Hold[] = []
  const lostReplies: string[] = []

  /** Refuses the next such call, which so changes nothing; the one after it is answered as ever. */
  function failOnce(call: string, { message = '服务繁忙', code, hangUp, only = () => true }: Failure = {}) {
    failures.push({ call, only, failure: hangUp ? 'hangUp' : new Refusal(message, code) })
  }

  /** The next such call is carried out, and its caller never learns how it went. */
  const loseReply = (call: string) => void lostReplies.push(call)

  /** The reply to the next such call is worked out when it has `arrived`, and sent at the `release()`. */
  function hold(call: string, only: Only = () => true) {
    let arrive!: () => void
    let release!: () => void
    const arrived = new Promise<void>(resolve => (arrive = resolve))
    holds.push({ call, only, arrive, released: new Promise(resolve => (release = resolve)) })
    return { arrived, release }
  }

  /** What is planned for a call that arrives. */
  const take = (call: string, data: Data) => ({
    failure: takeFirst(failures, plan => plan.call === call && plan.only(data))?.failure,
    losesReply: !!takeFirst(lostReplies, planned => planned === call),
    held: takeFirst(holds, plan => plan.call === call && plan.only(data)),
  })

  /** Calls that were to fail and never came: the test did not try what it meant to. */
  const missed = () => [...failures.map(({ call }) => call), ...lostReplies]

  return { failOnce, loseReply, hold, take, missed }
}

function takeFirst<T>(list: T[], fits: (item: T) => boolean) {
  const index = list.findIndex(fits)
  return index < 0 ? undefined : list.splice(index, 1)[0]
}
