import { shallowReactive } from 'vue'
import { topPage } from './navigation/stack'

/** What lies over every page: one toast, the waiting overlay, dialogs. `ui/NoticeLayer` shows them. */
export const notices = shallowReactive({
  toast: null as Toast | null,
  /** Texts of the calls that hold the overlay; the last one shows. */
  loading: [] as string[],
  dialogs: [] as Dialog[],
})

interface Toast {
  text: string
  icon: 'none' | 'success'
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

/** Shows a toast and goes on when it has been read, unless the customer has left the page by then. */
export function toastThen(text: string, then: () => void, options: ToastOptions = {}) {
  const page = topPage()
  toast(text, options)
  setTimeout(() => topPage() === page && then(), options.duration ?? 2000)
}

/** Holds the overlay while something runs and takes it away in every case. */
export async function withLoading<T>(text: string, run: () => Promise<T>): Promise<T> {
  notices.loading = [...notices.loading, text]
  try {
    return await run()
  } finally {
    const last = notices.loading.lastIndexOf(text)
    notices.loading = notices.loading.filter((_, index) => index !== last)
  }
}

export interface ConfirmOptions {
  title?: string
  content: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  confirmColor?: string
  cancelColor?: string
}

export interface Dialog extends ConfirmOptions {
  id: number
  answer: (confirmed: boolean) => void
}

let lastDialog = 0

/** Asks the customer: true for the confirming button, false for any other way out. */
export function confirm(options: ConfirmOptions): Promise<boolean> {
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
