import { beforeEach, expect, it, vi } from 'vitest'

const { settings, monitor } = vi.hoisted(() => ({
  settings: { versionFile: '', packages: '' },
  monitor: { error: vi.fn() },
}))
vi.mock('./settings', () => ({ settings }))
vi.mock('./monitor', () => ({ monitor }))
vi.mock('./navigation/stack', () => ({ topPage: () => ({ row: { tab: true } }) }))
vi.mock('./request', () => ({ post: async () => true, read: async () => true }))

const native = { download: vi.fn(), install: vi.fn(), confirm: vi.fn() }
let versions: object
let redirect: string | undefined
/** Brings the app to the foreground. */
let comeBack: () => Promise<void> | undefined

/** Starts the app anew. */
async function restart() {
  vi.resetModules()
  comeBack = (await import('./upgrade')).upgradePatch
}

beforeEach(async () => {
  vi.resetAllMocks()
  localStorage.clear()
  settings.versionFile = 'https://static.example/version.json'
  settings.packages = 'https://static.example'
  versions = { 'app-h5': '2.0' }
  redirect = undefined
  native.download.mockResolvedValue({ status: 200, file: 'package' })
  Object.assign(window, { $h5plus: native, _versionPatch: '1.0' })
  vi.stubGlobal('fetch', async (url: string) => ({
    ok: true,
    url: redirect ?? url,
    redirected: !!redirect,
    text: async () => JSON.stringify(versions),
  }))
  await restart()
})

it.each([
  ['the version file', () => (settings.versionFile = 'http://static.example/version.json')],
  ['a redirected version file', () => (redirect = 'http://static.example/version.json')],
  ['the package', () => (settings.packages = 'http://static.example')],
])('installs nothing when %s uses plain http', async (_, arrange) => {
  arrange()
  await comeBack()
  expect(native.download).not.toHaveBeenCalled()
  expect(monitor.error).toHaveBeenCalledWith(expect.stringContaining('is not secure'))
})

it.each([
  ['the restart is declined', () => {}, { downloads: 1, offers: 1 }],
  [
    'a forced restart is dismissed',
    () => (versions = { ...versions, forceUpdate: true }),
    { downloads: 1, offers: 3 },
  ],
  [
    'the download fails once',
    () => native.download.mockResolvedValueOnce({ status: 500 }),
    { downloads: 2, offers: 1 },
  ],
  [
    'a forced package cannot be installed',
    () => {
      versions = { ...versions, forceUpdate: true }
      native.install.mockRejectedValue(new Error('broken'))
    },
    { downloads: 1, offers: 0 },
  ],
])('downloads a version only once when %s', async (_, arrange, { downloads, offers }) => {
  arrange()
  for (let turn = 0; turn < 3; turn++) await comeBack()
  expect(native.download).toHaveBeenCalledTimes(downloads)
  expect(native.confirm).toHaveBeenCalledTimes(offers)
})

it('does not install a package again that holds an older version than its name', async () => {
  await comeBack()
  await restart()
  await comeBack()
  expect(native.install).toHaveBeenCalledOnce()
})

it('downloads a newer version while another one waits for the restart', async () => {
  await comeBack()
  versions = { 'app-h5': '2.1' }
  await comeBack()
  expect(native.download).toHaveBeenLastCalledWith('https://static.example/app-h5-2.1.wgt')
})
