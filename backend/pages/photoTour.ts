import { PHOTO_ORDER_LABELS } from '../data/photoOrders'
import type { Tour } from './sections'

export const photoTour: Tour = {
  title: 'Finished photos of 林小满',
  rows: ({ orders, shares }) => [
    ...orders
      .filter(({ userId, label }) => userId === 1 && PHOTO_ORDER_LABELS.includes(label!))
      .map(({ label, orderNo }) => ({
        what: label!,
        value: orderNo,
        link: `/#/photoForDownload/${orderNo}${label === 'gold line' ? '/true' : ''}`,
      })),
    { what: 'The album', link: '/#/album' },
    { what: 'Crop a photo to an ID size', link: '/#/cutPhoto/selectPhoto' },
    { what: 'The last crop, made by the app', link: '/#/cutPhoto/download' },
    ...shares
      .slice(0, 1)
      .map(({ id }) => ({ what: "A friend's share for everybody", link: `/#/album/receive/${id}` })),
    {
      what: 'Receive a share',
      value:
        'Share from the album with 13800000002; a desktop browser copies the link. ' +
        'In a private window, log in as 陈大川 with that number, then paste it.',
    },
  ],
}
