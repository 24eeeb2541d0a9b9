import { createAvatar } from '@dicebear/core'
import * as lorelei from '@dicebear/lorelei'
import { memoize } from 'es-toolkit'
import { drawClothes, NECK, type Occasion } from './clothes'

/** In the drawing of a person: the middle, the lowest visible point, and the width with arms. */
export const person = { middle: 470, waist: 1750, width: 900 }

export const isChild = (seed: string) => ['dan', 'cheng', 'le', 'ying'].includes(seed)

/** The same seed always draws the same person. The backdrop decides the clothes. */
export function drawPerson(seed: string, occasion: Occasion) {
  // children have narrow shoulders
  const atNeck = (part: string) =>
    `<g transform="translate(${person.middle} 786)${isChild(seed) ? ' scale(.9 1)' : ''}">${part}</g>`
  return atNeck(NECK) + drawHead(seed) + atNeck(drawClothes(seed, occasion, isChild(seed)))
}

const drawHead = memoize((seed: string): string => {
  const avatar = createAvatar(lorelei, {
    seed,
    // the two heads whose necks fit the collars
    head: ['variant01', 'variant02'],
    mouth: ['happy01', 'happy02', 'happy04', 'happy05', 'happy06'],
    eyebrows: ['variant04', 'variant05', 'variant06', 'variant07', 'variant08'],
    beardProbability: 0,
    glassesProbability: 8,
    clip: false,
  }).toString()
  const lines = avatar.slice(avatar.indexOf('</metadata>') + '</metadata>'.length, -'</svg>'.length)
  return lines.replaceAll(' clip-rule="evenodd"', '')
})
