import { openAddress } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { toast } from '@/core/notices'
import { settings } from '@/core/settings'
import { brandBy } from '../brands/records'
import { openOutside } from './links'
import { startPageOf } from './miniPrograms'

/** Opens a recommended product in the app or a mini program, depending on its brand. */
export function openItem({ brand, id }: { brand: string; id: number | string }) {
  const line = brandBy('productKey', brand)
  if (line?.soldIn === 'app')
    return void appRouter.push('prodDetail', { brand: line.code, showPid: id, pickPid: id })
  if (line?.soldIn === 'familyProgram') return openAddress(startPageOf(settings.miniProgramIds.FAMILY))
  void openOutside(settings.studioSite)
}

/** Opens a story: a web page or a page of the app. Videos need WeChat's mini program. */
export function openArticle({ nodeType, nodeContent }: { nodeType: string; nodeContent: string }) {
  if (nodeType === 'link') void openOutside(nodeContent)
  if (nodeType === 'mini_app') void appRouter.open(nodeContent)
  if (nodeType === 'wechat_video') toast('请在微信小程序中查看')
}
