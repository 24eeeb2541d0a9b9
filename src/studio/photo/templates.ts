type Length = number | string
/** 1 for yes. */
type Switch = number | string

/** Position and format of a poster's date. */
interface DateOptions {
  toTop?: number
  toLeft?: number
  boxWidth?: number
  fontSize?: number
  color?: string
  /** In degrees. */
  rotate?: number
}

interface TemplateExtend {
  editFontWeight?: string | number
  editRotate?: Length
  isEditTime?: boolean | number
  editTimeOptions?: DateOptions
  /** The range of suitable photos, as width divided by height. */
  sizeData?: { min: number; max: number }
}

// prettier-ignore
const LENGTHS = [
  'width', 'height', 'sort', 'maxWord',
  'imgWidth', 'imgHeight', 'imgToTop', 'imgToLeft', 'imgRadius', 'imgRotate',
  'imgBorderLeft', 'imgBorderRight', 'imgBorderTop', 'imgBorderBottom',
  'editToTop', 'editToLeft', 'editFontSize', 'editLineHeight',
] as const
type Lengths<Value> = Record<(typeof LENGTHS)[number], Value>

export interface TemplateReply extends Partial<Lengths<Length>> {
  _id: string
  productTemplateId?: number
  tempGroupId?: number
  tempGroupName?: string
  template: string
  smallTemplate?: string
  maskImg?: string
  imgBorderColor?: string
  edit?: Switch
  slogan?: string
  editRow?: Length
  editAlign?: string
  editColor?: string
  bigScreen?: Switch
  onlySquare?: Switch
  onlyRectangle?: Switch
  onlyHorizontal?: Switch
  onlyVertical?: Switch
  /** An object, or its JSON. */
  extend?: TemplateExtend | string
}

export type PosterTemplate = ReturnType<typeof handlePhotoTemplate>

const toNumber = (value?: Length) => Number(value) || 0
const isOn = (value?: Switch) => Number(value) === 1

/** Throws when `extend` is invalid JSON. */
export function handlePhotoTemplate(reply: TemplateReply, domain: string) {
  const extend: TemplateExtend =
    (typeof reply.extend === 'string' ? JSON.parse(reply.extend || '{}') : reply.extend) ?? {}
  const lengths = Object.fromEntries(LENGTHS.map(name => [name, toNumber(reply[name])])) as Lengths<number>
  const address = (path = '') => domain + path.replace(/^\//, '')
  return {
    ...lengths,
    ...shapesOf(reply, lengths),
    id: reply._id,
    productTemplateId: reply.productTemplateId,
    tempGroupId: reply.tempGroupId ?? 0,
    tempGroupName: reply.tempGroupName ?? '',
    url: address(reply.template),
    thumb: address(reply.smallTemplate),
    maskImg: reply.maskImg ? domain + reply.maskImg : '',
    imgBorderColor: reply.imgBorderColor,
    bigScreen: Number(reply.bigScreen) === -1 ? -1 : isOn(reply.bigScreen),
    sizeData: extend.sizeData,

    editable: isOn(reply.edit),
    slogan: reply.slogan ?? '',
    editRow: toNumber(reply.editRow) || 2,
    editAlign: reply.editAlign,
    editColor: reply.editColor,
    editFontWeight: extend.editFontWeight,
    editRotate: toNumber(extend.editRotate),
    editTime: !!extend.isEditTime,
    editTimeOptions: extend.editTimeOptions ?? {},
  }
}

/** Default: photos in the format of the template's box. */
function shapesOf(reply: TemplateReply, { imgWidth, imgHeight }: Lengths<number>) {
  const isGiven = reply.onlyHorizontal !== undefined || reply.onlyVertical !== undefined
  const [horizontal, vertical] = [isOn(reply.onlyHorizontal), isOn(reply.onlyVertical)]
  return {
    onlySquare: isOn(reply.onlySquare),
    onlyRectangle: isOn(reply.onlyRectangle),
    onlyHorizontal: isGiven ? horizontal || !vertical : imgWidth > imgHeight,
    onlyVertical: isGiven ? vertical || !horizontal : imgHeight > imgWidth,
  }
}
