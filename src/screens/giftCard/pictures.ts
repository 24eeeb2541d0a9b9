import { settings } from '@/core/settings'

export const giftCardPicture = (name: string) => `${settings.imageHost}/giftCard/${name}.png`
