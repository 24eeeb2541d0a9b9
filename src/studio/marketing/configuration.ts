import { ignoreApiError } from '@/core/apiError'
import { consentGiven } from '@/core/consent'
import { silently } from '@/core/request'
import { storage } from '@/core/storage'
import { getTouchConfigApi } from './api'
import type { TouchConfig } from './records'

const STORED = 'touchConfig'

let loading: Promise<TouchConfig | undefined> | undefined

/** Loaded once per start and shared. Falls back to the last known configuration. */
export const touchConfig = () => (loading ??= load())

async function load() {
  await consentGiven
  try {
    const config = await silently(getTouchConfigApi)
    storage.set(STORED, config)
    return config
  } catch (failure) {
    ignoreApiError(failure)
    return storage.get<TouchConfig>(STORED) ?? undefined
  }
}
