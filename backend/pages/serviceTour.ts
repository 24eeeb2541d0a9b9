import type { Tour } from './sections'

export const serviceTour: Tour = {
  title: 'Customer service and surveys',
  rows: ({ orders, inbox }) => [
    ...orders
      .filter(({ orderNo, asksSurvey }) => asksSurvey || inbox.questionnaires.has(orderNo))
      .map(({ orderNo, asksSurvey }) => ({
        what: 'The questionnaire of an order of 林小满',
        value: asksSurvey ? orderNo : `${orderNo}, answered`,
        link: `/#/snIndex/${orderNo}`,
      })),
    { what: "A ticket's rating", link: '/#/sn/afterSale/T1001' },
    { what: 'The feedback form', link: '/#/FeedbackForm' },
    { what: 'Service messages', link: '/#/messageSubscribe' },
    {
      what: "WeChat's sign-in",
      value: 'for a browser whose user agent says "MicroMessenger"; service messages are subscribed after it',
    },
  ],
}
