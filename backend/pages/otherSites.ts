import { Hono } from 'hono'
import { html } from 'hono/html'
import { plainPage } from './plainPage'

/** The title of each site, and what it is for. */
const SITES = {
  '/evaluate/index/:id': ['服务评价', '可以评价这次拍摄'],
  '/tindra/coupon': ['汀朵兽优惠', '可以领取汀朵兽的优惠券'],
  '/zeva-h5-old/music.html': ['黑胶VIP', '可以兑换黑胶VIP'],
  '/zeva-h5-old/theme.html': ['往期主题', '是往期主题的页面'],
  '/map/': ['地图', '会打开地图导航'],
  '/studio-site/': ['澜序摄影', '是澜序摄影的网站'],
  '/partner/': ['巷口咖啡', '是合作品牌的网店，券码在这里使用'],
  '/official/': ['青禾映', '是青禾映的官方网站'],
  '/crm-v2/': ['活动专区', '是活动和企业会员的网站'],
  '/crm-birthday/index.html': ['生日祝福', '是送生日祝福的页面'],
}

/** Other sites that the app opens. Their pages only tell what the real ones are for. */
export const otherSites = new Hono()
for (const [path, [title, purpose]] of Object.entries(SITES))
  otherSites.get(path, context => context.html(plainPage(title, html`<p>真实环境中，这里${purpose}。</p>`)))
