import { toast, withLoading } from '../notices'
import { useExclusive } from '../useExclusive'
import { checkPermission } from './permissions'
import { saveFile } from './pictures'

/**
 * Saves one picture at a time behind the overlay, and says how it went. `save` gives nothing when it did not
 * try: without the permission, or while another save runs.
 */
export function useSaveToAlbum() {
  const { running: saving, run: save } = useExclusive(async (address: string, fileName: string) => {
    if (!(await checkPermission('Album'))) return
    try {
      await withLoading('正在保存', () => saveFile(address, fileName))
      toast('保存成功')
      return { saved: true }
    } catch (failure) {
      toast('保存失败，请重试')
      return { saved: false, error: String(failure) }
    }
  })
  return { saving, save }
}
