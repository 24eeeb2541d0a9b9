import { shell } from '@/core/shell/bridge'
import { storage } from '@/core/storage'

/** Plain text, as the earlier versions of the app left it on the phone. */
const KEY = 'hasShownPopup'

/** Apple wants the consent before anything else; it stays on the phone. */
export function needsConsent() {
  const native = shell()
  return !!native && !native.isAndroid && !storage.getText(KEY)
}

export const keepConsent = () => storage.setText(KEY, 'true')
