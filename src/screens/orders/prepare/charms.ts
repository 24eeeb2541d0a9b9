import { groupBy } from 'es-toolkit'
import { getCharmWorkplaceConfigApi } from '@/studio/charm/api'
import { useOrders } from '@/studio/order/store'

/** Loads the questionnaire, and saves the styles for the page with samples. */
export async function loadCharms(module?: string) {
  const config = await getCharmWorkplaceConfigApi({ module })
  if (!config?.type) return { charms: [], attributes: [] }
  const charms = config.type.map(charm => ({ images: [], ...charm }))
  useOrders().workplaceConfigType = groupBy(charms, ({ charmType }) => charmType)
  return { charms, attributes: config.attribute ?? [] }
}
