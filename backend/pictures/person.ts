import { createAvatar } from '@dicebear/core'
import * as lorelei from '@dicebear/lorelei'
import { memoize } from 'es-toolkit'

/** Where the drawing of a person has its middle and its shoulders, and the room that wide hair needs. */
export const person = { middle: 500, shoulders: 880, width: 760 }

/** The same seed is the same person in every picture. */
export const drawPerson = memoize((seed: string): string => {
  const avatar = createAvatar(lorelei, {
    seed,
    mouth: ['happy01', 'happy02', 'happy04', 'happy05', 'happy06'],
    eyebrows: ['variant04', 'variant05', 'variant06', 'variant07', 'variant08'],
    beardProbability: 0,
    glassesProbability: 8,
    clip: false,
  }).toString()
  const lines = avatar.slice(avatar.indexOf('</metadata>') + '</metadata>'.length, -'</svg>'.length)
  return lines.replaceAll(' clip-rule="evenodd"', '')
})
