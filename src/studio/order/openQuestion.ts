import { ignoreApiError } from '@/core/apiError'
import { silently } from '@/core/request'
import { tellFailure } from '@/core/tellFailure'
import { checkServiceConfirmApi, nps2StatusApi, npsStatusApi } from './api'

/** The rating, its short form, or only the confirmation that the service is complete. */
export type Question = 'rating' | 'shortRating' | 'service'

/** What the customer has to answer before they get the photos of an order, if anything. */
export async function openQuestion(orderNum: string): Promise<Question | undefined> {
  const rule = nps2StatusApi(orderNum)
  // not always needed, but asked at the same time, so that the photos come sooner
  const isRated = silently(() => npsStatusApi(orderNum))
  const unconfirmed = silently(() => checkServiceConfirmApi(orderNum))
  for (const reply of [isRated, unconfirmed]) reply.catch(ignoreApiError)

  const { hitGrayRuleType: isShort, hitGrayRuleActionType: isDue } = await rule
  if (isShort && isDue) return 'shortRating'
  if (!isShort && !(await isRated.catch(tellFailure))) return 'rating'
  return (await unconfirmed.catch(tellFailure)).length ? 'service' : undefined
}
