/**
 * What differs from one deployment to the next. Each value can be set in the environment at build time;
 * without it, the app talks to the stand-in back end that serves it.
 */
const env = import.meta.env

const list = (value: string | undefined, otherwise: string[]) =>
  value ? value.split(',').map(entry => entry.trim()) : otherwise

export const settings = {
  /** The two interchangeable main gateways. */
  mainGateways: list(env.VITE_MAIN_GATEWAYS, ['/gateway-1/', '/gateway-2/']),
  businessGateway: env.VITE_BUSINESS_GATEWAY || '/business/',

  /** Cuts photos to size; its calls begin with this address. */
  cropService: env.VITE_CROP_SERVICE || `${location.origin}/crop/algo/031/`,

  /** Turns an error code into the text that the customer sees. */
  errorTextService: env.VITE_ERROR_TEXT_SERVICE || '/error-texts',
  errorTextAppKey: env.VITE_ERROR_TEXT_APP_KEY || '',

  /** Collects the analytics events. */
  analyticsCollector: env.VITE_ANALYTICS_COLLECTOR || '/analytics/sa?project=default',
  /** Collects errors and failed calls. */
  monitor: env.VITE_MONITOR || '/monitor',
  monitorProject: env.VITE_MONITOR_PROJECT || '',
  reservationErrorPrefix: env.VITE_RESERVATION_ERROR_PREFIX || 'reservation-error',

  /** Hosts that may receive the login token in an address, compared as a whole. */
  ownHosts: list(env.VITE_OWN_HOSTS, ['localhost', '127.0.0.1']),
  /** Where the app lives on the web: share links and old theme pages stand below it. */
  mobileSite: env.VITE_MOBILE_SITE || '/',
  /** The sister studio's web site, which wants to know the customer's city. */
  studioSiteHost: env.VITE_STUDIO_SITE_HOST || 'studio.localhost',
  /** Opens a page of a mini program from a browser. */
  urlSchemePage: env.VITE_URL_SCHEME_PAGE || '/mini-program/#/wxUrlScheme',

  /** The app's picture folder on the CDN. */
  imageHost: env.VITE_IMAGE_HOST || '/pictures/app',
  watermark: env.VITE_WATERMARK || '/pictures/watermark/blue.png',
  watermarkGold: env.VITE_WATERMARK_GOLD || '/pictures/watermark/gold.png',

  /** Word that the native shell's web views add to their user agent. */
  shellMarker: env.VITE_SHELL_MARKER || 'QingheyingShell',

  /** Scripts that the apps around a web view want the page to load. */
  hostScripts: {
    alipay: list(env.VITE_ALIPAY_SCRIPTS, []),
    douyin: list(env.VITE_DOUYIN_SCRIPTS, []),
    xiaohongshu: list(env.VITE_XIAOHONGSHU_SCRIPTS, []),
  },

  /** Mini programs of the house, by the name under which the app knows them. */
  miniProgramIds: {
    ZEVA: env.VITE_APPID_ZEVA || 'wx-zeva',
    FAMILY: env.VITE_APPID_FAMILY || 'wx-family',
    TINDRASHOU: env.VITE_APPID_TINDRASHOU || 'wx-tindrashou',
    JILAN: env.VITE_APPID_JILAN || 'wx-jilan',
    DORVEK: env.VITE_APPID_DORVEK || 'wx-dorvek',
    YOUZAN: env.VITE_APPID_YOUZAN || 'wx-youzan',
    DORVEK_STUDIO: env.VITE_APPID_DORVEK_STUDIO || 'wx-dorvek-studio',
    PICTURE_ONLINE: env.VITE_APPID_PICTURE_ONLINE || 'wx-picture-online',
  },
  /** Links with a ticket of their own, for the two that the URL-scheme page does not know. */
  youzanLink: env.VITE_YOUZAN_LINK || 'weixin://dl/business/?t=youzan',
  dorvekStudioLink: env.VITE_DORVEK_STUDIO_LINK || 'weixin://dl/business/?t=studio',

  /** The partner of the co-branded campaign, as its page's title names them. */
  partnerName: env.VITE_PARTNER_NAME || '',

  hotline: env.VITE_HOTLINE || '400-000-0000',
}
