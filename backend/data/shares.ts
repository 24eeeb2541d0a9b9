import type { PhotoShareType } from '../../src/studio/photo/records'

/** Photos of one order that somebody has offered to friends. */
export interface Share {
  id: string
  userId: number
  orderNo: string
  photoIds: number[]
  type: PhotoShareType
  phones: string[]
  /** The customers in whose albums it stands. */
  savedBy: number[]
}
