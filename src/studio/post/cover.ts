import { delay } from 'es-toolkit'
import { shallowReactive } from 'vue'
import { picture } from '@/core/picture'
import type { Post } from '../community/records'

/** The width of a card in rpx. */
export const COLUMN = 320

type Cover = Pick<Post, 'host' | 'coverImg'>

const TIMEOUT = 3000
const STEP = 30
/** For covers whose size is not known in time. */
export const FALLBACK_SIZE = { width: 160, height: 239 }

/** The cover's address in card size. Measuring the same address avoids a second download. */
export const coverAddress = (url: string) => picture(url, { width: COLUMN })

export const coverOf = ({ host, coverImg }: Cover) => coverAddress(host + coverImg)

export interface Size {
  width: number
  height: number
}

/** Undefined when the picture takes too long, and null when it fails. */
export async function measurePicture(address: string): Promise<Size | undefined | null> {
  const image = new Image()
  image.src = address
  // the size is known after the first bytes, long before the picture is loaded, but no event tells it
  for (let waited = 0; waited < TIMEOUT && !image.naturalWidth && !image.complete; waited += STEP)
    await delay(STEP)
  const { naturalWidth: width, naturalHeight: height, complete } = image
  if (width) return { width, height }
  return complete ? null : undefined
}

/** By address. */
const sizes = shallowReactive(new Map<string, Size>())

/** Undefined until `loadImage` has measured the cover. */
export const coverSize = (post: Cover) => sizes.get(coverOf(post))

export async function loadImage(post: Cover) {
  if (!coverSize(post)) sizes.set(coverOf(post), (await measurePicture(coverOf(post))) ?? FALLBACK_SIZE)
}

export const preLoadImg = (posts: Cover[]) => Promise.all(posts.map(loadImage))
