import { fontFamily } from './title'

/** Size, text, and where the arrow goes from the note. */
const notes = new Map<string, [width: number, height: number, text: string, arrow: string]>([
  ['community_step_1', [584, 644, '大家的照片和故事', 'M400 330c90 30 120 90 90 180m-34-28 32 34 30-36']],
  ['community_step_2', [750, 364, '按话题看照片', 'M300 120c-40-30-80-40-130-30m30-34-38 30 34 34']],
  ['community_step_3', [434, 332, '发布你的照片', 'M330 170c40 20 50 50 40 90m-30-20 30 28 24-34']],
  ['community_step_4', [515, 362, '你发布的都在这里', 'M410 180c50 20 60 60 46 110m-34-24 32 32 26-38']],
  ['service_step_1_1', [670, 356, '按主题找答案', 'M335 220v70m-28-28 28 30 28-30']],
  ['service_step_1_2', [699, 337, '大家常问的问题', 'M350 200v70m-28-28 28 30 28-30']],
])

/** What a first visit is told, in white ink on the darkened page. */
export function drawGuide(name: string) {
  const note = notes.get(name)
  if (!note) return
  const [width, height, text, arrow] = note
  const content =
    `<text x="${width / 2}" y="${height * 0.42}" text-anchor="middle" font-family="${fontFamily}" font-size="40" font-weight="600" fill="#fff">${text}</text>` +
    `<path d="${arrow}" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`
  return { width, height, content }
}
