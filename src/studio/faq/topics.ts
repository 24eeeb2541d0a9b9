import { settings } from '@/core/settings'
import type { GuessedQuestion } from './api'

/** A help topic, explained in pictures. */
interface Topic {
  title?: string
  images?: string[]
}

const pictures = (...names: string[]) => names.map(name => `/customerService/${name}.png`)

const BUILT_IN = new Map<string, Topic>([
  [
    'aboutAppointment',
    { title: '如何预约拍摄？', images: pictures(...[1, 2, 3, 4].map(step => `aboutAppointment_${step}`)) },
  ],
  ['aboutPhotoCut', { images: pictures('aboutCutPhoto') }],
  ['userMemberlv1', { images: pictures('userMemberlv1') }],
  ['userMemberlv2', { images: pictures('userMemberlv2') }],
  ['userMemberlv3', { images: pictures('userMemberlv3') }],
  ['userMemberlv4', { images: pictures('userMemberlv4') }],
])

/** Suggested questions can add topics or replace built-in ones. */
export function topicOf(key: string, guessed: GuessedQuestion[]) {
  const topic = guessed.filter(({ question }) => question === key).at(-1) ?? BUILT_IN.get(key)
  return (
    topic && { title: topic.title, pictures: (topic.images ?? []).map(path => settings.imageHost + path) }
  )
}
