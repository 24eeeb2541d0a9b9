import { openAddress, withQuery } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { openLink } from '../links/links'
import { useProducts } from '../product/store'
import type { TipContent } from './records'

/** Opens the link of a note. An explanation page gets its content with the link. */
export function followTip({ action }: TipContent, brand: string) {
  const contents = action?.template?.templateContents ?? []
  if (contents.length) {
    const first = (type: string) => contents.find(content => content.type === type)?.value ?? ''
    useProducts().specialExplanation = { img: first('image'), tipText: first('text') }
  }
  const { type, content = '' } = action ?? {}
  if (type === 'jump_app_page') return void appRouter.open(withQuery(`/${content}`, { type: brand }))
  if (type !== 'jump_h5') return

  const [, packagePath] = content.split('#/packageSelect/')
  if (content.includes('unreachableProduct'))
    return void appRouter.push('unreachableProduct', { type: brand })
  if (/#\/(prodDetail|packageDetail)\//.test(content)) return void openLink(content)
  if (!packagePath) return openAddress(content)
  const [line, packageId, subPackageId, storeId] = packagePath.split('?')[0].split('/')
  void appRouter.push('packageSelect', { brand: line, packageId, subPackageId, storeId })
}
