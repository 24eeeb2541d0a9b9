import { html } from 'hono/html'
import type { Chain } from '../data'
import { plainPage } from './plainPage'
import { tours } from './tours'

/** For newcomers: seeded customers, codes, and links that no page of the app opens. */
export const frontPage = (chain: Chain) =>
  plainPage(
    '青禾映 stand-in',
    html`<p>
        <a href="/">Open the app</a> · <a href="/back-office/">Back office</a>: what the studio does next
      </p>
      ${tours.map(
        ({ title, rows }) =>
          html`<h2>${title}</h2>
            <table>
              ${rows(chain).map(
                ({ what, value, link }) =>
                  html`<tr>
                    <td>${link ? html`<a href="${link}">${what}</a>` : what}</td>
                    <td>${value}</td>
                  </tr>`,
              )}
            </table>`,
      )}`,
  )
