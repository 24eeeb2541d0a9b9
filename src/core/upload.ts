import { debounce } from 'es-toolkit'
import { ApiError } from './apiError'
import { toast } from './notices'
import { getUploadTokenApi } from './services'
import { settings } from './settings'
import { MINUTE } from './storage'

interface UploadOptions {
  project: string
  dirRule?: string
  /** The file's name in the storage. Default: generated there. */
  key?: string
  /** From 0 to 1. */
  onProgress?: (share: number) => void
}

const FAILED = '上传失败'

/** Returns the address of the stored picture. Rejects with an `ApiError` after its message was shown. */
export async function uploadImage(file: Blob, { project, dirRule, key, onProgress }: UploadOptions) {
  const { token, host } = await getUploadTokenApi({ project, dirRule })
  const form = new FormData()
  form.set('token', token)
  if (key) form.set('key', key)
  form.set('file', file)

  const url = (await postForm(form, onProgress))?.url
  if (url) return `${host}/${url}`
  toast(FAILED)
  throw new ApiError(FAILED)
}

/**
 * Uses XMLHttpRequest because `fetch` reports no progress. Not sent through the request layer, since the
 * storage must not get the login token.
 */
function postForm(form: FormData, onProgress?: (share: number) => void) {
  return new Promise<{ url?: string } | null>(resolve => {
    const request = new XMLHttpRequest()
    request.open('POST', settings.uploadUrl)
    request.responseType = 'json'
    const endIfStuck = debounce(() => request.abort(), MINUTE)
    request.upload.onprogress = ({ loaded, total }) => {
      endIfStuck()
      if (total) onProgress?.(loaded / total)
    }
    request.onloadend = () => {
      endIfStuck.cancel()
      resolve(request.status >= 200 && request.status < 300 ? request.response : null)
    }
    request.send(form)
    endIfStuck()
  })
}
