import type { Content } from '@/studio/product/records'

/** Photographs of a product, as its page lays them out. */
export interface Samples {
  /** Those with a name can be jumped to. */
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
