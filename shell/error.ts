import './shell.css'
import { shell } from '@/core/shell/bridge'

document.querySelector('button')!.onclick = () => {
  const { webView, launchView } = shell()!
  // when the app's own page has failed, reload the whole app; otherwise only the failed page
  const failed = webView.id === 'root' ? launchView : webView
  failed.reload()
}
