import { listOf } from '@/core/replies'
import { get } from '@/core/request'
import { parseRecord, type PopupReply } from './records'

// not in `api.ts`, because the home tab loads that at the start

export const getPopupConfigApi = (type: string) =>
  get<PopupReply[] | undefined>('/project_guide_domain/popup/popup/list', { type }).then(popups =>
    listOf(popups, handleFloatPopConfig),
  )

function handleFloatPopConfig({ jump = {}, reportInfo, ...popup }: PopupReply) {
  const { categoryId, liveId, ...target } = jump
  return {
    ...popup,
    ...target,
    pickProd: categoryId,
    showProd: categoryId,
    sphid: liveId,
    toPackageDetail: jump.type === 'package',
    toProdDetail: jump.type === 'category',
    sensorsData: parseRecord(reportInfo?.reportData),
  }
}
