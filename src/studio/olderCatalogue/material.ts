import type { MaterialReply } from './reply'

/** The rows of a product page's service standards, with their icons. */
const SERVICE_ITEMS = [
  { id: 'hz', name: '化妆', img: 'service-hz', goldImg: 'dashi-zaoxing' },
  { id: 'fz', name: '服装', img: 'service-fz', goldImg: 'dashi-fuzhuang' },
  { id: 'ps', name: '拍摄', img: 'service-ps', goldImg: 'dashi-paishe' },
  { id: 'xt', name: '修图', img: 'service-xt', goldImg: 'dashi-jingxiudipian' },
  { id: 'cy', name: '打印', img: 'service-cy', goldImg: 'dashi-dayin' },
]

export type ProductExtend = ReturnType<typeof handleNodeExtend>

/** Pictures and texts of a product or package, with absolute addresses. */
export function handleNodeExtend(reply: MaterialReply) {
  const { host = '', productImgForInfo: images = {}, sampleInfo = {}, productExplanation } = reply
  const {
    serviceExplanationItem = {},
    serviceExplanationTexts = [],
    serviceExplanationImgs = [],
  } = reply.serviceExplanation ?? {}
  const full = (path?: string) => (path ? host + path : undefined)

  return {
    serviceItemSet: SERVICE_ITEMS.flatMap(item => {
      const given = serviceExplanationItem[item.id]
      const text = typeof given === 'object' ? given.text : given
      return text ? { ...item, text } : []
    }),
    serviceExplanationTexts: serviceExplanationTexts.map(({ title = '', info = '', city = [] }) => ({
      title,
      info,
      city: city.map(String),
    })),
    imgForExplanation: full(productExplanation?.img),
    nameForExplanation: productExplanation && (productExplanation.name || '产品类型说明'),
    imgForSelect: full(images.imgForSelect),
    imgForCart: full(images.imgForCart),
    imgForList: full(images.imgForList),
    imgForDetail: images.imgForDetail?.map(path => host + path),
    videoCoverImg: full(sampleInfo.videoCoverImg),
    videoUrl: sampleInfo.videoUrl,
    samples: (sampleInfo.samples ?? []).map(({ anchorPoint = '', urls = [] }) => ({
      anchorPoint,
      urls: urls.map(path => host + path),
    })),
    imgForService: serviceExplanationImgs.map(({ img, city = [] }) => ({
      img: host + img,
      noCityLimit: !city.length,
      city: city.map(String),
    })),
  }
}
