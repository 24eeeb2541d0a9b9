import type { NpsAnswers } from './api'
import { BEST_RATING, type RATING_TEXTS } from './vocabulary'

type RatedItem = Exclude<keyof typeof RATING_TEXTS, 'styleConsultant'>

/** Stars from 1 to 5. */
export type Scores = Partial<Record<RatedItem, number>>

export interface RatingFlags {
  /** The photos were viewed online, so the consultant is rated in detail. */
  isFinishOnlinePhoto?: boolean
  /** Trial retouching was done, so the photos are rated. */
  isBigOrderTrialRepair?: boolean
}

const STAFF: RatedItem[] = ['reception', 'dresser', 'photographer', 'retoucher']
const OF_CONSULTANT: RatedItem[] = ['retoucherCommunication', 'retoucherResponse']

/** Ratings below the best need a reason. */
export const wantsDetails = (stars = 0) => stars > 0 && stars < BEST_RATING

/** The rows of the rating sheet. All are required. */
export function askedItems(scores: Scores, flags: RatingFlags): RatedItem[] {
  if (!wantsDetails(scores.main)) return ['main']
  return [
    'main',
    ...STAFF,
    ...(flags.isBigOrderTrialRepair ? (['photoSatisfaction'] as const) : []),
    ...(flags.isFinishOnlinePhoto && wantsDetails(scores.retoucher) ? OF_CONSULTANT : []),
  ]
}

/**
 * The answers in the back end's format: two points per star, and 0 for questions that do not apply. The best
 * overall rating also counts for its details. Undefined while a row is empty.
 */
export function npsPayload(
  scores: Scores,
  flags: RatingFlags,
): Omit<NpsAnswers, 'npsNote' | 'isShare'> | undefined {
  const asked = askedItems(scores, flags)
  if (asked.some(item => !scores[item])) return
  const points = (item: RatedItem) => 2 * (asked.includes(item) ? scores[item]! : BEST_RATING)
  return {
    npsAll: points('main'),
    npsReceptionist: points('reception'),
    npsCameraman: points('photographer'),
    npsDresser: points('dresser'),
    npsRetoucher: points('retoucher'),
    retoucherCommunication: flags.isFinishOnlinePhoto ? points('retoucherCommunication') : 0,
    retoucherResponse: flags.isFinishOnlinePhoto ? points('retoucherResponse') : 0,
    photoSatisfaction: flags.isBigOrderTrialRepair ? points('photoSatisfaction') : 0,
  }
}
