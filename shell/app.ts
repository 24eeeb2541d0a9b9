import { appRouter } from '@/core/navigation/appRouter'
import { beforeStepBack } from '@/core/navigation/leaveGuard'
import { settings } from '@/core/settings'
import { whenShellIsReady } from '@/core/shell/bridge'

// The app as it runs in the shell, which can see its version, lead it to a page, and ask before going back.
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
    const isHeldBy = beforeStepBack()
    answer(!isHeldBy)
    // the shell waits for no customer who reads a question: the app takes the step itself
    void isHeldBy?.().then(yes => yes && appRouter.back())
  },
} satisfies Partial<Window>)

settings.tabIcons = './tabbar'

/** Whoever calls first starts the app, and it starts once. */
const start = () => void import('@/app/main')

if (navigator.userAgent.toLowerCase().includes(settings.shellMarker.toLowerCase())) {
  whenShellIsReady(start)
  // no customer waits longer for a shell that stays silent
  setTimeout(start, 1000)
} else start()
