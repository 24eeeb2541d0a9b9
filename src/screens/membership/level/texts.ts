import type { MemberLevel } from '@/studio/user/records'

export const LEVEL_CONDITION: Record<MemberLevel, string> = {
  v1: '注册即可成为新鲜人',
  v2: '一年内消费2次，或成长值满1200',
  v3: '一年内消费4次，或成长值满5000',
  v4: '一年内消费6次，或成长值满10000',
}

export const RECHECK_RULE =
  '会员有效期满时，进行等级身份的复审。复审时，将根据会员复审日前的一年内消费情况，重新评定等级身份，未达到当前等级要求的，进行等级身份降级。'

export const LEVEL_RULE_LIST = [
  {
    type: 'growth',
    name: '成长值怎么获得',
    content: '实际消费获得的基础纪念值，会按比例转为成长值。\n用纪念值兑换福利，不会减少成长值。',
  },
  {
    type: 'upgrade',
    name: '如何升级',
    content:
      '成长值或消费次数，任意一项达到要求即可升级。\n青禾映和青禾映大师门店的订单完成后，计为一次消费；取消或退款的订单不计入。',
  },
  { type: 'validity', name: '等级有效期', content: `会员等级的有效期为一年。\n${RECHECK_RULE}` },
]
