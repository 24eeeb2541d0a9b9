import type { Feedback } from '../../src/studio/faq/api'
import type { Evaluation, SubmittedAnswer } from '../../src/studio/survey/records'

/** Answers and messages that customers have sent. */
export const createInbox = () => ({
  feedback: [] as { userId: number; content: string }[],
  unsolved: [] as Feedback[],
  /** By order number. */
  questionnaires: new Map<string, SubmittedAnswer[]>(),
  ticketRatings: [] as Evaluation[],
})
