import type { Feedback } from '../../src/studio/faq/api'
import type { Evaluation, SubmittedAnswer } from '../../src/studio/survey/records'

/** What customers have told the house. */
export const createInbox = () => ({
  feedback: [] as { userId: number; content: string }[],
  unsolved: [] as Feedback[],
  /** By the number of their order. */
  questionnaires: new Map<string, SubmittedAnswer[]>(),
  ticketRatings: [] as Evaluation[],
})
