import { onUnmounted } from 'vue'
import { type LivingPage, onPageHide, onPageShow, usePage } from '../navigation/stack'
import { settings } from '../settings'
import { shell } from './bridge'
import { callLaunchPage } from './contract'
import { share, tellEnding } from './share'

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
  if (!shell()) return
  const page = usePage()

  async function sharePage() {
    const { title, imageUrl: picture, path } = card()
    const { miniProgramIds, mobileSite: webAddress } = settings
    tellEnding(await share({ title, picture, path, miniProgramId: miniProgramIds.ZEVA, webAddress }))
  }

  onPageShow(() => {
    holder = page
    window.onAppMessage = id => void (id === BUTTON && sharePage())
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
