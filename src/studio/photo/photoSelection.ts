/** The selected photos and the rules for selecting more. */
export interface PhotoSelection {
  selectedPhotoIds: readonly number[]
  /** The order of the selected photos. */
  selectOrderNum?: string
  isMultiple: boolean
  max: number
  canPublish: boolean
}

/** A blocked photo is dimmed: it can be viewed, but not selected. */
export function isBlocked(
  order: { orderNum: string; isCouldShare?: boolean },
  photoId: number,
  { selectedPhotoIds, selectOrderNum, isMultiple, max, canPublish }: PhotoSelection,
) {
  const isSelectedOrder = order.orderNum === selectOrderNum
  const isPublished = canPublish && order.isCouldShare === false
  if (isPublished && !isSelectedOrder) return true
  if (selectedPhotoIds.includes(photoId)) return false
  return isSelectedOrder && isMultiple ? selectedPhotoIds.length >= max : selectedPhotoIds.length > 0
}
