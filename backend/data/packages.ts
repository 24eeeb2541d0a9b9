import type { StoreType } from '../../src/studio/brands/records'
import type { Setting } from './pictures'

/** Products at a lower price when booked together. */
export interface Package {
  packageId: number
  line: StoreType
  name: string
  setting: Setting
  subPackages: SubPackage[]
}

export interface SubPackage {
  subPackageId: number
  name: string
  setting: Setting
  /** The discount in yuan. */
  decrease: number
  /** The customer chooses one product for each slot. */
  slots: { groupId: number; name: string; spuIds: number[] }[]
}

const slot = (groupId: number, name: string, ...spuIds: number[]) => ({ groupId, name, spuIds })

export const createPackages = (): Package[] => [
  {
    packageId: 701,
    line: 'blue',
    name: '入职套餐',
    setting: 'cool/xiaotang',
    subPackages: [
      {
        subPackageId: 7011,
        name: '证件照 + 职业形象照',
        setting: 'cool/xiaotang',
        decrease: 60,
        slots: [slot(1, '证件照', 1001, 1002), slot(2, '形象照', 1004)],
      },
      {
        subPackageId: 7012,
        name: '签证照 + 毕业照 + 形象照',
        setting: 'film/qing',
        decrease: 90,
        slots: [slot(1, '签证照', 1002), slot(2, '毕业照', 1005), slot(3, '形象照', 1004)],
      },
    ],
  },
  {
    packageId: 702,
    line: 'blue',
    name: '好朋友套餐',
    setting: 'film/fei+hua',
    subPackages: [
      {
        subPackageId: 7021,
        name: '闺蜜写真 + 生日纪念照',
        setting: 'film/fei+hua',
        decrease: 80,
        slots: [slot(1, '合影', 1006, 1008), slot(2, '单人', 1007, 1009)],
      },
    ],
  },
  {
    packageId: 703,
    line: 'gold',
    name: '大师一日',
    setting: 'taupe/jia',
    subPackages: [
      {
        subPackageId: 7031,
        name: '大师肖像 + 大师形象照',
        setting: 'taupe/jia',
        decrease: 300,
        slots: [slot(1, '肖像', 2001, 2002), slot(2, '形象照', 2003)],
      },
    ],
  },
]
