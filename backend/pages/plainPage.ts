import { html } from 'hono/html'

/** Layout of the stand-in's own pages. Values in `html` templates are escaped. */
export const plainPage = (title: string, content: unknown) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <link rel="icon" href="data:," />
      <title>${title}</title>
      <style>
        body {
          max-width: 44rem;
          margin: 0 auto;
          padding: 1rem 1rem 4rem;
          color: #111;
          font: 15px/1.6 system-ui;
        }
        h2 {
          margin: 2rem 0 0.5rem;
          font-size: 1.1rem;
        }
        a {
          color: #218231;
        }
        table {
          width: 100%;
          border-collapse: collapse;
        }
        td {
          min-width: 3em;
          padding: 0.4rem 1rem 0.4rem 0;
          border-top: 1px solid #eee;
          overflow-wrap: anywhere;
        }
      </style>
      <h1>${title}</h1>
      ${content}
    </html>`
