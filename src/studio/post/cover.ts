import { delay } from 'es-toolkit'
import { ignoreApiError } from '@/core/apiError'
import { picture, pictureSize } from '@/core/picture'
import type { Post } from '../community/records'

/** The width of a card in rpx. */
export const COLUMN = 320

const TIMEOUT = 3000
const FALLBACK_SIZE = { width: 160, height: 239 }

/** The cover's address in card size. Measuring the same address avoids a second download. */
export const coverAddress = (url: string) => picture(url, { width: COLUMN })

export const coverOf = ({ host, coverImg }: Pick<Post, 'host' | 'coverImg'>) => coverAddress(host + coverImg)

/** Undefined when the picture fails or takes too long. */
export const measurePicture = (address: string) =>
  Promise.race([pictureSize(address).catch(ignoreApiError), delay(TIMEOUT).then(() => undefined)])

export async function loadImage(post: Post): Promise<Post> {
  const { width, height } = (await measurePicture(coverOf(post))) ?? FALLBACK_SIZE
  return { ...post, imgWidth: width, imgHeight: height }
}

/** Adds the size of each cover, so that cards have their final height from the start. */
export const preLoadImg = (posts: Post[]) => Promise.all(posts.map(loadImage))
