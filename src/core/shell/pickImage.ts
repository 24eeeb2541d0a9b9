import { choosePictureFiles } from '../fileInput'
import { shell } from './bridge'
import { checkPermission } from './permissions'

/**
 * Pictures from the phone's gallery; empty when cancelled. A `count` above 1 allows several, but galleries do
 * not enforce the number.
 */
export async function pickImage({ count = 1 } = {}): Promise<File[]> {
  if (!(await checkPermission('File'))) return []
  return shell()?.pickFromGallery(count > 1) ?? choosePictureFiles(count > 1)
}
