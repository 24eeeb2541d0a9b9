import type { StoreType } from '../../src/studio/brands/records'
import type { Setting } from './pictures'

/** The picture above each brand line's products. */
export const FACES: Partial<Record<StoreType, Setting>> = {
  blue: 'cool/xiaotang',
  gold: 'taupe/jia',
  family: 'peach/wan+ying',
  kids: 'sunny/cheng',
  dorve: 'blush/wan',
}

/** Occasions, with their product ids. */
export const OCCASIONS: Record<string, number[]> = {
  求职: [1001, 1004, 2003],
  毕业: [1005, 1006],
  出国签证: [1002],
  结婚: [1003, 3003, 5001, 5002],
  生日: [1007, 4001, 4002],
  情侣: [1008, 1003],
  好朋友: [1006, 2004],
  和爸妈一起: [2002, 3001, 3002, 3003],
  宝宝: [3004, 4001, 4004],
  换个样子: [1009, 2001, 5003, 5004],
}

/** The text below each group's name. */
export const GROUP_TEXTS: Record<string, string> = {
  证件照: '当天可取',
  形象照: '第一印象',
  写真: '随你喜欢',
  大师肖像: '一次一位',
  全家福: '人齐就拍',
  婚纱: '轻轻松松',
}

/** Groups with subgroups. */
export const SUBGROUPS: Record<string, Record<string, number[]>> = {
  写真: { 和喜欢的人: [1006, 1008], 只有自己: [1007, 1009], 花与国风: [5003, 5004] },
}
