import type { TemplateReply } from '../../src/studio/photo/templates'

type Layout = Omit<TemplateReply, '_id' | 'template'> &
  Record<'width' | 'height' | 'imgWidth' | 'imgHeight' | 'imgToTop', number> & { imgToLeft?: number }

const SIMPLE = { tempGroupId: 3, tempGroupName: '简约' }
const MEMORY = { tempGroupId: 7, tempGroupName: '纪念' }

const UPRIGHT = { width: 375, height: 560, imgWidth: 300, imgHeight: 400, imgToTop: 40 }
const LANDSCAPE = { width: 500, height: 460, imgWidth: 420, imgHeight: 315, imgToTop: 40 }

const slogan = (text: string, editToTop: number, editColor: string) => ({
  edit: 1,
  slogan: text,
  maxWord: 20,
  editRow: 2,
  editAlign: 'center',
  editToTop,
  editFontSize: '20',
  editLineHeight: '27',
  editColor,
})
const date = (toLeft: number, toTop: number, color: string, rotate = 0) => ({
  isEditTime: true,
  editTimeOptions: { toLeft, toTop, boxWidth: 110, fontSize: 14, color, rotate },
})

/** By drawing name; the drawing leaves the photo's box open. */
export const POSTERS = {
  sprig: {
    ...MEMORY,
    ...UPRIGHT,
    ...slogan('把今天，好好收藏', 462, '#2f5d3a'),
    extend: { editFontWeight: 600 },
  },
  instant: {
    ...MEMORY,
    ...UPRIGHT,
    ...slogan('今天也很好看', 470, '#45454d'),
    editAlign: 'left',
    editToLeft: 48,
    extend: JSON.stringify({ editRotate: -2, ...date(258, 506, '#c07a3e') }),
  },
  party: { ...MEMORY, ...UPRIGHT, ...slogan('愿你岁岁欢喜\n年年胜意', 458, '#b5533f') },
  gallery: { ...SIMPLE, ...UPRIGHT },
  night: { ...SIMPLE, ...UPRIGHT, extend: date(38, 468, '#e9dcc0') },
  postcard: {
    ...MEMORY,
    ...LANDSCAPE,
    ...slogan('见字如面，一切都好', 386, '#34506b'),
    editAlign: 'left',
    editToLeft: 44,
    extend: { editRotate: -1, ...date(296, 408, '#34506b') },
  },
  garden: { ...MEMORY, ...LANDSCAPE, ...slogan('在一起，就是好日子', 378, '#2f5d3a') },
  film: { ...SIMPLE, ...LANDSCAPE, imgToTop: 56 },
} satisfies Record<string, Layout>

export type PosterName = keyof typeof POSTERS

/** The animated birthday portrait. */
export const BIRTHDAY_SKU = 100702
/** Visa photos have no posters. */
const WITHOUT_POSTERS = [100201, 100202]

export function templatesFor(skuId: number): TemplateReply[] {
  if (WITHOUT_POSTERS.includes(skuId)) return []
  const templates = Object.entries(POSTERS).map(([name, layout], index) => ({
    ...layout,
    _id: name,
    productTemplateId: skuId * 100 + index,
    template: `/poster/${name}.png`,
    smallTemplate: `/posterThumb/${name}.png`,
  }))
  return skuId === BIRTHDAY_SKU ? templates.filter(({ _id }) => _id === 'party') : templates
}
