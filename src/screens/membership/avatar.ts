import { settings } from '@/core/settings'

export const avatarOf = ({ avatar }: { avatar?: string }) =>
  avatar || `${settings.imageHost}/profile/default-avatar.png`
