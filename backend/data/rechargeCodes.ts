/** Printed on physical cards. The stand-in phone's scanner offers them, too. */
export const RECHARGE_CODES = [
  { code: '880020260000200', money: 200 },
  { code: '8800202600000500', money: 500 },
]
