import type { TouchConfig, TouchReply } from '../../src/studio/marketing/records'
import { ORDER_BUTTONS } from '../data/marketing'
import { customerIfLoggedIn, type Replies } from '../reply'

export const marketing: Replies = {
  'GET /bsc-support/config/getConfigs': ({ chain }): TouchConfig => ({
    resourceSupports: [
      ...chain.campaigns.map(({ pages, resourceType, events, content }) => ({
        path: pages.join(','),
        position: pages[0].replaceAll('/', ''),
        pageResources: [{ resourceType, resourceId: content.resourceId, events }],
      })),
      {
        path: 'pages/order/index',
        position: 'pagesorderindex',
        pageResources: [{ resourceType: 'order_button', resourceId: ORDER_BUTTONS, events: [] }],
      },
    ],
  }),

  'POST /bsc-support/resource/getResources': (call): TouchReply[] => {
    const { chain, data } = call
    const customer = customerIfLoggedIn(call)
    const wanted = (data.resourceIdEvents as { resourceId: number }[]).map(({ resourceId }) => resourceId)
    return chain.campaigns
      .filter(
        ({ content, isFor }) =>
          wanted.includes(content.resourceId) && (!isFor || (customer && isFor(customer))),
      )
      .map(({ content }) => content)
  },
}
