import { shell } from '@/core/shell/bridge'

/** Plain text, as the earlier versions of the app left it on the phone. */
const KEY = 'hasShownPopup'

/** Apple wants the consent before anything else; it stays on the phone. */
export function needsConsent() {
  const native = shell()
  return !!native && !native.isAndroid && !localStorage.getItem(KEY)
}

export const keepConsent = () => localStorage.setItem(KEY, 'true')
