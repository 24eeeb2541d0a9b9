import './shell.css'
import { shell } from '@/core/shell/bridge'
import { findView } from './webViews'

document.querySelector('button')!.onclick = () => {
  const native = shell()
  native?.launchView.reload()
  findView('router')?.close()
  native?.webView.close()
}
