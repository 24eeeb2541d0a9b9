import { SMS_CODE } from './data/customers'

/** The front page for newcomers. */
export const welcome = (address: string) => `
  青禾映 is open at ${address}

  Log in with 13800000001 and the SMS code ${SMS_CODE}.
  More customers, codes and links: ${new URL('/stand-in/', address).href}
`
