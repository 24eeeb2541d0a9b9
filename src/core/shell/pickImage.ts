import { choosePictureFiles } from '../fileInput'
import { shell } from './bridge'
import { checkPermission } from './permissions'

/**
 * Pictures from the phone's gallery; none when the customer refuses or closes it. A `count` above 1 allows
 * several, and is no limit: galleries know none.
 */
export async function pickImage({ count = 1 } = {}): Promise<File[]> {
  if (!(await checkPermission('File'))) return []
  return shell()?.pickFromGallery(count > 1) ?? choosePictureFiles(count > 1)
}
