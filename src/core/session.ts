import { HOUR, storage } from './storage'

/** The login token: it travels in the header of gateway calls, and nowhere else by itself. */
const KEY = 'x-stream-id-jssdk'

export const getToken = () => storage.get<string>(KEY) ?? ''
export const setToken = (token: string) => storage.set(KEY, token, 10 * HOUR)
export const clearToken = () => storage.remove(KEY)
