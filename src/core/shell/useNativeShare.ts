import { onUnmounted } from 'vue'
import { type LivingPage, onPageHide, onPageShow, usePage } from '../navigation/stack'
import { settings } from '../settings'
import { shell } from './bridge'
import { callLaunchPage } from './contract'
import { share, showResult } from './share'

/** A card that opens the page in WeChat's mini program. */
interface PageCard {
  title: string
  imageUrl: string
  path: string
}

const BUTTON = 'sharePage'

const SHARE_ICON = `${settings.cdnRoot}/zeva-user-miniapp/assets/image/icons/share_icon.png`

export const DEFAULT_SHARE_PICTURE = `${settings.imageHost}/common/share-photo_mini.png`

/** The page that owns the current button, since the next page can set its own before this one removes it. */
let holder: LivingPage | undefined

/** Adds a share button to the native title bar while the page is visible. Does nothing in a browser. */
export function useNativeShare(card: () => PageCard) {
  if (!shell()) return
  const page = usePage()

  async function sharePage() {
    const { title, imageUrl: picture, path } = card()
    const { wechatAccountId, mobileSite: webAddress } = settings
    showResult(await share({ title, picture, path, wechatAccountId, webAddress }))
  }

  onPageShow(() => {
    holder = page
    window.onAppMessage = id => void (id === BUTTON && sharePage())
    void callLaunchPage('setHeaderIcon', {
      id: BUTTON,
      image: new URL(SHARE_ICON, location.href).href,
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
