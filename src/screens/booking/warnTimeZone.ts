import { confirm } from '@/core/notices'
import { isBeijingTimezone } from '@/core/time'

export function warnTimeZone() {
  if (!isBeijingTimezone())
    void confirm({ content: '设备时间非标准北京时间，建议您预约后校准时间，确保按时拍摄', showCancel: false })
}
