import type { Post } from '../data/posts'
import type { Tour } from './sections'

const SPECIAL: Record<string, (post: Post) => boolean | undefined> = {
  'A post with nine photos': ({ photos }) => photos.length === 9,
  'A post by the studio': ({ userId }) => userId === 41,
  'A post whose photo is lost': ({ photos }) => photos[0].host === '/lost',
  'The featured post of 林小满': ({ userId, featured }) => userId === 1 && featured,
  'A post of 林小满 that breaks the rules': ({ userId, breaksRules }) => userId === 1 && breaksRules,
  'Another customer’s post that breaks the rules': ({ userId, breaksRules }) => userId !== 1 && breaksRules,
}

export const communityTour: Tour = {
  title: 'The community',
  rows: ({ posts }) => [
    { what: 'The feed', link: '/#/communityIndex' },
    { what: 'Has posts, new likes and orders to post', value: '林小满', link: '/#/theCircleMy' },
    { what: 'Has no post, no like and nothing to post', value: '陈大川' },
    { what: 'A word that finds many pages', value: '青禾映', link: '/#/communitySearch' },
    ...Object.entries(SPECIAL).flatMap(([what, fits]) => {
      const post = posts.find(fits)
      return post ? { what, link: `/#/theCircleDetail?contentId=${post.contentId}` } : []
    }),
    { what: 'The publishing norms', link: '/#/communityProtocol' },
  ],
}
