import { shallowRef } from 'vue'
import { onAndroid } from './host'
import { storage } from './storage'

/** A plain text and not a timed record, for compatibility with earlier versions. */
const KEY = 'hasShownPopup'

/** Only for the iOS app; Apple does not require it from web sites. */
const isAsked = !!import.meta.env.VITE_PACKAGE_VERSION && !onAndroid

/** True until the customer agrees that data leave the phone. */
export const lacksConsent = shallowRef(isAsked && !storage.getText(KEY))

let settle = () => {}
/** Await it before sending location, analytics or advertising data. */
export const consentGiven = new Promise<void>(resolve => (settle = resolve))
if (!lacksConsent.value) settle()

export function giveConsent() {
  storage.setText(KEY, 'true')
  lacksConsent.value = false
  settle()
}
