import { unlessLeft } from '@/core/navigation/presence'
import { withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { share, showResult } from '@/core/shell/share'
import { DEFAULT_SHARE_PICTURE } from '@/core/shell/useNativeShare'
import { useExclusive } from '@/core/useExclusive'
import { createShareRecordApi } from '@/studio/photo/api'
import type { PhotoShareType, SharePhotoOrder } from '@/studio/photo/records'

const INVITATION = '共享我的青禾映相册照片给你~ 点击查看，保存至你的相册。'

/** `create` saves which photos are shared, and returns true on success. `send` sends the link to a friend. */
export function usePhotoShare() {
  let shareId = ''

  const { run: create } = useExclusive(
    async (photos: SharePhotoOrder, type: PhotoShareType = 'normal', phones: string[] = []) => {
      shareId = await unlessLeft(withLoading('加载中', () => createShareRecordApi(photos, type, phones)))
      return true
    },
  )

  const { run: send } = useExclusive(async () => {
    const id = encodeURIComponent(shareId)
    const ending = await share({
      title: INVITATION,
      content: INVITATION,
      picture: DEFAULT_SHARE_PICTURE,
      wechatAccountId: settings.wechatAccountId,
      path: `/pagesB/profile/album/saveToAlbum/index?id=${id}`,
      webAddress: `${settings.mobileSite}#/album/receive/${id}`,
    })
    showResult(ending)
  })

  return { create, send }
}
