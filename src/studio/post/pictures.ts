import { settings } from '@/core/settings'

export const communityPicture = (name: string) => `${settings.imageHost}/theCircle/static/${name}.png`
