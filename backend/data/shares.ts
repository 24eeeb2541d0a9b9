import type { PhotoShareType } from '../../src/studio/photo/records'

/** Photos of one order that a customer shares with friends. */
export interface Share {
  id: string
  userId: number
  orderNo: string
  photoIds: number[]
  type: PhotoShareType
  phones: string[]
  /** Customers who saved them into their albums. */
  savedBy: number[]
}
