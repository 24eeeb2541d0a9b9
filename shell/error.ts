import './shell.css'
import { shell } from '@/core/shell/bridge'

document.querySelector('button')!.onclick = () => {
  const { webView, launchView } = shell()!
  // reload the app as a whole, but only the failed page of another host
  const failed = webView.id === 'root' ? launchView : webView
  failed.reload()
}
