import { shallowRef } from 'vue'
import { onAndroid } from './host'
import { storage } from './storage'

/** Plain text, as the earlier versions of the app left it on the phone. */
const KEY = 'hasShownPopup'

/** Apple wants it from the app that the phone carries, not from the web site. */
const isAsked = !!import.meta.env.VITE_PACKAGE_VERSION && !onAndroid

/** The customer has not agreed yet that their data leave the phone. */
export const lacksConsent = shallowRef(isAsked && !storage.getText(KEY))

let settle = () => {}
/** Whatever tells others about the customer waits for this: their place, analytics, advertising. */
export const consentGiven = new Promise<void>(resolve => (settle = resolve))
if (!lacksConsent.value) settle()

/** The answer stays on the phone. */
export function giveConsent() {
  storage.setText(KEY, 'true')
  lacksConsent.value = false
  settle()
}
