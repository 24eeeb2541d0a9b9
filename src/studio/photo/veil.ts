/** What is chosen so far, and by which rules. */
export interface Choosing {
  selectedPhotoIds: readonly number[]
  /** The order to which the chosen photos belong. */
  selectOrderNum?: string
  isMultiple: boolean
  max: number
  canPublish: boolean
}

/** Whether a photo lies under the veil, where it can be looked at but not chosen. */
export function isBlocked(
  order: { orderNum: string; isCouldShare?: boolean },
  photoId: number,
  { selectedPhotoIds, selectOrderNum, isMultiple, max, canPublish }: Choosing,
) {
  const isSelectedOrder = order.orderNum === selectOrderNum
  const isPublished = canPublish && order.isCouldShare === false
  if (isPublished && !isSelectedOrder) return true
  if (selectedPhotoIds.includes(photoId)) return false
  return isSelectedOrder && isMultiple ? selectedPhotoIds.length >= max : selectedPhotoIds.length > 0
}
