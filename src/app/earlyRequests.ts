import { payloadIn, sendEarly } from '@/core/earlyReplies'
import { gateways } from '@/core/gateways'
import { CHANNEL, CLIENT_PLATFORM } from '@/core/host'
import type { Method } from '@/core/http'
import { LINK_TOKENS } from '@/core/navigation/linkTokens'
import { picture } from '@/core/picture'
import { savedState } from '@/core/savedState'
import { getToken } from '@/core/session'
import { settings } from '@/core/settings'
import { storage } from '@/core/storage'
import type { CityChoice } from '@/studio/city/records'
import type { Article, BannerReply } from '@/studio/home/records'

// Inlined into index.html. Requests the data and first pictures of the home tab while the app's code is
// loading. These must be the same calls that the app makes later; `start.spec.ts` checks this.

const isHome = /^(#\/?)?$/.test(location.hash)
// requests would send a login token as referrer, and it can belong to another customer
const hasTokenInLink = LINK_TOKENS.some(name => location.search.includes(name))
if (isHome && !hasTokenInLink) requestHome()

// Shows a text when the code loads slowly. This also makes the browser load its fonts early.
const slowStart = setTimeout(() => showText('加载中'), 500)
addEventListener('DOMContentLoaded', () => clearTimeout(slowStart))
addEventListener(
  'error',
  ({ target, error }) => {
    if ((target as HTMLScriptElement).type === 'module') showText('请检查网络设置并再次刷新')
    // the browser does not understand the app's code
    if (error instanceof SyntaxError) showText('浏览器版本过低，请更新后再打开')
  },
  { capture: true },
)

function showText(text: string) {
  const line = document.querySelector('#starting small')
  // the app has already started, or index.html is not parsed yet
  if (!line) return
  line.parentElement!.hidden = false
  line.textContent = text
}

function requestHome() {
  const cityId = rememberedCity() ?? '0'
  const main = `${gateways.current()}appointment_platform`

  void request<{ index?: BannerReply[] }>(
    'POST',
    `${settings.businessGateway}bsc-guide/banner/getBannerListGroupByType`,
    {
      cityId,
      userPlatformUnionId: storage.get<string>('unionId') || '0',
      pageId: 'pagesindexindex',
    },
  ).then(banners => {
    const [first] = banners?.index ?? []
    if (first?.imageUrl)
      preloadPicture(picture((first.imgThumbnailHost ?? '') + first.imageUrl, { width: 750, height: 816 }))
  })
  void request<Article[]>('GET', `${main}/index/index/article`, { cityId, channel: CHANNEL }).then(articles =>
    articles
      ?.slice(0, 2)
      .forEach(story => preloadPicture(picture(story?.coverImage, { width: 694, height: 200 }))),
  )
  void request('GET', `${main}/product/product/get_brand_recommend`, { cityId })
  void request('GET', `${gateways.current()}project_guide_domain/recommend/recommend/hot_products`, {
    cityId,
  })

  const appPicture = (name: string) => `${settings.imageHost}/${name}.png`
  for (const name of ['home_fix', 'home_takePhoto'])
    preloadPicture(picture(appPicture(`home/${name}`), { width: 180, height: 156 }))
  for (const name of ['home-giftCard', 'home_business'])
    preloadPicture(picture(appPicture(`home/${name}`), { width: 72, height: 72 }))
  for (const name of ['home_cur', 'product', 'order', 'mine']) preloadPicture(appPicture(`tabbar/${name}`))
}

function rememberedCity() {
  const { userCity, autoCity } = (savedState.read()?.value.city ?? {}) as Record<
    string,
    CityChoice | undefined
  >
  return [userCity, autoCity, storage.get<CityChoice>('storageCity')].find(city => city?.code)?.code
}

async function request<T>(method: Method, address: string, data: object) {
  const token = getToken()
  const headers = { 'app-key': CLIENT_PLATFORM, ...(token && { 'X-Stream-Id': token }) }
  return payloadIn<T>(await sendEarly(method, address, data, headers))?.value
}

function preloadPicture(href: string) {
  if (href)
    document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'image', href }))
}
