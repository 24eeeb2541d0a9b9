import { storage } from '../storage'
import { ask, type DialogTexts, type Shell, shell } from './bridge'
import { callLaunchPage } from './contract'

type Feature = 'Geolocation' | 'Album' | 'Camera' | 'File'

const texts = (title: string, content: string, confirm: string, cancel: string): DialogTexts => ({
  title,
  content,
  confirm,
  cancel,
})

/**
 * For each feature: the Android permission, the explanation before asking, and the message when it is denied.
 */
const FEATURES: Record<Feature, { android: string; explanation: DialogTexts; refusal: DialogTexts }> = {
  Geolocation: {
    android: 'android.permission.ACCESS_FINE_LOCATION',
    explanation: texts(
      '定位服务授权',
      '青禾映照相馆App需要获取您的位置，用于为您推送附近门店',
      '允许',
      '不允许',
    ),
    refusal: texts(
      '定位服务未开启',
      '若您想启用定位服务,请在系统设置中开启青禾映照相馆定位权限',
      '开启',
      '取消',
    ),
  },
  Album: {
    android: 'android.permission.READ_EXTERNAL_STORAGE',
    explanation: texts(
      '存储授权',
      '青禾映照相馆App需要您授权存储空间权限，以将图片文件保存至手机',
      '允许',
      '不允许',
    ),
    refusal: texts(
      '相册服务未开启',
      '若您想保存照片至相册,请在系统设置中开启青禾映照相馆相册权限',
      '开启',
      '取消',
    ),
  },
  Camera: {
    android: 'android.permission.CAMERA',
    explanation: texts('相机授权', '青禾映照相馆App需要使用相机权限，用于扫描礼品卡', '允许', '不允许'),
    refusal: texts('无法使用相机', '若您想使用相机,请在系统设置中开启青禾映照相馆相机权限', '开启', '取消'),
  },
  File: {
    android: 'android.permission.READ_EXTERNAL_STORAGE',
    explanation: texts(
      '读取存储授权',
      '青禾映照相馆App需要您授权读取存储空间权限，以更换头像',
      '允许',
      '不允许',
    ),
    refusal: texts('无法读取存储', '若您想更换头像,请在系统设置中开启读取存储权限', '开启', '取消'),
  },
}

/** Whether the app can use a feature of the phone. Always true in a browser, which asks by itself. */
export async function checkPermission(
  feature: Feature,
  dialog = FEATURES[feature].refusal,
): Promise<boolean> {
  const bridge = shell()
  if (!bridge) return true
  if (bridge.isAndroid) return checkOnAndroid(bridge, feature)

  return new Promise(resolve => {
    window.resolveCheckPermission = resolve
    void callLaunchPage('checkPermission', feature, dialog)
  })
}

/**
 * Android requires an explanation before the system's dialog. The answer is stored as plain text under the
 * permission's name.
 */
async function checkOnAndroid(bridge: Shell, feature: Feature) {
  const { android, explanation, refusal } = FEATURES[feature]
  const earlier = storage.getText(android)
  if (earlier !== 'true') {
    const agreed = await ask(bridge, earlier ? refusal : explanation)
    storage.setText(android, String(agreed))
    if (!agreed) return false
  }
  const granted = await bridge.requestPermission(android)
  if (!granted) void callLaunchPage('showPermissionDialog', refusal)
  return granted
}

const SYSTEM_NAMES = {
  Camera: 'CAMERA',
  Geolocation: 'LOCATION',
  Record: 'RECORD',
  File: 'WRITE_EXTERNAL_STORAGE',
  iBeacon: 'BLUETOOTH',
  Messaging: 'NOTIFICATION',
  Barcode: 'CAMERA',
  Storage: 'WRITE_EXTERNAL_STORAGE',
  Share: 'WRITE_EXTERNAL_STORAGE',
  Album: 'READ_EXTERNAL_STORAGE',
}

/** Asks the system without an explanation. Rejects with the state if the permission is denied. */
export async function requestPermission(feature: keyof typeof SYSTEM_NAMES) {
  const bridge = shell()
  if (!bridge) throw new Error('the shell is not ready')
  const state = await bridge.askFor(SYSTEM_NAMES[feature])
  if (state === 'authorized') return state
  if (feature in FEATURES) void callLaunchPage('showPermissionDialog', FEATURES[feature as Feature].refusal)
  throw new Error(state)
}
