/**
 * What differs from one deployment to the next. Each value can be set at build time (see `.env.example`);
 * without it, the app talks to the stand-in back end that serves it.
 */

/** Where the stand-in is. Only an app that runs from files has to be told. */
const standIn = import.meta.env.VITE_STAND_IN || ''

const imageHost = import.meta.env.VITE_IMAGE_HOST || `${standIn}/pictures/app`

const list = (value: string | undefined, otherwise: string[]) =>
  value ? value.split(',').map(entry => entry.trim()) : otherwise

export const settings = {
  /** The two interchangeable main gateways. */
  mainGateways: list(import.meta.env.VITE_MAIN_GATEWAYS, [`${standIn}/gateway-1/`, `${standIn}/gateway-2/`]),
  businessGateway: import.meta.env.VITE_BUSINESS_GATEWAY || `${standIn}/business/`,

  /** Cuts photos to size; its calls begin with this address. */
  cropService: import.meta.env.VITE_CROP_SERVICE || `${standIn || location.origin}/crop/algo/031/`,

  /** Turns an error code into the text that the customer sees. */
  errorTextService: import.meta.env.VITE_ERROR_TEXT_SERVICE || `${standIn}/error-texts`,
  errorTextAppKey: import.meta.env.VITE_ERROR_TEXT_APP_KEY || '',

  /** Collects the analytics events. */
  analyticsCollector: import.meta.env.VITE_ANALYTICS_COLLECTOR || `${standIn}/analytics/sa?project=default`,
  /** Collects errors and failed calls. */
  monitor: import.meta.env.VITE_MONITOR || `${standIn}/monitor`,
  monitorProject: import.meta.env.VITE_MONITOR_PROJECT || '',
  reservationErrorPrefix: import.meta.env.VITE_RESERVATION_ERROR_PREFIX || 'reservation-error',

  /** Hosts that may receive the login token in an address, compared as a whole. */
  ownHosts: list(import.meta.env.VITE_OWN_HOSTS, ['localhost', '127.0.0.1']),
  /** Where the app lives on the web: share links and old theme pages stand below it. */
  mobileSite: import.meta.env.VITE_MOBILE_SITE || `${standIn}/`,
  /** The sister studio's web site, which wants to know the customer's city. */
  studioSite: import.meta.env.VITE_STUDIO_SITE || `${standIn}/studio-site/`,
  /** The house's own site for phones, which also leads companies here. */
  officialSite: import.meta.env.VITE_OFFICIAL_SITE || `${standIn}/official/`,
  /** Pages that all apps of the house share, such as terms and licences. */
  commonSite: import.meta.env.VITE_COMMON_SITE || `${standIn}/common-site`,
  /** Campaigns and companies have pages there. */
  marketingSite: import.meta.env.VITE_MARKETING_SITE || `${standIn}/crm-v2/`,
  /** The programme for couples there, by name, and the page that sends birthday wishes. */
  coupleProgramme: import.meta.env.VITE_COUPLE_PROGRAMME || '一年一照',
  birthdayPage: import.meta.env.VITE_BIRTHDAY_PAGE || `${standIn}/crm-birthday/index.html#/`,
  /** The web site's page that cuts a photo as the customer has placed it. */
  cropPage: import.meta.env.VITE_CROP_PAGE || `${standIn}/crop/`,
  /** Shows a place on a map; "{longitude}" and the like stand for what is known of it. */
  mapService:
    import.meta.env.VITE_MAP_SERVICE ||
    `${standIn}/map/?name={name}&latitude={latitude}&longitude={longitude}`,
  /** A still picture of the streets around a place. */
  mapPicture:
    import.meta.env.VITE_MAP_PICTURE || `${standIn}/pictures/map/{longitude},{latitude}/streets.png`,
  /** The degrees of longitude from its left edge to its right one. */
  mapPictureSpan: Number(import.meta.env.VITE_MAP_PICTURE_SPAN || 0.02),
  /** Where the sister service for retouching gives its coupon, and the code of that campaign. */
  tindraCouponPage: import.meta.env.VITE_TINDRA_COUPON_PAGE || `${standIn}/tindra/coupon`,
  tindraCouponCode: import.meta.env.VITE_TINDRA_COUPON_CODE || 'QINGHE',
  /** Opens a page of a mini program from a browser. */
  urlSchemePage: import.meta.env.VITE_URL_SCHEME_PAGE || `${standIn}/mini-program/#/wxUrlScheme`,

  /** The script of the captcha service, and the id under which it knows the app. */
  captchaScript: import.meta.env.VITE_CAPTCHA_SCRIPT || `${standIn}/captcha.js`,
  captchaId: import.meta.env.VITE_CAPTCHA_ID || '',
  /** The carriers' kit that confirms a phone's own number. Without one, everybody gets an SMS code. */
  oneTapScript: import.meta.env.VITE_ONE_TAP_SCRIPT || '',
  oneTapId: import.meta.env.VITE_ONE_TAP_ID || '',

  /** The root of the CDN, before the paths of pictures that the back end names. */
  cdnRoot: import.meta.env.VITE_CDN_ROOT || `${standIn}/pictures`,
  /** The app's picture folder on the CDN. */
  imageHost,
  /** The pictures of the tab bar. The shell's package has them at another place. */
  tabIcons: `${imageHost}/tabbar`,
  /** The folder of its large pictures, beside the other. */
  largeImageHost: import.meta.env.VITE_LARGE_IMAGE_HOST || `${standIn}/pictures/large`,
  /** Stands beside the advice on the form for an invoice. */
  invoiceTipsPicture: import.meta.env.VITE_INVOICE_TIPS_PICTURE || `${standIn}/pictures/app/invoice/tips.png`,
  /** Takes the pictures that customers send. */
  uploadUrl: import.meta.env.VITE_QN_UPLOAD_URL || `${standIn}/upload`,
  /** The folders of the CDN in which photos of customers lie. */
  uploadSites: list(import.meta.env.VITE_UPLOAD_SITES, [`${standIn}/pictures/upload/`]),
  /** The folder of animated photos, and the products that have one. */
  gifHost: import.meta.env.VITE_GIF_HOST || `${standIn}/pictures/algo/effgif/`,
  gifProducts: (
    import.meta.env.VITE_GIF_PRODUCTS || '102830,102833,102836,102839,102842,102845,100702'
  ).split(/, */),
  /** Products whose photos offer birthday wishes. */
  birthdayProducts: (
    import.meta.env.VITE_BIRTHDAY_PRODUCTS ||
    '94245,94248,96911,96914,96917,96932,96936,96940,94251,94255,96920,96924,96928,100702'
  ).split(/, */),
  watermark: import.meta.env.VITE_WATERMARK || `${standIn}/pictures/watermark/blue.png`,
  watermarkGold: import.meta.env.VITE_WATERMARK_GOLD || `${standIn}/pictures/watermark/gold.png`,

  /** Word that the native shell's web views add to their user agent. */
  shellMarker: import.meta.env.VITE_SHELL_MARKER || 'QingheyingShell',
  /** The file that names the newest package of the app, and the folder where all of them are. */
  versionFile: import.meta.env.VITE_VERSION_FILE ?? `${standIn}/packages/version.json`,
  packages: import.meta.env.VITE_PACKAGES ?? `${standIn}/packages`,

  /** Scripts that the apps around a web view want the page to load. */
  hostScripts: {
    wechat: list(import.meta.env.VITE_WECHAT_SCRIPTS, []),
    alipay: list(import.meta.env.VITE_ALIPAY_SCRIPTS, []),
    douyin: list(import.meta.env.VITE_DOUYIN_SCRIPTS, []),
    xiaohongshu: list(import.meta.env.VITE_XIAOHONGSHU_SCRIPTS, []),
  },

  /** Mini programs of the house, by the name under which the app knows them. */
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
  /** Links with a ticket of their own, for the two that the URL-scheme page does not know. */
  youzanLink: import.meta.env.VITE_YOUZAN_LINK || 'weixin://dl/business/?t=youzan',
  dorvekStudioLink: import.meta.env.VITE_DORVEK_STUDIO_LINK || 'weixin://dl/business/?t=studio',

  /** The company that runs the app, as its licences name it. */
  operator: {
    name: import.meta.env.VITE_OPERATOR_NAME || '青禾映摄影有限公司（示例）',
    creditCode: import.meta.env.VITE_OPERATOR_CREDIT_CODE || '000000000000000000（示例）',
    icpNumber: import.meta.env.VITE_OPERATOR_ICP_NUMBER || 'ICP备00000000号（示例）',
  },

  /** The payment mini programs: WeChat's by its account, Alipay's by its id and the address that starts it. */
  wechatPayAccountId: import.meta.env.VITE_WECHAT_PAY_ACCOUNT_ID || 'gh_zeva',
  alipayAppId: import.meta.env.VITE_ALIPAY_APP_ID || 'alipay-zeva',
  alipayDevAppId: import.meta.env.VITE_ALIPAY_DEV_APP_ID || '',
  /** In a real deployment "alipays://platformapi/startapp". It receives the login token. */
  alipayStartApp: import.meta.env.VITE_ALIPAY_START_APP || `${standIn}/cashier/startapp`,
  /** The site with Alipay's web cashier, and the id under which Alipay knows the web app. */
  alipayCashier: import.meta.env.VITE_ALIPAY_CASHIER || `${standIn}/cashier`,
  alipayWebAppId: import.meta.env.VITE_ALIPAY_WEB_APP_ID || '',
  /** This build is the one that Alipay's mini program carries, where the family line cannot be booked. */
  isAlipayMiniProgram: import.meta.env.VITE_ALIPAY_MINI_PROGRAM === 'true',
  /** Products whose orders tell the store the week of pregnancy. */
  pregnancyProductIds: list(
    import.meta.env.VITE_PREGNANCY_PRODUCT_IDS,
    '7651,7656,7731,50007,49999,49984,8641,8640,8639,8638,8637,101001'.split(','),
  ),
  /** Signs an exchange of points; the back end has the same one. */
  exchangeProofKey: import.meta.env.VITE_EXCHANGE_PROOF_KEY || '',
  /** Greets a guest on the profile tab. */
  guestSlogan: import.meta.env.VITE_GUEST_SLOGAN || '把每一个重要的日子，好好留下来',

  /** The partner of the co-branded campaign, as its page's title names them. */
  partnerName: import.meta.env.VITE_PARTNER_NAME || '',
  /** The partner's series among the graduation photos. */
  graduationPartnerSeries: import.meta.env.VITE_GRADUATION_PARTNER_SERIES || '未来邮局',
  /** What analytics calls the posts of the school season, and the couples' series on the board of love letters. */
  schoolFeedTitle: import.meta.env.VITE_SCHOOL_FEED_TITLE || '开学第一张',
  couplesSeries: import.meta.env.VITE_COUPLES_SERIES || '情侣日常',

  /** Anything but "production" is a test build, and says so on the home tab. */
  appEnv: import.meta.env.VITE_APP_ENV || 'production',

  /** What analytics calls the programme in which customers try new products. */
  experienceProgramName: import.meta.env.VITE_EXPERIENCE_PROGRAM_NAME || '心动体验',

  hotline: import.meta.env.VITE_HOTLINE || '400-000-0000',
}
