import { until } from '@vueuse/core'
import { isSecure } from './address'
import { ignoreApiError } from './apiError'
import { monitor } from './monitor'
import { topLayer } from './navigation/layers'
import { topPage } from './navigation/stack'
import { read } from './request'
import { settings } from './settings'
import { type Shell, shell } from './shell/bridge'
import { DAY, storage } from './storage'

/** The version file. */
interface Versions {
  'app-h5': string
  forceUpdate?: boolean
}

/** The version that was installed last. */
const INSTALLED = 'installedPackage'

let currentCheck: Promise<void> | undefined
/** The package downloaded in this run. It is used after the next restart. */
let downloaded: { version: string; isInstalled: boolean } | undefined

/** Installs a newer package of the app and offers a restart. Simultaneous calls share one check. */
export function upgradePatch() {
  const native = shell()
  // browsers always load the newest app
  if (native) currentCheck ??= upgrade(native).finally(() => (currentCheck = undefined))
  return currentCheck
}

async function upgrade(native: Shell) {
  const installed = window._versionPatch
  if (!settings.versionFile || !settings.packages) return monitor.error('配置版本检测地址和下载地址不能为空')
  if (!installed) return monitor.error('配置版本号不能为空')
  if (!isSecure(settings.versionFile))
    return monitor.error(`upgrade fail: ${settings.versionFile} is not secure`)
  if (!(await abTestEnable(native))) return

  const reply = await fetch(settings.versionFile, { cache: 'no-store' }).catch(() => undefined)
  if (!reply?.ok) return
  if (reply.redirected && !isSecure(reply.url))
    return monitor.error(`upgrade fail: ${reply.url} is not secure`)
  const text = await reply.text()
  try {
    const { 'app-h5': newest, forceUpdate }: Versions = JSON.parse(text)
    if (!isNewer(newest, installed)) return
    // otherwise a package that holds another version than its name would be installed at each start
    if (!downloaded && storage.get(INSTALLED) === newest)
      return monitor.error(`upgrade fail: the package ${newest} holds ${installed}`)
    if (newest !== downloaded?.version) await install(native, newest, forceUpdate)
    else if (forceUpdate && downloaded.isInstalled) await offerRestart(native, true)
  } catch (failure) {
    monitor.error(`upgrade fail: ${text} ${(failure as Error).message}`)
  }
}

/** Whether the back end allows the update for this phone. True after a failure. */
const abTestEnable = async ({ deviceId }: Shell) =>
  read<boolean>('/ab_test/isEnable', {
    featureName: 'zeva-app-upgrade',
    default: true,
    context: { mixId: deviceId },
  }).catch(failure => {
    ignoreApiError(failure)
    return true
  })

/** Compares numerically: 3.18.10 is newer than 3.18.9. */
const isNewer = (version: string, than: string) =>
  version.localeCompare(than, undefined, { numeric: true }) > 0

async function install(native: Shell, version: string, force = false) {
  const address = `${settings.packages}/app-h5-${encodeURIComponent(version)}.wgt`
  if (!isSecure(address)) throw new Error(`${address} is not secure`)
  const { status, file } = await native.download(address)
  if (status !== 200) return monitor.error(`download fail: ${JSON.stringify(status)}`)
  downloaded = { version, isInstalled: false }
  try {
    await native.install(file)
  } catch (failure) {
    return monitor.error(`install fail: ${JSON.stringify((failure as Error).message)}`)
  }
  downloaded.isInstalled = true
  storage.set(INSTALLED, version, DAY)
  await offerRestart(native, force)
}

async function offerRestart(native: Shell, force: boolean) {
  // wait for an open tab page, since a restart would interrupt a booking or a form
  await until(() => !!topPage()?.row.tab && !topLayer()).toBe(true)
  const answer = await native.confirm({
    content: '新版本已下载完成，是否重启应用体验新版本？',
    buttons: force ? ['确定'] : ['确定', '取消'],
  })
  if (answer === 0) native.restart()
}
