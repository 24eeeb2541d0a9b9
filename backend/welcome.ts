import { SMS_CODE } from './data/customers'

/** What a newcomer needs to know to use the app. */
export const welcome = (address: string) => `
  青禾映 is open at ${address}

  Log in with 13800000001 and the SMS code ${SMS_CODE}.
  More customers, codes and links: ${new URL('/stand-in/', address).href}
`
