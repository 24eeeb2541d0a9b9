import { escape } from 'es-toolkit'
import { appRouter } from '@/core/navigation/appRouter'
import { addressOf, type RouteName } from '@/core/navigation/table'
import { toast } from '@/core/notices'
import { settings } from '@/core/settings'
import { openOutside } from '../links/links'
import type { ProtocolKey } from '../user/records'
import { useUser } from '../user/store'
import { chooseVersion } from './records'

/** The back end keeps no record of who has agreed to the charter. */
type AgreementKey = ProtocolKey | 'gift_card_charter'

/** Agreements whose texts the app carries, by the page that shows them. */
export const AGREEMENT_PAGES: Record<string, AgreementKey[]> = {
  protocol: ['blue_user_protocol'],
  privacyAgreement: ['privacy_and_third_protocol', 'third_protocol'],
  thirdPartyList: ['third_protocol'],
  communityProtocol: ['content_protocol'],
  giftCardRule: ['gift_card_charter'],
} satisfies Partial<Record<RouteName, AgreementKey[]>>

/** The operator's texts: "texts/<agreement>/<version>.html". A new version is a new file. "{operator}" is the company's name. */
const TEXTS = import.meta.glob<string>('./texts/*/*.html', { query: '?raw', import: 'default' })

const latestOf = (key: AgreementKey) =>
  useUser().userProtocolList.find(({ userProtocolKey }) => userProtocolKey === key)

/** The text of an agreement in the wanted version, else in the one that is in force. */
export async function agreementText(key: AgreementKey, wanted = '') {
  const folder = `./texts/${key}/`
  const versions = Object.keys(TEXTS)
    .filter(path => path.startsWith(folder))
    .map(path => path.slice(folder.length, -'.html'.length))
  const version = chooseVersion(versions, wanted || String(latestOf(key)?.latestVersion ?? ''))
  const html = await TEXTS[`${folder}${version}.html`]()
  return html.replaceAll('{operator}', () => escape(settings.operator.name))
}

/** Shows an agreement as the operator publishes it, or as the app carries it while no address is known. */
export function openAgreement(key: ProtocolKey, missingText = '暂时无法查看，请稍后再试') {
  const address = latestOf(key)?.userProtocolUrl
  if (address) return openOutside(address)
  const page = Object.entries(AGREEMENT_PAGES).find(([, [first]]) => first === key)?.[0]
  if (page) return appRouter.open(addressOf(page))
  toast(missingText)
}
