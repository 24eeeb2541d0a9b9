import { moneyText } from '@/core/money'
import type { Product, SubPackage } from '@/studio/olderCatalogue'
import type { PackageCard } from '@/studio/package/records'
import type { Content } from '@/studio/product/records'
import type { Samples } from '../blocks/samples'

// Converts a category of the older catalogue for the blocks of the product page.

export const samplesOf = ({ extend: { samples, videoUrl, videoCoverImg = '' } }: Product): Samples => ({
  groups: samples.map(({ anchorPoint, urls }) => ({ name: anchorPoint, pictures: urls })),
  video: videoUrl ? { address: videoUrl, cover: videoCoverImg } : undefined,
})

/** The texts for the city, or else the pictures for the city or for all cities. */
export function serviceContentsOf({ extend }: Product, cityId: string): (Content & { title?: string })[] {
  const texts = extend.serviceExplanationTexts.filter(({ city }) => city.includes(cityId))
  if (texts.length) return texts.map(({ title, info }) => ({ type: 'rich_text', title, value: info }))
  return extend.imgForService
    .filter(({ noCityLimit, city }) => noCityLimit || city.includes(cityId))
    .map(({ img }) => ({ type: 'image', value: img }))
}

export const toPackageCard = ({
  id,
  packageId,
  name,
  price,
  discount,
  mainImg,
}: SubPackage): PackageCard => ({
  subPackageId: id,
  packageId,
  name,
  img: mainImg,
  salePrice: price,
  // the discount is written as text, without a struck price
  originPrice: price,
  discount: `立减¥${moneyText(discount)}`,
})
