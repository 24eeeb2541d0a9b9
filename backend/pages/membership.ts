import { html } from 'hono/html'
import { plainPage } from './plainPage'
import type { Tour } from './sections'

export const membershipTour: Tour = {
  title: 'Members',
  rows: () => [
    { what: '林小满', value: 'the ordinary member', link: '/#/home/profile' },
    { what: '苏禾', value: 'a new level and new medals, not announced yet' },
    { what: '陈大川', value: 'no points, coupons or birthday' },
    { what: '周小雨', value: 'birthday in three days' },
    {
      what: '沈阿姨',
      value: 'top level, with a gift to claim, expiring points, and long lists of rewards and coupons',
    },
    { what: 'A reward that was withdrawn', link: '/#/member/welfare?id=511' },
    { what: 'The address for a lottery prize', link: '/#/address?type=luckDraw&id=1' },
  ],
}

export const certificatesPage = () =>
  plainPage(
    '条款&资质',
    html`<p><a href="/#/protocol">青禾映服务协议</a></p>
      <p><a href="/#/privacyAgreement">青禾映隐私政策</a></p>
      <p><a href="/#/qualification">资质公示</a></p>`,
  )
