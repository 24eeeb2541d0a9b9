import type { BarcodeKind, ScanHandlers } from '@/core/shell/bridge'
import { RECHARGE_CODES } from '../../backend/data/rechargeCodes'
import { add, type FramedView } from './webView'

/** Replaces the camera: the text can be typed or selected. */
export function openScanner(view: FramedView, [kind]: BarcodeKind[], { onmarked, onerror }: ScanHandlers) {
  const element = add('form', 'view scanner', view.element)
  element.ariaLabel = 'Scanner'
  const field = Object.assign(add('input', '', element), { placeholder: 'What the camera reads' })
  add('button', '', element).textContent = 'Read'
  element.onsubmit = event => {
    event.preventDefault()
    onmarked(kind, field.value)
  }

  const addButton = (textContent: string, onclick: () => void) =>
    Object.assign(add('button', '', element), { type: 'button', textContent, onclick })
  for (const { code } of RECHARGE_CODES) addButton(code, () => onmarked(kind, code))
  addButton('Fail', onerror)

  const close = () => element.remove()
  view.element.querySelector('iframe')?.addEventListener('load', close, { once: true })
  return { close }
}
