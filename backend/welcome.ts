import { PASSWORD, SMS_CODE } from './data/customers'

/** What a newcomer needs to know to use the app. */
export const welcome = (address: string) => `
  青禾映 is open at ${address}

  Log in as 林小满 with 13800000001, or with any other phone number as a new customer.
  SMS code ${SMS_CODE}, password ${PASSWORD}
`
