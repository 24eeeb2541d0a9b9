import { join } from 'node:path'
import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'

const PLACE = /<script data-inline="(.+?)"><\/script>/g

/** Replaces `<script data-inline="/src/…">` with the bundled module, so that it runs without a request. */
export function inlineScript(): Plugin {
  let config: ResolvedConfig
  return {
    name: 'inline-script',
    apply: 'build',
    configResolved: resolved => void (config = resolved),
    async transformIndexHtml(html) {
      const { root, mode, envDir, define, resolve } = config
      for (const [place, path] of html.matchAll(PLACE)) {
        const { output } = (await build({
          configFile: false,
          logLevel: 'warn',
          root,
          mode,
          envDir,
          define,
          resolve: { alias: resolve.alias },
          build: {
            write: false,
            target: config.build.target,
            rolldownOptions: { input: join(root, path), output: { format: 'iife' } },
          },
        })) as Rolldown.RolldownOutput
        html = html.replace(place, () => `<script>${output[0].code.trim()}</script>`)
      }
      return html
    },
  }
}
