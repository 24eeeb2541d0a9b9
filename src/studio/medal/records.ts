import { listOf } from '@/core/replies'

export interface Medal {
  medalId: number
  recordId: number
  sort: number
  name: string
  status: string
  type: string
  isLight: boolean
  parentId: number
  parentType: string
  count: number
  receiveTime: string
  text: string
  description: string
  defaultImg: string
  lightImg: string
  jump?: unknown
  reward?: unknown
  needs?: unknown
}

export interface MedalReply extends Omit<
  Medal,
  'description' | 'defaultImg' | 'lightImg' | 'jump' | 'reward' | 'needs'
> {
  content: {
    description: string
    unlitMedalImg: string
    medalImg: string
    jump?: unknown
    reward?: unknown
    needs?: unknown
  }
  children?: MedalReply[]
}

export const toMedal = ({ content, children: _, ...medal }: MedalReply): Medal => ({
  ...medal,
  description: content.description,
  defaultImg: content.unlitMedalImg,
  lightImg: content.medalImg,
  jump: content.jump,
  reward: content.reward,
  needs: content.needs,
})

/** A medal with the medals that it is made of. */
export const toMedalDetail = (reply: MedalReply): Medal & { child?: Medal[] } => ({
  ...toMedal(reply),
  ...(reply.children?.length && { child: listOf(reply.children, toMedal) }),
})

export interface MedalGroupReply {
  medals?: MedalReply[]
  sort: number
  name: string
  status: string
}
