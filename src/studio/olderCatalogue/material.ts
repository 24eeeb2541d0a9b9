import type { MaterialReply } from './reply'

/** What a product page lists under its service standards, with the icon of each line. */
const SERVICE_ITEMS = {
  hz: { id: 'hz', name: '化妆', sort: 10, img: 'service-hz', goldImg: 'dashi-zaoxing' },
  fz: { id: 'fz', name: '服装', sort: 9, img: 'service-fz', goldImg: 'dashi-fuzhuang' },
  ps: { id: 'ps', name: '拍摄', sort: 8, img: 'service-ps', goldImg: 'dashi-paishe' },
  xt: { id: 'xt', name: '修图', sort: 7, img: 'service-xt', goldImg: 'dashi-jingxiudipian' },
  cy: { id: 'cy', name: '打印', sort: 6, img: 'service-cy', goldImg: 'dashi-dayin' },
}
type ServiceCode = keyof typeof SERVICE_ITEMS
export type ServiceItem = (typeof SERVICE_ITEMS)[ServiceCode] & { text: string }

export type ProductExtend = ReturnType<typeof handleNodeExtend>

/** Pictures and texts of a product or a package, with whole addresses. */
export function handleNodeExtend(reply: MaterialReply) {
  const { host = '', productImgForInfo: images = {}, sampleInfo = {}, productExplanation } = reply
  const {
    serviceExplanationItem = {},
    serviceExplanationTexts,
    serviceExplanationImgs = [],
  } = reply.serviceExplanation ?? {}
  const full = (path?: string) => (path ? host + path : undefined)

  return {
    serviceItemSet: Object.entries(serviceExplanationItem).flatMap(([code, text]): ServiceItem[] =>
      code in SERVICE_ITEMS ? [{ ...SERVICE_ITEMS[code as ServiceCode], text }] : [],
    ),
    serviceExplanationTexts,
    imgForExplanation: full(productExplanation?.img),
    nameForExplanation: productExplanation && (productExplanation.name || '产品类型说明'),
    imgForSelect: full(images.imgForSelect),
    imgForCart: full(images.imgForCart),
    imgForList: full(images.imgForList),
    imgForDetail: images.imgForDetail?.map(path => host + path),
    videoCoverImg: full(sampleInfo.videoCoverImg),
    videoUrl: sampleInfo.videoUrl,
    samples: sampleInfo.samples?.length ? { samples: sampleInfo.samples, host } : undefined,
    imgForService: serviceExplanationImgs.map(({ img, city = [] }) => ({
      img: host + img,
      noCityLimit: !city.length,
      city: city.map(String),
    })),
  }
}
