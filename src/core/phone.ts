/** "13800000001" as "138****0001". */
export const maskPhone = (phone: string) =>
  phone.length < 7 ? phone : `${phone.slice(0, 3)}****${phone.slice(-4)}`
