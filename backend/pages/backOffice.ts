import { Hono } from 'hono'
import { html } from 'hono/html'
import type { Chain } from '../data'
import { closeOverdueOrders } from '../data/orderLife'
import { orderDesk } from './orderDesk'
import { plainPage } from './plainPage'

/** A section of the back office. */
export interface Desk {
  title: string
  rows: (chain: Chain) => DeskRow[]
}

export interface DeskRow {
  /** Tells the rows of all desks apart. */
  id: string
  /** A line or several, in each column. */
  cells: (string | string[])[]
  link?: { text: string; to: string }
  buttons: { text: string; press: () => void }[]
}

/** An area whose people have work to do writes its desk, and joins here. */
// prettier-ignore
const desks: Desk[] = [
  orderDesk,
]

const drawRow = ({ id, cells, link, buttons }: DeskRow) =>
  html`<tr id="${id}">
    ${cells.map(cell => html`<td>${[cell].flat().map(line => html`<div>${line}</div>`)}</td>`)}
    <td>
      <form method="post">
        <input type="hidden" name="row" value="${id}" />
        ${buttons.map(({ text }) => html`<button name="button" value="${text}">${text}</button> `)}
      </form>
      ${link && html`<a href="${link.to}">${link.text}</a>`}
    </td>
  </tr>`

/** What the studio's own people do, as buttons. */
export const backOffice = (chain: Chain) =>
  new Hono()
    .get('/back-office/', context => {
      closeOverdueOrders(chain)
      const sections = desks.map(
        ({ title, rows }) =>
          html`<h2>${title}</h2>
            <table>
              ${rows(chain).map(drawRow)}
            </table>`,
      )
      return context.html(
        plainPage(
          '青禾映 back office',
          html`<p><a href="/">Open the app</a></p>
            ${sections}`,
        ),
      )
    })
    .post('/back-office/', async context => {
      const { row, button } = await context.req.parseBody<Record<string, string>>()
      // a button of a page that is out of date is no longer there, and does nothing
      const pressed = desks.flatMap(({ rows }) => rows(chain)).find(({ id }) => id === row)
      pressed?.buttons.find(({ text }) => text === button)?.press()
      return context.redirect(`/back-office/#${encodeURIComponent(row)}`, 303)
    })
