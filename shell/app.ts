import { appRouter } from '@/core/navigation/appRouter'
import { beforeStepBack } from '@/core/navigation/leaveGuard'
import { settings } from '@/core/settings'
import { whenShellIsReady } from '@/core/shell/bridge'

// The app inside the shell. These functions let the shell read its version, open a page, and ask before going
// back.
Object.assign(window, {
  _versionPatch: import.meta.env.VITE_PACKAGE_VERSION,
  appRouter: {
    push: ({ path }) => appRouter.open(path),
    async replaceAll({ path, next }) {
      await appRouter.open(path, { alone: true })
      if (next) await appRouter.open(next)
    },
  },
  enableAlertBeforeUnload(answer) {
    const askFirst = beforeStepBack()
    answer(!askFirst)
    // the shell cannot wait for the answer to a dialog, so the app goes back by itself afterwards
    void askFirst?.().then(yes => yes && appRouter.back())
  },
} satisfies Partial<Window>)

settings.tabIcons = './tabbar'

/** Can be called by several events; the app only starts once. */
const start = () => void import('@/app/main')

if (navigator.userAgent.toLowerCase().includes(settings.shellMarker.toLowerCase())) {
  whenShellIsReady(start)
  // start without the shell's answer after a second
  setTimeout(start, 1000)
} else start()
