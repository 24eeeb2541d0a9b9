import { ask, shell } from '@/core/shell/bridge'
import type { GlobalRouter } from '@/core/shell/contract'

/** The phone's names for the app's features. */
const PERMISSIONS: Record<string, string | undefined> = {
  Camera: 'CAMERA',
  Geolocation: 'LOCATION',
  Record: 'RECORD',
  File: 'GALLERY',
  iBeacon: 'BLUETOOTH',
  Messaging: 'NOTIFICATION',
  Barcode: 'CAMERA',
  Storage: 'WRITE_EXTERNAL_STORAGE',
  Share: 'WRITE_EXTERNAL_STORAGE',
  Album: 'GALLERY',
}

/** Reads the permission without asking the customer for it. */
async function isAllowed(feature: string) {
  const native = shell()!
  const permission = PERMISSIONS[feature]
  if (!permission) return true
  const state = await native.permissionState(permission).catch(() => 'authorized')
  // iOS asks by itself on first use
  return state === 'authorized' || (state === 'undetermined' && !native.isAndroid)
}

export const checkPermission: GlobalRouter['checkPermission'] = async (feature, texts) => {
  const allowed = await isAllowed(feature)
  if (!allowed) void showPermissionDialog(texts)
  const answer = `window.resolveCheckPermission?.(${allowed})`
  // pages of other hosts cannot be called
  await Promise.allSettled(
    shell()!
      .webViews()
      .map(view => view.run(answer)),
  )
}

export const showPermissionDialog: GlobalRouter['showPermissionDialog'] = async texts => {
  const native = shell()!
  if (await ask(native, texts)) native.openAppSettings()
}
