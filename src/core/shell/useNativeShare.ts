import { onUnmounted } from 'vue'
import { type LivingPage, onPageHide, onPageShow, usePage } from '../navigation/stack'
import { toast } from '../notices'
import { settings } from '../settings'
import { shell } from './bridge'
import { callLaunchPage } from './contract'

/** A page as a card that opens it in the WeChat mini program. */
export interface PageCard {
  title: string
  imageUrl: string
  path: string
}

const BUTTON = 'sharePage'

export const DEFAULT_SHARE_PICTURE = `${settings.imageHost}/common/share-photo_mini.png`

/** Whose button stands in the title bar. The next page may put up its own before this one is gone. */
let holder: LivingPage | undefined

/** Puts a share button into the native title bar while the page shows. In a browser there is none. */
export function useNativeShare(card: () => PageCard) {
  const native = shell()
  if (!native) return
  const page = usePage()

  async function share() {
    const { title, imageUrl, path } = card()
    try {
      await native!.share({
        title,
        picture: new URL(imageUrl, location.href).href,
        path,
        miniProgramId: settings.miniProgramIds.ZEVA,
        webAddress: settings.mobileSite,
      })
      toast('分享成功了哦～')
    } catch {
      toast('分享失败了哦～')
    }
  }

  onPageShow(() => {
    holder = page
    window.onAppMessage = id => void (id === BUTTON && share())
    void callLaunchPage('setHeaderIcon', {
      id: BUTTON,
      image: new URL(`${settings.imageHost}/icons/share_icon.png`, location.href).href,
      position: { top: '13px', right: '12px', width: '24px', height: '24px' },
    })
  })

  function remove() {
    if (holder !== page) return
    holder = undefined
    void callLaunchPage('removeHeaderIcon', [BUTTON])
  }
  onPageHide(remove)
  onUnmounted(remove)
}
