import { type ScanHandlers, shell } from './bridge'

/** Starts the phone's scanner over the page; the caller closes it. A plain browser has none, and fails. */
export function createBarcode(handlers: ScanHandlers) {
  const scanner = shell()?.startScanner(['QR', 'EAN13', 'EAN8'], handlers)
  if (!scanner) queueMicrotask(handlers.onerror)
  return scanner
}
