import { validatePhone } from '@/core/validators'
import type { ShooterInfo } from '@/studio/order/creation'
import type { Shooter } from '@/studio/reservation/shooter'
import type { User } from '@/studio/user/records'

/**
 * The message for the first missing field. Name, birthday and sex are required even when the form hides them.
 */
export function missingOf(shooter: Shooter, isPregnancyShoot: boolean) {
  if (!shooter.userName.trim()) return '请输入您的姓名'
  if (!shooter.userBirth) return '请选择您的生日'
  if (!shooter.userSex) return '请选择您的性别'
  if (shooter.isNotSelf && !shooter.contactPhone) return '请输入拍摄人的手机号'
  if (shooter.isNotSelf && !validatePhone(shooter.contactPhone)) return '请输入正确的手机号'
  if (isPregnancyShoot && !shooter.pregnancyWeek) return '请选择您的孕周'
}

export const toShooterInfo = (
  shooter: Shooter,
  user: Partial<User>,
  isPregnancyShoot: boolean,
): ShooterInfo => ({
  userName: shooter.userName,
  userPhone: user.phone,
  contact: shooter.isNotSelf ? shooter.contactPhone : '',
  userBirthday: shooter.userBirth,
  userSex: shooter.userSex,
  gestationalWeek: isPregnancyShoot ? (shooter.pregnancyWeek.match(/\d+/)?.[0] ?? null) : undefined,
  userPlatformOpenId: user.openId || undefined,
})
