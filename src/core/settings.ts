/**
 * What differs from one deployment to the next. Each value can be set at build time (see `.env.example`);
 * without it, the app talks to the stand-in back end that serves it.
 */
const env = import.meta.env as Record<string, string | undefined>

/** Where the stand-in is. Only an app that runs from files has to be told. */
const standIn = env.VITE_STAND_IN || ''

const list = (value: string | undefined, otherwise: string[]) =>
  value ? value.split(',').map(entry => entry.trim()) : otherwise

export const settings = {
  /** The two interchangeable main gateways. */
  mainGateways: list(env.VITE_MAIN_GATEWAYS, [`${standIn}/gateway-1/`, `${standIn}/gateway-2/`]),
  businessGateway: env.VITE_BUSINESS_GATEWAY || `${standIn}/business/`,

  /** Cuts photos to size; its calls begin with this address. */
  cropService: env.VITE_CROP_SERVICE || `${standIn || location.origin}/crop/algo/031/`,

  /** Turns an error code into the text that the customer sees. */
  errorTextService: env.VITE_ERROR_TEXT_SERVICE || `${standIn}/error-texts`,
  errorTextAppKey: env.VITE_ERROR_TEXT_APP_KEY || '',

  /** Collects the analytics events. */
  analyticsCollector: env.VITE_ANALYTICS_COLLECTOR || `${standIn}/analytics/sa?project=default`,
  /** Collects errors and failed calls. */
  monitor: env.VITE_MONITOR || `${standIn}/monitor`,
  monitorProject: env.VITE_MONITOR_PROJECT || '',
  reservationErrorPrefix: env.VITE_RESERVATION_ERROR_PREFIX || 'reservation-error',

  /** Hosts that may receive the login token in an address, compared as a whole. */
  ownHosts: list(env.VITE_OWN_HOSTS, ['localhost', '127.0.0.1']),
  /** Where the app lives on the web: share links and old theme pages stand below it. */
  mobileSite: env.VITE_MOBILE_SITE || `${standIn}/`,
  /** The sister studio's web site, which wants to know the customer's city. */
  studioSite: env.VITE_STUDIO_SITE || `${standIn}/studio-site/`,
  /** The house's own site for phones, which also leads companies here. */
  officialSite: env.VITE_OFFICIAL_SITE || `${standIn}/official/`,
  /** Pages that all apps of the house share, such as terms and licences. */
  commonSite: env.VITE_COMMON_SITE || `${standIn}/common-site`,
  /** Campaigns and companies have pages there. */
  marketingSite: env.VITE_MARKETING_SITE || `${standIn}/crm-v2/`,
  /** The programme for couples there, by name, and the page that sends birthday wishes. */
  coupleProgramme: env.VITE_COUPLE_PROGRAMME || '一年一照',
  birthdayPage: env.VITE_BIRTHDAY_PAGE || `${standIn}/crm-birthday/index.html#/`,
  /** The web site's page that cuts a photo as the customer has placed it. */
  cropPage: env.VITE_CROP_PAGE || `${standIn}/crop/`,
  /** Shows a place on a map; "{longitude}" and the like stand for what is known of it. */
  mapService: env.VITE_MAP_SERVICE || `${standIn}/map/?name={name}&latitude={latitude}&longitude={longitude}`,
  /** A still picture of the streets around a place. */
  mapPicture: env.VITE_MAP_PICTURE || `${standIn}/pictures/map/{longitude},{latitude}/streets.png`,
  /** Where the sister service for retouching gives its coupon, and the code of that campaign. */
  tindraCouponPage: env.VITE_TINDRA_COUPON_PAGE || `${standIn}/tindra/coupon`,
  tindraCouponCode: env.VITE_TINDRA_COUPON_CODE || 'QINGHE',
  /** Opens a page of a mini program from a browser. */
  urlSchemePage: env.VITE_URL_SCHEME_PAGE || `${standIn}/mini-program/#/wxUrlScheme`,

  /** The script of the captcha service, and the id under which it knows the app. */
  captchaScript: env.VITE_CAPTCHA_SCRIPT || `${standIn}/captcha.js`,
  captchaId: env.VITE_CAPTCHA_ID || '',
  /** The carriers' kit that confirms a phone's own number. Without one, everybody gets an SMS code. */
  oneTapScript: env.VITE_ONE_TAP_SCRIPT || '',
  oneTapId: env.VITE_ONE_TAP_ID || '',

  /** The root of the CDN, before the paths of pictures that the back end names. */
  cdnRoot: env.VITE_CDN_ROOT || `${standIn}/pictures`,
  /** The app's picture folder on the CDN. */
  imageHost: env.VITE_IMAGE_HOST || `${standIn}/pictures/app`,
  /** The folder of its large pictures, beside the other. */
  largeImageHost: env.VITE_LARGE_IMAGE_HOST || `${standIn}/pictures/large`,
  /** Stands beside the advice on the form for an invoice. */
  invoiceTipsPicture: env.VITE_INVOICE_TIPS_PICTURE || `${standIn}/pictures/app/invoice/tips.png`,
  /** Takes the pictures that customers send. */
  uploadUrl: env.VITE_QN_UPLOAD_URL || `${standIn}/upload`,
  /** The folders of the CDN in which photos of customers lie. */
  uploadSites: list(env.VITE_UPLOAD_SITES, [`${standIn}/pictures/upload/`]),
  /** The folder of animated photos, and the products that have one. */
  gifHost: env.VITE_GIF_HOST || `${standIn}/pictures/algo/effgif/`,
  gifProducts: (env.VITE_GIF_PRODUCTS || '102830,102833,102836,102839,102842,102845,100702').split(/, */),
  /** Products whose photos offer birthday wishes. */
  birthdayProducts: (
    env.VITE_BIRTHDAY_PRODUCTS ||
    '94245,94248,96911,96914,96917,96932,96936,96940,94251,94255,96920,96924,96928,100702'
  ).split(/, */),
  watermark: env.VITE_WATERMARK || `${standIn}/pictures/watermark/blue.png`,
  watermarkGold: env.VITE_WATERMARK_GOLD || `${standIn}/pictures/watermark/gold.png`,

  /** Word that the native shell's web views add to their user agent. */
  shellMarker: env.VITE_SHELL_MARKER || 'QingheyingShell',
  /** The file that names the newest package of the app, and the folder where all of them are. */
  versionFile: env.VITE_VERSION_FILE ?? `${standIn}/packages/version.json`,
  packages: env.VITE_PACKAGES ?? `${standIn}/packages`,

  /** Scripts that the apps around a web view want the page to load. */
  hostScripts: {
    wechat: list(env.VITE_WECHAT_SCRIPTS, []),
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

  /** The company that runs the app, as its licences name it. */
  operator: {
    name: env.VITE_OPERATOR_NAME || '青禾映摄影有限公司（示例）',
    creditCode: env.VITE_OPERATOR_CREDIT_CODE || '000000000000000000（示例）',
    icpNumber: env.VITE_OPERATOR_ICP_NUMBER || 'ICP备00000000号（示例）',
  },

  /** The payment mini programs: WeChat's by its account, Alipay's by its id and the address that starts it. */
  wechatPayAccountId: env.VITE_WECHAT_PAY_ACCOUNT_ID || 'gh_zeva',
  alipayAppId: env.VITE_ALIPAY_APP_ID || 'alipay-zeva',
  alipayDevAppId: env.VITE_ALIPAY_DEV_APP_ID || '',
  /** In a real deployment "alipays://platformapi/startapp". It receives the login token. */
  alipayStartApp: env.VITE_ALIPAY_START_APP || `${standIn}/cashier/startapp`,
  /** The site with Alipay's web cashier, and the id under which Alipay knows the web app. */
  alipayCashier: env.VITE_ALIPAY_CASHIER || `${standIn}/cashier`,
  alipayWebAppId: env.VITE_ALIPAY_WEB_APP_ID || '',
  /** This build is the one that Alipay's mini program carries, where the family line cannot be booked. */
  isAlipayMiniProgram: env.VITE_ALIPAY_MINI_PROGRAM === 'true',
  /** Products whose orders tell the store the week of pregnancy. */
  pregnancyProductIds: list(
    env.VITE_PREGNANCY_PRODUCT_IDS,
    '7651,7656,7731,50007,49999,49984,8641,8640,8639,8638,8637,101001'.split(','),
  ),
  /** Signs an exchange of points; the back end has the same one. */
  exchangeProofKey: env.VITE_EXCHANGE_PROOF_KEY || '',
  /** Greets a guest on the profile tab. */
  guestSlogan: env.VITE_GUEST_SLOGAN || '把每一个重要的日子，好好留下来',

  /** The partner of the co-branded campaign, as its page's title names them. */
  partnerName: env.VITE_PARTNER_NAME || '',
  /** The partner's series among the graduation photos. */
  graduationPartnerSeries: env.VITE_GRADUATION_PARTNER_SERIES || '未来邮局',
  /** What analytics calls the posts of the school season, and the couples' series on the board of love letters. */
  schoolFeedTitle: env.VITE_SCHOOL_FEED_TITLE || '开学第一张',
  couplesSeries: env.VITE_COUPLES_SERIES || '情侣日常',

  /** Anything but "production" is a test build, and says so on the home tab. */
  appEnv: env.VITE_APP_ENV || 'production',

  /** What analytics calls the programme in which customers try new products. */
  experienceProgramName: env.VITE_EXPERIENCE_PROGRAM_NAME || '心动体验',

  hotline: env.VITE_HOTLINE || '400-000-0000',
}
