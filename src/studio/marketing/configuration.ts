import { ignoreApiError } from '@/core/apiError'
import { consentGiven } from '@/core/consent'
import { storage } from '@/core/storage'
import { getTouchConfigApi } from './api'
import type { TouchConfig } from './records'

const STORED = 'touchConfig'

let loading: Promise<TouchConfig | undefined> | undefined

/** Asked for once at every start, whoever needs it waits for it. Without an answer, the last one known holds. */
export const touchConfig = () => (loading ??= load())

async function load() {
  await consentGiven
  try {
    const config = await getTouchConfigApi()
    storage.set(STORED, config)
    return config
  } catch (failure) {
    ignoreApiError(failure)
    return storage.get<TouchConfig>(STORED) ?? undefined
  }
}
