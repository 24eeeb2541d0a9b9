import { type ScanHandlers, shell } from './bridge'

/** Opens the phone's scanner over the page; the caller closes it. In a browser, it calls `onerror`. */
export function createBarcode(handlers: ScanHandlers) {
  const scanner = shell()?.startScanner(['QR', 'EAN13', 'EAN8'], handlers)
  if (!scanner) queueMicrotask(handlers.onerror)
  return scanner
}
