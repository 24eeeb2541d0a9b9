export const PASSWORD_MIN = 6
export const PASSWORD_MAX = 16

/** ASCII letters, digits and punctuation except blanks and [ \ ] { | }. */
export const hasPasswordChars = (text: string) => /^[!-Z^-z~]+$/.test(text)

/** The message for the first invalid field; undefined when all are valid. */
export function passwordChangeError(old: string, next: string, repeated: string) {
  if (old.length < PASSWORD_MIN) return '旧密码有误，密码长度至少六位'
  if (next.length < PASSWORD_MIN) return '新密码长度至少为六位'
  if (next !== repeated) return '两次新密码输入不一致'
  if (next === old) return '旧密码与新密码相同'
  if (!hasPasswordChars(next)) return '密码只能输入数字、英文和英文字符'
}
