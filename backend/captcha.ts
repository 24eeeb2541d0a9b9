/** Replaces the captcha service: same initialiser, and a challenge that one tap solves. */
export const CAPTCHA_SCRIPT = /* js */ `
window.initGeetest4 = ({ protocol = location.protocol + '//' }, ready) => {
  // the real one loads its challenge with it
  if (!protocol.startsWith('http')) return
  const handlers = {}
  const on = name => handler => ((handlers[name] = handler), captcha)
  let result
  let isReady = false
  const captcha = {
    onReady: on('ready'),
    onSuccess: on('success'),
    onError: on('error'),
    getValidate: () => result,
    showCaptcha() {
      if (!isReady || document.getElementById('captcha')) return
      result = undefined
      const layer = document.createElement('dialog')
      layer.id = 'captcha'
      layer.setAttribute('aria-label', '安全验证')
      layer.style = 'border:0;border-radius:12px;padding:28px 24px;text-align:center;font:15px system-ui'
      layer.innerHTML =
        '<p style="margin:0 0 20px">请完成安全验证</p>' +
        '<button value="solved" style="height:44px;padding:0 28px;border-radius:22px;background:#000;color:#fff">点击完成验证</button>' +
        '<p style="margin:16px 0 0"><button style="color:#919199">取消</button></p>'
      for (const button of layer.querySelectorAll('button')) button.onclick = () => layer.close(button.value)
      layer.onclose = () => {
        layer.remove()
        if (layer.returnValue !== 'solved') return
        const now = String(Date.now())
        result = { lot_number: now, captcha_output: 'stand-in', pass_token: 'solved', gen_time: now }
        handlers.success?.()
      }
      document.body.append(layer)
      layer.showModal()
    },
  }
  setTimeout(() => {
    ready(captcha)
    // the real one loads its challenge first
    setTimeout(() => {
      isReady = true
      handlers.ready?.()
    })
  })
}
`
