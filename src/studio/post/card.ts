import type { Post } from '../community/records'
import type { Size } from './cover'

/** The fields of a post card, for posts of the community and of product pages. */
export type PostCardData = Partial<Post>

const COVER_WIDTH = 319.5
const TALLEST_COVER = COVER_WIDTH / 0.67 + 2

/** In rpx, like all heights here. */
export const coverHeight = ({ width, height }: Partial<Size> = {}) =>
  width && height ? Math.min((COVER_WIDTH * height) / width, TALLEST_COVER) : TALLEST_COVER

export const captionOf = ({ commentTitle, comment }: PostCardData) => commentTitle || comment || ''

const LINE = 40
const LETTERS_IN_A_LINE = 11
const AUTHOR_ROW = 92

/** The height below the cover. */
export const captionHeight = (post: PostCardData) =>
  AUTHOR_ROW + LINE * Math.min(2, Math.ceil(captionOf(post).length / LETTERS_IN_A_LINE))

/** 12345 becomes "1.2w+". */
export const shortCount = (count = 0) =>
  count < 10000 ? String(count) : `${(count / 10000).toFixed(1)}w${count % 10000 ? '+' : ''}`
