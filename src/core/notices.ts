import { shallowReactive, watch } from 'vue'
import { presence } from './navigation/presence'
import { type LivingPage, topPage } from './navigation/stack'

/** What lies over every page: one toast, the waiting overlay, dialogs. `ui/NoticeLayer` shows them. */
export const notices = shallowReactive({
  toast: null as Toast | null,
  /** The calls that hold the overlay; of those of the page on top, the last one shows. */
  loading: [] as { text: string; page?: LivingPage }[],
  dialogs: [] as Dialog[],
  /** The address of a picture that the customer can save by a long press. */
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

/** Shows a toast and goes on when it has been read, unless the customer has left the page by then. */
export function toastThen(text: string, then: () => void, options: ToastOptions = {}) {
  const isHere = presence()
  toast(text, options)
  setTimeout(() => isHere() && then(), options.duration ?? 2000)
}

/** Holds the overlay over a page while something runs, and takes it away in every case. */
export async function withLoading<T>(text: string, run: () => Promise<T>, page = topPage()): Promise<T> {
  const hold = { text, page }
  notices.loading = [...notices.loading, hold]
  try {
    return await run()
  } finally {
    notices.loading = notices.loading.filter(other => other !== hold)
  }
}

/** What the overlay says now; undefined when there is none. */
export const overlayText = () => notices.loading.filter(({ page }) => page === topPage()).at(-1)?.text

export interface ConfirmOptions {
  title?: string
  content: string
  /** The part of the content that matters most. */
  highlight?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  confirmColor?: string
  cancelColor?: string
  /** A tap beside the dialog dismisses it. */
  maskClosable?: boolean
}

export interface Dialog extends ConfirmOptions {
  id: number
  answer: (confirmed?: boolean) => void
}

let lastDialog = 0

// a dialog belongs to the page on top; one that opened before the first page, to that page
watch(topPage, (_, before) => before && notices.dialogs.forEach(dialog => dialog.answer()), { flush: 'sync' })
watch(topPage, () => (notices.picture = ''))

/**
 * Asks the customer: true for the confirming button, false for the cancelling one, undefined when the dialog
 * is dismissed (Escape, the mask, its page gone).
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

/** Asks before a step back throws away what took the customer minutes. */
export const mayDrop = (work: string) =>
  confirm({ content: `现在离开，${work}不会保留`, confirmText: '离开', cancelText: '继续编辑' })
