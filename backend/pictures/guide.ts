import { fontFamily } from './title'

const down = (x: number, y: number) => `M${x} ${y}v70m-28-28 28 30 28-30`
const downLeft = 'M130 95c-20 35-60 55-110 55m26-26-28 26 34 12'

/** Size, text, direction of the arrow, and the text's position when it is not near the middle. */
const notes = new Map<
  string,
  [width: number, height: number, text: string, arrow: string, place?: [x: number, y: number]]
>([
  ['community_step_1', [584, 644, '大家的照片和故事', 'M280 215c-10-70-50-120-120-150m14 40-20-42 46-10']],
  ['community_step_2', [750, 364, '按话题看照片', 'M300 120c-40-30-80-40-130-30m30-34-38 30 34 34']],
  ['community_step_3', [434, 332, '发布你的照片', 'M330 170c40 20 50 50 40 90m-30-20 30 28 24-34']],
  ['community_step_4', [515, 362, '你发布的都在这里', 'M410 180c50 20 60 60 46 110m-34-24 32 32 26-38']],
  [
    'service_step_1_1',
    [670, 356, '这些事可以自己办', 'M570 334c36 0 54-16 58-52m-24 20 24-24 20 26', [400, 346]],
  ],
  ['service_step_1_2', [699, 337, '大家常问的问题', down(420, 140), [420, 120]]],
  ['index_step_1_2', [476, 199, '常用的服务在这里', down(238, 115)]],
  ['index_step_2_2', [378, 177, '有问题找客服', 'M240 105c30 40 70 50 120 45m-28-24 30 24-26 22']],
  ['index_step_2_3', [378, 177, '选好的在购物车', 'M240 105c30 40 70 50 120 45m-28-24 30 24-26 22']],
  ['profile_step_1_2', [485, 235, '你的卡券在这里', down(242, 140)]],
  ['profile_step_2_1', [435, 241, '更多服务在这里', down(217, 145)]],
  ['allproduct_step_1_2', [465, 239, '在这里切换品牌', 'M232 52V6m-20 20 20-22 20 22']],
  ['allproduct_step_2_2', [465, 215, '按分类找产品', 'M90 76H14m24-24L12 76l26 24']],
  ['milestone_step_1_1', [434, 166, '这是你的会员等级', downLeft]],
  ['milestone_step_3_1', [502, 166, '每次拍摄都在成长', downLeft]],
  ['milestone_step_2_1', [490, 166, '达成后来领取奖励', downLeft]],
])

/** Sizes of the frames around the explained parts. */
const frames = new Map([
  ['index_step_1_1', [798, 544]],
  ['index_step_2_1', [108, 260]],
  ['profile_step_1_1', [708, 184]],
  ['profile_step_2_2', [670, 166]],
  ['allproduct_step_1_1', [750, 266]],
  ['allproduct_step_2_1', [176, 1000]],
  ['milestone_step_1_2', [188, 188]],
  ['milestone_step_2_2', [750, 128]],
  ['milestone_step_3_2', [324, 456]],
])

function drawFrame(name: string) {
  const [width, height] = frames.get(name) ?? []
  if (!width) return
  const content = `<rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="28" fill="#fff" fill-opacity=".18" stroke="#fff" stroke-width="4" stroke-dasharray="14 12" stroke-linecap="round"/>`
  return { width, height, content }
}

/** The notes for newcomers, in white on the darkened page. */
export function drawGuide(name: string) {
  const note = notes.get(name)
  if (!note) return drawFrame(name)
  const [width, height, text, arrow, [x, y] = [width / 2, height * 0.42]] = note
  const content =
    `<text x="${x}" y="${y}" text-anchor="middle" font-family="${fontFamily}" font-size="40" font-weight="600" fill="#fff">${text}</text>` +
    `<path d="${arrow}" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`
  return { width, height, content }
}
