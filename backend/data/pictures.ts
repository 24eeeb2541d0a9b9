import type { Article } from '../pictures/goods'

/** The host of every picture; what follows it is a path that the back end draws. */
export const PICTURES = '/pictures'

type Backdrop = 'cool' | 'taupe' | 'peach' | 'sunny' | 'lilac' | 'blush' | 'film' | 'blue' | 'red' | 'white'
type Shape =
  | 'square'
  | 'portrait'
  | 'id'
  | 'wide'
  | 'landscape'
  | 'tall'
  | 'strip'
  | 'banner'
  | 'story'
  | 'tile'
  | 'hero'
  | 'avatar'

/** Who stands in front of what: "peach/xiaotang+rong" are two people. */
export type Setting = `${Backdrop}/${string}`

/** The path of a photograph; "两行-标题~小字" is written on it. */
export const scene = (setting: Setting, shape: Shape, title = '') =>
  `/scene/${setting}/${shape}${title && `/${title}`}.jpg`

/** The path of a frame, an album or the like with such a photograph in it. */
export const article = (kind: Article, setting: Setting) => `/thing/${kind}/${setting}/photo.jpg`

/** The path of a store's front, with such photographs in its windows. */
export const shopFront = (setting: Setting, sign: string) => `/thing/shop/${setting}/${sign}.jpg`

/** The long sheet that tells what a visit is like. */
export const serviceSheet = (line: string) =>
  `${PICTURES}/large/profile/store-service-detail-${line === 'gold' ? 'gold' : 'blue'}.jpg`

export const avatar = (seed: string) => `${PICTURES}/avatar/${seed}.jpg`
