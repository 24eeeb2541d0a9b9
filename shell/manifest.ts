import { version } from '../package.json'
import { STAND_IN } from './standIn/address'

/** Settings of the deployment, see `.env.example`. */
const { env } = process
const settings = {
  slogan: env.SHELL_SLOGAN || '好好看看现在的自己',
  serviceAgreement: env.SHELL_SERVICE_AGREEMENT || `${STAND_IN}/#/protocol`,
  privacyPolicy: env.SHELL_PRIVACY_POLICY || `${STAND_IN}/#/privacyAgreement`,
  sharedInformation: env.SHELL_SHARED_INFORMATION || `${STAND_IN}/#/thirdPartyList`,
  splashAdvertisement: { appId: env.SHELL_SPLASH_APP_ID || '', adId: env.SHELL_SPLASH_AD_ID || '' },
  vivoPushId: env.SHELL_VIVO_PUSH_ID || '',
}

const NAME = '青禾映照相馆'
const link = (address: string, text: string) => `<a href="${address}">《${text}》</a>`
const service = link(settings.serviceAgreement, '青禾映服务协议')
const privacy = link(settings.privacyPolicy, '青禾映隐私政策')
const shared = link(settings.sharedInformation, '第三方共享个人信息清单')

/** Android shows this before the first start. After a refusal, it asks once more. */
const privacyPrompt = {
  prompt: 'template',
  title: '个人信息保护指引',
  message: [
    `欢迎使用${NAME}！我们将通过${service}和${privacy}，帮助您了解我们为您提供的服务，以及收集、处理个人信息的方式。`,
    '1.基于您的授权，我们会获取您的位置信息，用于为您推荐附近门店。您有权拒绝或取消授权。',
    `2.未经您同意，我们不会与第三方共享您的信息。经您同意后，数据分析、地图、验证码和对象存储服务将会获取设备信息和位置信息，详情可见${shared}。`,
    `为了向您展示、推荐更符合您偏好的信息，${NAME}将会收集您的个人信息用于个性化推荐。`,
    '您可前往我的-设置-隐私设置-个性化推荐进行关闭。',
    '点击“同意“按钮代表您已同意上述协议及内容。',
  ].join('<br/>'),
  buttonAccept: '同意',
  buttonRefuse: '不同意',
  second: {
    title: '服务协议及隐私保护',
    message: `需同意${privacy}、${service}后，我们才能继续为您提供完整服务。如您不同意，很遗憾，您将无法使用${NAME}。`,
    buttonAccept: '同意并继续',
    buttonRefuse: '暂不使用',
  },
}

const permission = (description: string) => ({ description })

/**
 * App stores only take a package with a higher code. `PACKAGE` counts the packages of one version. Like the last part
 * of the version, it goes up to 9.
 */
const PACKAGE = 5
const [major, minor, patch] = version.split('.').map(Number)

/** Configuration of the shell's runtime. */
export const manifest = {
  id: 'AQ7K3Z9R1',
  name: NAME,
  version: { name: version, code: major * 10000 + minor * 100 + patch * 10 + PACKAGE },
  description: `${NAME}，${settings.slogan}`,
  icons: { '72': 'icon.png' },
  launch_path: 'launch.html',
  error_path: 'error.html',
  permissions: {
    File: permission('青禾映照相馆App需要访问您的相册，以更换头像'),
    Storage: permission('青禾映照相馆App需要访问您的相册，用于保存图片'),
    Camera: permission('青禾映照相馆App需要使用相机权限，用于扫描礼品卡'),
    Geolocation: permission('青禾映照相馆app需要获取您的位置，用于为您推送附近门店'),
    Barcode: permission('Barcode'),
    Share: permission('微信分享'),
    Navigator: permission('浏览器信息'),
    Gallery: permission('系统相册'),
  },
  screenOrientation: ['portrait-primary'],
  mode: 'normal',
  channel: '',
  /** Without a tab bar at the bottom */
  launchView: { bottom: '0px' },
  swipeClosesWindows: true,
  tellsOfDeniedPermissions: true,
  splash: { closesByItself: true, showsWaiting: true },
  splashAdvertisement: { ...settings.splashAdvertisement, fullScreen: false },
  privacy: privacyPrompt,
  push: { supplier: { vivo: { appid: settings.vivoPushId }, xiaomi: {}, huawei: {}, oppo: {} } },
}
