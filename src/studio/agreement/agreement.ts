import { escape } from 'es-toolkit'
import { appRouter } from '@/core/navigation/appRouter'
import { addressOf, type RouteName } from '@/core/navigation/table'
import { toast } from '@/core/notices'
import { settings } from '@/core/settings'
import { openOutside } from '../links/links'
import type { ProtocolKey } from '../user/records'
import { useUser } from '../user/store'
import { chooseVersion } from './records'

/** The back end does not record consent to the gift card charter. */
type AgreementKey = ProtocolKey | 'gift_card_charter'

/** Pages with agreements that are part of the app. */
export const AGREEMENT_PAGES: Record<string, AgreementKey[]> = {
  protocol: ['blue_user_protocol'],
  privacyAgreement: ['privacy_and_third_protocol', 'third_protocol'],
  thirdPartyList: ['third_protocol'],
  communityProtocol: ['content_protocol'],
  giftCardRule: ['gift_card_charter'],
} satisfies Partial<Record<RouteName, AgreementKey[]>>

/**
 * Files are "texts/<agreement>/<version>.html". Add a file for a new version. "{operator}" is replaced by the
 * company's name.
 */
const TEXTS = import.meta.glob<string>('./texts/*/*.html', { query: '?raw', import: 'default' })

const latestOf = (key: AgreementKey) =>
  useUser().userProtocolList.find(({ userProtocolKey }) => userProtocolKey === key)

/** The text in the wanted version, or else the current one. */
export async function agreementText(key: AgreementKey, wanted = '') {
  const folder = `./texts/${key}/`
  const versions = Object.keys(TEXTS)
    .filter(path => path.startsWith(folder))
    .map(path => path.slice(folder.length, -'.html'.length))
  const version = chooseVersion(versions, wanted || String(latestOf(key)?.latestVersion ?? ''))
  const html = await TEXTS[`${folder}${version}.html`]()
  return html.replaceAll('{operator}', () => escape(settings.operator.name))
}

/** Opens the published agreement, or the app's own copy when no address is known. */
export function openAgreement(key: ProtocolKey, missingText = '暂时无法查看，请稍后再试') {
  const address = latestOf(key)?.userProtocolUrl
  if (address) return openOutside(address)
  const page = Object.entries(AGREEMENT_PAGES).find(([, [first]]) => first === key)?.[0]
  if (page) return appRouter.open(addressOf(page))
  toast(missingText)
}
