import '@/ui/theme.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { afterDrawing } from '@/core/afterDrawing'
import { sensors } from '@/core/analytics'
import { ignoreApiError } from '@/core/apiError'
import { forgetEarlyReplies } from '@/core/earlyReplies'
import { retryPictures } from '@/core/failedPictures'
import { keepTrying } from '@/core/keepTrying'
import { loadHostScripts } from '@/core/miniProgramHost'
import { watchForErrors } from '@/core/monitor'
import { afterNavigation, launchQuery, startRouter } from '@/core/navigation/appRouter'
import { loginTokenIn } from '@/core/navigation/linkTokens'
import { preloadAddress } from '@/core/navigation/screens'
import { topPage } from '@/core/navigation/stack'
import { setPageTable } from '@/core/navigation/table'
import { whenReplaced } from '@/core/otherTabs'
import { whenLoginIsLost } from '@/core/request'
import { settings } from '@/core/settings'
import { snapshotPlugin } from '@/core/snapshot'
import { useHomeContent } from '@/studio/home/content'
import { regainLogin, silentLogin } from '@/studio/login/login'
import { collectPageEvents } from '@/studio/marketing/pageEvents'
import App from './App.vue'
import { arrivalSource } from './arrival'
import { guard } from './guard'
import { pages } from './pages'
import { initAppData } from './start'

watchForErrors()
retryPictures()
loadHostScripts(settings.hostScripts)
sensors.initH5(arrivalSource(location.href))
collectPageEvents()
whenLoginIsLost(regainLogin, silentLogin)
whenReplaced(async () => (await import('./followOtherTab')).followOtherTab())
afterNavigation(() => sensors.autoTrackSinglePage(topPage()?.routeTitle ?? ''))

const app = createApp(App)
app.config.errorHandler = ignoreApiError
app.use(createPinia().use(snapshotPlugin))

// load the first page's code or the home tab's content while the app starts
setPageTable(pages)
const firstScreen = preloadAddress(location.hash.slice(1))
if (/^(#\/?)?$/.test(location.hash)) useHomeContent()
forgetEarlyReplies()

const loadAppData = async () => (await import('./lateStart')).refreshAppData()
const refreshAppData = () => keepTrying(loadAppData)

const hasTokenInLink = !!loginTokenIn(launchQuery)
// wait one task, so that the first render includes the replies that have already arrived
setTimeout(() => {
  void startRouter(guard)
  app.mount('#app')
  void initAppData(hasTokenInLink)
  void firstScreen.then(afterDrawing).then(refreshAppData)
})
document.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible') void refreshAppData()
})

setTimeout(() => keepTrying(async () => (await import('./preload')).preloadPages()), 2000)
