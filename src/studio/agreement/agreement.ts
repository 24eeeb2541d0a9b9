import { appRouter } from '@/core/navigation/appRouter'
import { addressOf, type RouteName } from '@/core/navigation/table'
import { toast } from '@/core/notices'
import { openOutside } from '../links/links'
import type { ProtocolKey } from '../user/records'
import { useUser } from '../user/store'
import { chooseVersion } from './records'

/** Agreements whose texts the app carries, by the page that shows them. */
export const AGREEMENT_PAGES: Record<string, ProtocolKey[]> = {
  protocol: ['blue_user_protocol'],
  privacyAgreement: ['privacy_and_third_protocol', 'third_protocol'],
  thirdPartyList: ['third_protocol'],
  communityProtocol: ['content_protocol'],
} satisfies Partial<Record<RouteName, ProtocolKey[]>>

/** The operator's texts: "texts/<agreement>/<version>.html". A new version is a new file. */
const TEXTS = import.meta.glob<string>('./texts/*/*.html', { query: '?raw', import: 'default' })

const latestOf = (key: ProtocolKey) =>
  useUser().userProtocolList.find(({ userProtocolKey }) => userProtocolKey === key)

/** The text of an agreement in the wanted version, else in the one that is in force. */
export function agreementText(key: ProtocolKey, wanted = '') {
  const folder = `./texts/${key}/`
  const versions = Object.keys(TEXTS)
    .filter(path => path.startsWith(folder))
    .map(path => path.slice(folder.length, -'.html'.length))
  const version = chooseVersion(versions, wanted || String(latestOf(key)?.latestVersion ?? ''))
  return TEXTS[`${folder}${version}.html`]()
}

/** Shows an agreement as the operator publishes it, or as the app carries it while no address is known. */
export function openAgreement(key: ProtocolKey, missingText = '暂时无法查看，请稍后再试') {
  const address = latestOf(key)?.userProtocolUrl
  if (address) return openOutside(address)
  const page = Object.entries(AGREEMENT_PAGES).find(([, [first]]) => first === key)?.[0]
  if (page) return appRouter.open(addressOf(page))
  toast(missingText)
}
