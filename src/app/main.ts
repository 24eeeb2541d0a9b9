import '@/ui/theme.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { sensors } from '@/core/analytics'
import { loadHostScripts } from '@/core/miniProgramHost'
import { monitor, watchForErrors } from '@/core/monitor'
import { afterNavigation, launchQuery, startRouter } from '@/core/navigation/appRouter'
import { topPage } from '@/core/navigation/stack'
import { whenLoginIsLost } from '@/core/request'
import { settings } from '@/core/settings'
import { snapshotPlugin } from '@/core/snapshot'
import { toLogin } from '@/studio/login/login'
import App from './App.vue'
import { arrivalSource } from './arrival'
import { guard } from './guard'
import { pages } from './pages'
import { initAppData, refreshAppData } from './start'

watchForErrors()
loadHostScripts(settings.hostScripts)
sensors.initH5(arrivalSource(location.href))
whenLoginIsLost(() => void toLogin({ back: false }))
afterNavigation(() => sensors.autoTrackSinglePage(topPage()?.routeTitle ?? ''))

const app = createApp(App)
app.config.errorHandler = failure => {
  monitor.error(String(failure))
  console.error(failure)
}
app.use(createPinia().use(snapshotPlugin))

const hasTokenInLink = !!(launchQuery.xStreamId || launchQuery.x_stream_id)
void startRouter(pages, guard)
app.mount('#app')

void initAppData(hasTokenInLink)
refreshAppData()
document.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible') refreshAppData()
})
