import { shallowReactive, watch } from 'vue'
import { presence } from './navigation/presence'
import { type LivingPage, topPage } from './navigation/stack'

/** Toast, loading overlay and dialogs. `ui/NoticeLayer` renders them. */
export const notices = shallowReactive({
  toast: null as Toast | null,
  /** Running calls with an overlay. The last one of the current page is shown. */
  loading: [] as { text: string; page?: LivingPage }[],
  dialogs: [] as Dialog[],
  /** A picture that the customer can save with a long press. */
  picture: '',
})

interface Toast {
  text: string
  icon: 'none' | 'success' | 'error'
}

interface ToastOptions {
  icon?: Toast['icon']
  duration?: number
}

let toastTimer: ReturnType<typeof setTimeout>

export function toast(text: string, { icon = 'none', duration = 2000 }: ToastOptions = {}) {
  clearTimeout(toastTimer)
  notices.toast = { text, icon }
  toastTimer = setTimeout(() => (notices.toast = null), duration)
}

/** Shows a toast, then runs `then` unless the customer has left the page. */
export function toastThen(text: string, then: () => void, options: ToastOptions = {}) {
  const isHere = presence()
  toast(text, options)
  setTimeout(() => isHere() && then(), options.duration ?? 2000)
}

/** Shows the loading overlay while `run` is pending. */
export async function withLoading<T>(text: string, run: () => Promise<T>, page = topPage()): Promise<T> {
  const entry = { text, page }
  notices.loading = [...notices.loading, entry]
  try {
    return await run()
  } finally {
    notices.loading = notices.loading.filter(other => other !== entry)
  }
}

/** The text of the visible overlay; undefined without one. */
export const overlayText = () => notices.loading.filter(({ page }) => page === topPage()).at(-1)?.text

interface ConfirmOptions {
  title?: string
  content: string
  /** A part of `content` to emphasise. */
  highlight?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  confirmColor?: string
  cancelColor?: string
  /** A tap outside closes the dialog. */
  maskClosable?: boolean
}

export interface Dialog extends ConfirmOptions {
  id: number
  answer: (confirmed?: boolean) => void
}

let lastDialog = 0

/** Closes all dialogs without an answer. */
export const dismissDialogs = () => notices.dialogs.forEach(dialog => dialog.answer())

// close dialogs when their page changes, except those that were opened before the first page
watch(topPage, (_, before) => before && dismissDialogs(), { flush: 'sync' })
watch(topPage, () => (notices.picture = ''))

/**
 * Opens a dialog. True for the confirm button, false for the cancel button, undefined when dismissed by
 * Escape, a tap outside or a page change.
 */
export function confirm(options: ConfirmOptions): Promise<boolean | undefined> {
  return new Promise(resolve => {
    const dialog: Dialog = {
      id: ++lastDialog,
      title: '提示',
      confirmText: '确认',
      cancelText: '取消',
      showCancel: true,
      ...options,
      answer(confirmed) {
        notices.dialogs = notices.dialogs.filter(open => open !== dialog)
        resolve(confirmed)
      },
    }
    notices.dialogs = [...notices.dialogs, dialog]
  })
}

/** Asks before a link leads to another host, where a copy of the login page could steal the password. */
export const confirmHost = (host: string) =>
  confirm({
    content: `即将离开青禾映，前往\n${host}\n请勿在那里输入青禾映的账号和密码`,
    confirmText: '继续前往',
    cancelText: '留在这里',
  })
