import { SEASONS } from '../data/seasonList'
import type { Tour } from './sections'

export const seasonTour: Tour = {
  title: 'Campaigns',
  rows: () => [
    ...Object.values(SEASONS).map(({ name, address }) => ({ what: name, link: `/#${address}` })),
    { what: 'May publish once, in the school season', value: '林小满' },
    { what: 'A character without posts', value: '留学生' },
  ],
}
