import './shell.css'
import { shell } from '@/core/shell/bridge'

document.querySelector('button')!.onclick = () => {
  const { webView, launchView } = shell()!
  // the app starts anew as a whole; an outside address lies over it, and is loaded alone
  const failed = webView.id === 'root' ? launchView : webView
  failed.reload()
}
