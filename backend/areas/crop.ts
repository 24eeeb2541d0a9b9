import { sortBy } from 'es-toolkit'
import { type CutType, type Fit, frameOf, type SizeBlock } from '../../src/studio/photo/crop'
import { variantOfSku } from '../data/products'
import { pictureSize, sceneAt } from '../pictures'
import { suggestCrop } from '../pictures/cropFrames'
import { Refusal, type Replies } from '../reply'
import { requestedPhotos } from './photoAccess'

const ALBUM = '/appointment_platform/user/photo_album'
const CROP = '/project_support_domain/crop_tool/crop'

const block = (title: string, type: CutType, sizes: Record<string, string>): SizeBlock => ({
  title,
  type,
  tags: Object.entries(sizes).map(([ratio, name]) => ({
    ratio,
    name: ratio === '1x1' ? name : `${name} ${ratio.replace('x', '×')}mm`,
  })),
})

const BLOCKS = [
  block('证件照', 'identification', {
    '25x35': '一寸',
    '22x32': '小一寸',
    '33x48': '大一寸',
    '35x45': '小二寸',
    '35x53': '大二寸',
    '1x1': '方形头像',
  }),
  block('签证照', 'visa', { '35x45': '申根', '35x50': '东南亚', '40x50': '港澳', '40x60': '越南' }),
  block('结婚登记照', 'marriage', { '53x35': '登记照', '60x40': '纪念照' }),
]

/** By product id; others are ID photos. */
const TYPES: Partial<Record<number, CutType>> = { 1002: 'visa', 1003: 'marriage' }

export const crop: Replies = {
  [`GET ${ALBUM}/picture_type`]: (call): string => {
    const photo = requestedPhotos(call).photos.find(
      ({ photoId }) => photoId === Number(call.data.photoVersionId),
    )
    if (!photo) throw new Refusal('没有找到这张照片')
    return TYPES[variantOfSku(call.chain.products, photo.skuId)!.product.spuId] ?? 'identification'
  },
  [`GET ${ALBUM}/picture_measure`]: () => BLOCKS,
  [`GET ${CROP}/picture_measures`]: ({ data }) => sortBy(BLOCKS, [({ type }) => type !== data.pictureType]),

  // sizes are in half the photo's pixels, as the real service sends them
  [`GET ${CROP}/detail`]: ({ data }): Fit => {
    const scene = sceneAt(String(data.picturePath))
    if (!scene) throw new Refusal('没有识别到人像')
    const photo = pictureSize(data.picturePath)
    const { x, y, width, height } = suggestCrop(scene, frameOf(data.radio))
    const half = (length: number) => Math.round(length / 2)
    return {
      imgW: half(photo.width),
      imgH: half(photo.height),
      tempW: half(width),
      tempH: half(height),
      dx: half(x),
      dy: half(y),
    }
  },
}
