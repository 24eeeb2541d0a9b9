import { delay } from 'es-toolkit'
import { ignoreApiError } from '@/core/apiError'
import { picture, pictureSize } from '@/core/picture'
import type { ContentCard } from '../community/records'

/** The width of a card, in rpx. */
export const COLUMN = 320

const PATIENCE = 3000
const UNREADABLE = { width: 160, height: 239 }

/** A photo in the size at which a card shows it. Measuring this very address fetches it only once. */
export const coverAddress = (url: string) => picture(url, { width: COLUMN })

export const coverOf = ({ host, coverImg }: Pick<ContentCard, 'host' | 'coverImg'>) =>
  coverAddress(host + coverImg)

/** The size of a picture; nothing for one that cannot be read, or that keeps the customer waiting. */
export const measurePicture = (address: string) =>
  Promise.race([pictureSize(address).catch(ignoreApiError), delay(PATIENCE).then(() => undefined)])

export async function loadImage(post: ContentCard): Promise<ContentCard> {
  const { width, height } = (await measurePicture(coverOf(post))) ?? UNREADABLE
  return { ...post, imgWidth: width, imgHeight: height }
}

/** Adds the size of each cover, so that a card has its height before it shows. */
export const preLoadImg = (posts: ContentCard[]) => Promise.all(posts.map(loadImage))
