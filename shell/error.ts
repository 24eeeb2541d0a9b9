import './shell.css'
import { shell } from '@/core/shell/bridge'

document.querySelector('button')!.onclick = () => {
  const { webView, launchView } = shell()!
  // reload the whole app; of another host, only the failed page
  const failed = webView.id === 'root' ? launchView : webView
  failed.reload()
}
