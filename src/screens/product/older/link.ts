import { oneOf, type ParamsOf, text } from '@/core/navigation/params'
import { STORE_TYPES } from '@/studio/brands/records'

export const LINK_PARAMS = {
  pickPid: text,
  pid: text,
  showPid: text,
  sid: text,
  brand: oneOf(STORE_TYPES),
  storeId: text,
  isCrmLive: text,
}

/** In old links, this value means no store. */
const NO_STORE = '1'

export type Link = ReturnType<typeof readLink>

export const readLink = ({
  pickPid,
  pid,
  showPid,
  sid,
  brand,
  storeId,
  isCrmLive,
}: ParamsOf<typeof LINK_PARAMS>) => ({
  /** 0 without a category. */
  nodeId: Number(pickPid || pid || showPid || sid) || 0,
  brand,
  storeId: (storeId !== NO_STORE && Number(storeId)) || undefined,
  /** Opened from a live sale. Any value counts, even "0" and "false". */
  isCrmLive: !!isCrmLive,
})
