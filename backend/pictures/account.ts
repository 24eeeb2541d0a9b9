import { drawEmptyState } from './emptyStates'
import { drawScene } from './scene'
import { fontFamily } from './title'

const write = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-family="${fontFamily}" font-size="${size}" ${more}>${text}</text>`
const centred = (text: string, x: number, y: number, size: number, fill: string) =>
  write(text, x, y, size, `text-anchor="middle" font-weight="700" fill="${fill}"`)
const box = (x: number, y: number, width: number, height: number, more: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" ${more}/>`

const GOLD = '#b89a5e'

/** An official paper that is clearly a sample. */
function drawPaper(title: string, lines: string[]) {
  const content =
    box(0, 0, 1000, 700, 'fill="#fbf8ef"') +
    box(28, 28, 944, 644, `fill="none" stroke="${GOLD}" stroke-width="4"`) +
    centred(title, 500, 160, 64, '#6e624e') +
    lines.map((line, index) => write(line, 110, 280 + 72 * index, 32, 'fill="#45454d"')).join('') +
    '<circle cx="800" cy="530" r="90" fill="none" stroke="#e63b3c" stroke-width="6"/>' +
    centred('样 张', 800, 548, 52, '#e63b3c')
  return { width: 1000, height: 700, content }
}

const drawLicence = (name: string) =>
  drawPaper('营业执照', [`名称：${name}`, '类型：示例', '经营范围：摄影服务', '本件为样张，不具效力'])

/** A person holding a photo of themselves. */
function drawHandPhoto(people: string[]) {
  const { width, height, content } = drawScene({ backdrop: 'taupe', people, shape: 'portrait' })
  const scene = (place: string) =>
    `<svg ${place} viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMidYMid slice">${content}</svg>`
  const hand = (x: number) => box(x, 880, 76, 110, 'rx="38" fill="#fff" stroke="#000" stroke-width="6"')
  return {
    width: 750,
    height: 1052,
    content:
      scene('width="750" height="1052"') +
      box(255, 720, 240, 310, 'fill="#fff" stroke="#000" stroke-width="6"') +
      scene('x="271" y="736" width="208" height="278"') +
      hand(200) +
      hand(474),
  }
}

function drawPayment() {
  const facts = ['商户：青禾映湖畔店', '商品：形象照', '支付时间：3月8日 14:05', '交易单号：样张 0000']
  const content =
    box(0, 0, 750, 1052, 'fill="#fff"') +
    '<circle cx="375" cy="190" r="70" fill="#48ce55"/><path d="M342 192l24 24 44-50" fill="none" stroke="#fff" stroke-width="12" stroke-linecap="round"/>' +
    centred('支付成功', 375, 340, 44, '#16161a') +
    centred('¥399.00', 375, 460, 84, '#16161a') +
    box(70, 550, 610, 2, 'fill="#ddd"') +
    facts.map((fact, index) => write(fact, 70, 650 + 90 * index, 40, 'fill="#45454d"')).join('')
  return { width: 750, height: 1052, content }
}

const drawWord = (word: string, fill: string) => ({
  width: 320,
  height: 96,
  content: centred(word, 160, 68, 56, fill),
})

const drawBand = (height: number, words: string) => ({
  width: 750,
  height,
  content:
    box(0, 0, 750, height, 'fill="#16161a"') +
    centred(words, 375, height / 2 + height / 14, height / 6, GOLD),
})

const PICTURES: Record<string, () => { width: number; height: number; content: string }> = {
  'rebind/rebind_phone_success': () => drawEmptyState('success'),
  'rebind/rebind_appeal_success': () => drawEmptyState('success'),
  'rebind/rebind_appeal_fail': () => drawEmptyState('fail'),
  'rebind/rebind_appeal_tip': () => drawEmptyState('order'),
  'bindPhone/ex_hand_photo1': () => drawHandPhoto(['xiaotang']),
  'bindPhone/ex_hand_photo2': () => drawHandPhoto(['wan', 'hao']),
  'bindPhone/ex_pay_photo': drawPayment,
  'samples/carrier_proof': () =>
    drawPaper('号码注销证明', ['兹证明该手机号码已办理注销。', '运营商：示例通信']),
  'common/license': () => drawLicence('青禾映摄影有限公司（示例）'),
  'common/filing': () =>
    drawPaper('ICP 备案信息', ['网站名称：青禾映', '备案号：示例', '本件为样张，不具效力']),
  'activity/banner': () =>
    drawScene({
      backdrop: 'cool',
      people: ['hao', 'hua', 'fei'],
      shape: 'banner',
      title: '企业专属福利~为认真工作的你',
    }),
  'user/vazarir-logo': () => drawWord('VAZARIR', '#fff'),
  'user/zeva': () => drawWord('青禾映', '#fff'),
  'user/star': () => ({
    width: 240,
    height: 240,
    content: '<path fill="#ffd666" d="M120 12l28 72 78 5-60 50 20 76-66-42-66 42 20-76-60-50 78-5z"/>',
  }),
  'user/rivirudu-top': () => drawBand(260, 'RIVIRUDU × 青禾映'),
  'user/rivirudu-bottom': () => drawBand(140, '记录每一个闪光的你'),
}

/** Results, example papers, licences, and banners of partner companies. */
export function drawAccountPicture(folder: string, name: string) {
  const number = folder === 'qualification' && name.match(/^bu_license_(\d+)$/)?.[1]
  return number ? drawLicence(`青禾映第 ${number} 分店（示例）`) : PICTURES[`${folder}/${name}`]?.()
}
