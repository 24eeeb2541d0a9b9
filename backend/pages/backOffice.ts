import { Hono } from 'hono'
import { html } from 'hono/html'
import type { Chain } from '../data'
import { closeOverdueOrders } from '../data/orderLife'
import { appealDesk } from './appealDesk'
import { orderDesk } from './orderDesk'
import { plainPage } from './plainPage'
import type { Desk, DeskButton, DeskRow, Line } from './sections'

/** Add the desk of a new area here. */
// prettier-ignore
const desks: Desk[] = [
  orderDesk,
  appealDesk,
]

const drawLine = (line: Line) =>
  typeof line === 'string'
    ? html`<div>${line}</div>`
    : html`<img src="${line.picture}" alt="handed in" width="110" />`

const drawButton = ({ text, asks }: DeskButton) =>
  html`${asks && html`<input name="answer" size="14" placeholder="${asks}" />`}
    <button name="button" value="${text}">${text}</button> `

const drawRow = ({ id, cells, link, buttons }: DeskRow) =>
  html`<tr id="${id}">
    ${cells.map(cell => html`<td>${[cell].flat().map(drawLine)}</td>`)}
    <td>
      <form method="post">
        <input type="hidden" name="row" value="${id}" />
        ${buttons.map(drawButton)}
      </form>
      ${link && html`<a href="${link.to}">${link.text}</a>`}
    </td>
  </tr>`

/** The work of the studio's staff, as buttons. */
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
      const { row, button, answer = '' } = await context.req.parseBody<Record<string, string>>()
      // ignore a button that no longer exists because the page was out of date
      const pressed = desks.flatMap(({ rows }) => rows(chain)).find(({ id }) => id === row)
      pressed?.buttons.find(({ text }) => text === button)?.press(answer)
      return context.redirect(`/back-office/#${encodeURIComponent(row)}`, 303)
    })
