import type { Article } from '../pictures/goods'

/** Host of all pictures. The path after it tells the back end what to draw. */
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

/** Backdrop and people: "peach/xiaotang+rong" shows two people. */
export type Setting = `${Backdrop}/${string}`

/** A photo, with an optional title "两行-标题~小字". */
export const scene = (setting: Setting, shape: Shape, title = '') =>
  `/scene/${setting}/${shape}${title && `/${title}`}.jpg`

/** A frame, album or other article with the photo in it. */
export const article = (kind: Article, setting: Setting) => `/thing/${kind}/${setting}/photo.jpg`

/** A shop front with the photo in its window. */
export const shopFront = (setting: Setting, sign: string) => `/thing/shop/${setting}/${sign}.jpg`

/** The long picture that explains a visit. */
export const serviceSheet = (line: string) =>
  `${PICTURES}/large/profile/store-service-detail-${line === 'gold' ? 'gold' : 'blue'}.jpg`

export const avatar = (seed: string) => `${PICTURES}/avatar/${seed}.jpg`
