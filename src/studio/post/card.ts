import type { ContentCard } from '../community/records'

/** The fields of a post card, for posts of the community and of product pages. */
export type CardContent = Partial<ContentCard>

const COVER_WIDTH = 319.5
const TALLEST_COVER = COVER_WIDTH / 0.67 + 2

/** In rpx, like all heights here. */
export const coverHeight = ({ imgWidth, imgHeight }: CardContent) =>
  imgWidth && imgHeight ? Math.min((COVER_WIDTH * imgHeight) / imgWidth, TALLEST_COVER) : TALLEST_COVER

export const captionOf = ({ commentTitle, comment }: CardContent) => commentTitle || comment || ''

const LINE = 40
const LETTERS_IN_A_LINE = 11
const AUTHOR_ROW = 92

/** The height below the cover. */
export const captionHeight = (post: CardContent) =>
  AUTHOR_ROW + LINE * Math.min(2, Math.ceil(captionOf(post).length / LETTERS_IN_A_LINE))

export const cardHeight = (post: CardContent) => coverHeight(post) + captionHeight(post)

/** 12345 becomes "1.2w+". */
export const shortCount = (count = 0) =>
  count < 10000 ? String(count) : `${(count / 10000).toFixed(1)}w${count % 10000 ? '+' : ''}`
