import { PICTURES, type Setting } from './pictures'

export const FACE_VALUES = {
  faceValueMin: 100,
  faceValueMax: 5000,
  faceValueList: [100, 200, 300, 500, 1000, 2000],
}

export interface Cover {
  id: number
  topicId: number
  title: string
  picture: string
}

/** Cover ids are 101, 102 … for topic 1. */
const topic = (id: number, title: string, covers: Record<string, Setting>) => ({
  id,
  title,
  covers: Object.entries(covers).map(([words, setting], index): Cover => ({
    id: id * 100 + index + 1,
    topicId: id,
    title: words,
    picture: `${PICTURES}/giftCover/${setting}/${words}.jpg`,
  })),
})

/** The topics on the page "送TA礼物". */
export const SERIES = [
  {
    id: 1,
    title: '重要的日子',
    topics: [
      topic(1, '生日快乐', {
        生日快乐: 'sunny/wenxing',
        又长一岁: 'lilac/fei',
        许个愿吧: 'blush/shan',
        岁岁欢喜: 'cool/cheng',
      }),
      topic(3, '新婚', { 百年好合: 'red/wan+hao', 我们结婚啦: 'blush/wan+hao' }),
      topic(4, '毕业了', { 前程似锦: 'film/qing', 后会有期: 'blue/qian+ling' }),
    ],
  },
  {
    id: 2,
    title: '想对你说',
    topics: [
      topic(2, '给妈妈', { 妈妈最美: 'blush/xiaowan', 常回家看看: 'peach/xiaowan+jiaming' }),
      topic(5, '欢迎小朋友', { 你好小朋友: 'peach/dan', 慢慢长大: 'sunny/shan+dan' }),
      topic(6, '谢谢你', { 谢谢你: 'cool/hua', 有你真好: 'taupe/rong+xing' }),
    ],
  },
]

export const TOPICS = SERIES.flatMap(({ topics }) => topics)

export const coverBy = (id?: number) => TOPICS.flatMap(({ covers }) => covers).find(cover => cover.id === id)
