import type { Content } from '@/studio/product/records'

export interface Samples {
  /** Groups with a name get a tab. */
  groups: { name: string; pictures: string[] }[]
  video?: { address: string; cover: string }
}

export function toSamples(contents: readonly Content[]): Samples {
  const video = contents.findLast(({ type }) => type === 'video')
  return {
    groups: contents.flatMap(({ type, value, subContents = [] }) => {
      if (type === 'text') return { name: value, pictures: subContents.map(({ value }) => value) }
      return type === 'image' ? { name: '', pictures: [value] } : []
    }),
    video: video?.action?.content ? { address: video.action.content, cover: video.value } : undefined,
  }
}
