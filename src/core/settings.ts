/** Settings of the deployment, see `.env.example`. Defaults use the stand-in back end on the same host. */

/** The stand-in's host. Only needed by an app that runs from files. */
const standIn = import.meta.env.VITE_STAND_IN || ''

const list = (value: string | undefined, otherwise: string[]) =>
  value ? value.split(/[\s,，]+/).filter(Boolean) : otherwise

// folders work with and without "/" at the end
const withoutSlash = (address: string) => address.replace(/\/+$/, '')
const withSlash = (address: string) => `${withoutSlash(address)}/`

const imageHost = withoutSlash(import.meta.env.VITE_IMAGE_HOST || `${standIn}/pictures/app`)

/** Ids of products. The stand-in's own one is left out once a real gateway is set. */
const products = (value: string | undefined, ids: string, ofStandIn: string) =>
  list(value, [...ids.split(','), ...(import.meta.env.VITE_MAIN_GATEWAYS ? [] : [ofStandIn])])

export const settings = {
  /** Two interchangeable hosts. */
  mainGateways: list(import.meta.env.VITE_MAIN_GATEWAYS, [
    `${standIn}/gateway-1`,
    `${standIn}/gateway-2`,
  ]).map(withSlash),
  businessGateway: withSlash(import.meta.env.VITE_BUSINESS_GATEWAY || `${standIn}/business`),

  /** The beginning of all calls to the crop service. */
  cropService: import.meta.env.VITE_CROP_SERVICE || `${standIn || location.origin}/crop/algo/031/`,

  /** Returns the text for an error code. */
  errorTextService: import.meta.env.VITE_ERROR_TEXT_SERVICE || `${standIn}/error-texts`,
  errorTextAppKey: import.meta.env.VITE_ERROR_TEXT_APP_KEY || '',

  /** Receives analytics events. */
  analyticsCollector: import.meta.env.VITE_ANALYTICS_COLLECTOR || `${standIn}/analytics/sa?project=default`,
  /** Receives errors and failed calls. */
  monitor: import.meta.env.VITE_MONITOR || `${standIn}/monitor`,
  monitorProject: import.meta.env.VITE_MONITOR_PROJECT || '',
  reservationErrorPrefix: import.meta.env.VITE_RESERVATION_ERROR_PREFIX || 'reservation-error',

  /** Exact names of the hosts that may receive the login token in an address. */
  ownHosts: list(import.meta.env.VITE_OWN_HOSTS, ['localhost', '127.0.0.1']).map(entry =>
    // some are written as addresses
    entry.replace(/^https?:\/\/|[:/].*/g, ''),
  ),
  /** The app's public address, for share links and old theme pages. */
  mobileSite: withSlash(import.meta.env.VITE_MOBILE_SITE || standIn),
  /** The sister studio's web site, which needs the customer's city. */
  studioSite: import.meta.env.VITE_STUDIO_SITE || `${standIn}/studio-site/`,
  /** The company's mobile web site, which also links to the pages for companies. */
  officialSite: import.meta.env.VITE_OFFICIAL_SITE || `${standIn}/official/`,
  /** Shared pages such as terms and licences. */
  commonSite: withoutSlash(import.meta.env.VITE_COMMON_SITE || `${standIn}/common-site`),
  /** Pages of campaigns and companies. */
  marketingSite: import.meta.env.VITE_MARKETING_SITE || `${standIn}/crm-v2/`,
  /** The name of the couples' programme on that site, and its page for birthday wishes. */
  coupleProgramme: import.meta.env.VITE_COUPLE_PROGRAMME || '一年一照',
  birthdayPage: import.meta.env.VITE_BIRTHDAY_PAGE || `${standIn}/crm-birthday/index.html#/`,
  /** The web page that crops a photo. */
  cropPage: import.meta.env.VITE_CROP_PAGE || `${standIn}/crop/`,
  /** Opens a place on a map. "{longitude}" and similar placeholders are replaced. */
  mapService:
    import.meta.env.VITE_MAP_SERVICE ||
    `${standIn}/map/?name={name}&latitude={latitude}&longitude={longitude}`,
  /** A static map around a place. */
  mapPicture:
    import.meta.env.VITE_MAP_PICTURE || `${standIn}/pictures/map/{longitude},{latitude}/streets.png`,
  /** Its width in degrees of longitude. */
  mapPictureSpan: Number(import.meta.env.VITE_MAP_PICTURE_SPAN || 0.02),
  /** The coupon page of the sister service for retouching, and its campaign code. */
  tindraCouponPage: import.meta.env.VITE_TINDRA_COUPON_PAGE || `${standIn}/tindra/coupon`,
  tindraCouponCode: import.meta.env.VITE_TINDRA_COUPON_CODE || 'QINGHE',
  /** Opens a page of a mini program from a browser. */
  urlSchemePage: import.meta.env.VITE_URL_SCHEME_PAGE || `${standIn}/mini-program/#/wxUrlScheme`,

  /** The captcha service's script, and the app's id there. */
  captchaScript: import.meta.env.VITE_CAPTCHA_SCRIPT || `${standIn}/captcha.js`,
  captchaId: import.meta.env.VITE_CAPTCHA_ID || '',
  /**
   * The carriers' SDK, which confirms the phone's own number. Without it, customers always get an SMS code.
   */
  oneTapScript: import.meta.env.VITE_ONE_TAP_SCRIPT || '',
  oneTapId: import.meta.env.VITE_ONE_TAP_ID || '',

  /** For picture paths from the back end. */
  cdnRoot: withoutSlash(import.meta.env.VITE_CDN_ROOT || `${standIn}/pictures`),
  /** The app's picture folder on the CDN. */
  imageHost,
  /** Icons of the tab bar. The shell's package has its own copy. */
  tabIcons: `${imageHost}/tabbar`,
  /** The folder for large pictures. */
  largeImageHost: withoutSlash(import.meta.env.VITE_LARGE_IMAGE_HOST || `${standIn}/pictures/large`),
  /** Shown on the invoice form. */
  invoiceTipsPicture: import.meta.env.VITE_INVOICE_TIPS_PICTURE || `${standIn}/pictures/app/invoice/tips.png`,
  /** Receives uploaded pictures. */
  uploadUrl: import.meta.env.VITE_QN_UPLOAD_URL || `${standIn}/upload`,
  /** CDN folders with customers' photos. */
  uploadSites: list(import.meta.env.VITE_UPLOAD_SITES, [`${standIn}/pictures/upload/`]),
  /** The folder of animated photos, and the products that have them. */
  gifHost: withSlash(import.meta.env.VITE_GIF_HOST || `${standIn}/pictures/algo/effgif`),
  gifProducts: products(
    import.meta.env.VITE_GIF_PRODUCTS,
    '102830,102833,102836,102839,102842,102845',
    '100702',
  ),
  /** Products whose photos offer birthday wishes. */
  birthdayProducts: products(
    import.meta.env.VITE_BIRTHDAY_PRODUCTS,
    '94245,94248,96911,96914,96917,96932,96936,96940,94251,94255,96920,96924,96928',
    '100702',
  ),
  watermark: import.meta.env.VITE_WATERMARK || `${standIn}/pictures/watermark/blue.png`,
  watermarkGold: import.meta.env.VITE_WATERMARK_GOLD || `${standIn}/pictures/watermark/gold.png`,

  /** Part of the user agent in the native shell. */
  shellMarker: import.meta.env.VITE_SHELL_MARKER || 'QingheyingShell',
  /** The file with the newest version, and the folder with all packages. */
  versionFile: import.meta.env.VITE_VERSION_FILE ?? `${standIn}/packages/version.json`,
  packages: withoutSlash(import.meta.env.VITE_PACKAGES ?? `${standIn}/packages`),

  /** Scripts required by the apps that show this one in a web view. */
  hostScripts: {
    wechat: list(import.meta.env.VITE_WECHAT_SCRIPTS, []),
    alipay: list(import.meta.env.VITE_ALIPAY_SCRIPTS, []),
    douyin: list(import.meta.env.VITE_DOUYIN_SCRIPTS, []),
    xiaohongshu: list(import.meta.env.VITE_XIAOHONGSHU_SCRIPTS, []),
  },

  /** Ids of our own mini programs. */
  miniProgramIds: {
    ZEVA: import.meta.env.VITE_APPID_ZEVA || 'wx-zeva',
    FAMILY: import.meta.env.VITE_APPID_FAMILY || 'wx-family',
    TINDRASHOU: import.meta.env.VITE_APPID_TINDRASHOU || 'wx-tindrashou',
    JILAN: import.meta.env.VITE_APPID_JILAN || 'wx-jilan',
    DORVEK: import.meta.env.VITE_APPID_DORVEK || 'wx-dorvek',
    YOUZAN: import.meta.env.VITE_APPID_YOUZAN || 'wx-youzan',
    DORVEK_STUDIO: import.meta.env.VITE_APPID_DORVEK_STUDIO || 'wx-dorvek-studio',
    PICTURE_ONLINE: import.meta.env.VITE_APPID_PICTURE_ONLINE || 'wx-picture-online',
  },
  /** The account of our own mini program at WeChat, for cards that open it. */
  wechatAccountId: import.meta.env.VITE_WECHAT_ACCOUNT_ID || 'gh_zeva',
  /** Links for the two mini programs that the URL-scheme page does not support. */
  youzanLink: import.meta.env.VITE_YOUZAN_LINK || 'weixin://dl/business/?t=youzan',
  dorvekStudioLink: import.meta.env.VITE_DORVEK_STUDIO_LINK || 'weixin://dl/business/?t=studio',

  /** The company that runs the app, for licences. */
  operator: {
    name: import.meta.env.VITE_OPERATOR_NAME || '青禾映摄影有限公司（示例）',
    creditCode: import.meta.env.VITE_OPERATOR_CREDIT_CODE || '000000000000000000（示例）',
    icpNumber: import.meta.env.VITE_OPERATOR_ICP_NUMBER || 'ICP备00000000号（示例）',
  },

  /** WeChat's payment mini program; below, the id and start address of Alipay's. */
  wechatPayAccountId: import.meta.env.VITE_WECHAT_PAY_ACCOUNT_ID || 'gh_zeva',
  alipayAppId: import.meta.env.VITE_ALIPAY_APP_ID || 'alipay-zeva',
  alipayDevAppId: import.meta.env.VITE_ALIPAY_DEV_APP_ID || '',
  /** In production "alipays://platformapi/startapp". It receives the login token. */
  alipayStartApp: import.meta.env.VITE_ALIPAY_START_APP || `${standIn}/cashier/startapp`,
  /** Alipay's web cashier, and the app's id there. */
  alipayCashier: withoutSlash(import.meta.env.VITE_ALIPAY_CASHIER || `${standIn}/cashier`),
  alipayWebAppId: import.meta.env.VITE_ALIPAY_WEB_APP_ID || '',
  /** For the build inside Alipay's mini program, where the family line cannot be booked. */
  isAlipayMiniProgram: import.meta.env.VITE_ALIPAY_MINI_PROGRAM === 'true',
  /** Products whose form asks for the week of pregnancy. */
  pregnancyProductIds: products(
    import.meta.env.VITE_PREGNANCY_PRODUCT_IDS,
    '7651,7656,7731,50007,49999,49984,8641,8640,8639,8638,8637',
    '101001',
  ),
  /** Signs the exchange of points. The back end needs the same key. */
  exchangeProofKey: import.meta.env.VITE_EXCHANGE_PROOF_KEY || '',
  /** Shown to visitors on the profile tab. */
  guestSlogan: import.meta.env.VITE_GUEST_SLOGAN || '把每一个重要的日子，好好留下来',

  /** The partner in the title of the co-branded campaign. */
  partnerName: import.meta.env.VITE_PARTNER_NAME || '',
  /** The partner's series among the graduation photos. */
  graduationPartnerSeries: import.meta.env.VITE_GRADUATION_PARTNER_SERIES || '未来邮局',
  /** Names in analytics: the posts of the school season, and the couples' series among the love letters. */
  schoolFeedTitle: import.meta.env.VITE_SCHOOL_FEED_TITLE || '开学第一张',
  couplesSeries: import.meta.env.VITE_COUPLES_SERIES || '情侣日常',

  /** Other values mark a test build, which is shown on the home tab. */
  appEnv: import.meta.env.VITE_APP_ENV || 'production',

  /** The name in analytics of the programme for trying new products. */
  experienceProgramName: import.meta.env.VITE_EXPERIENCE_PROGRAM_NAME || '心动体验',

  hotline: import.meta.env.VITE_HOTLINE || '400-000-0000',
}
