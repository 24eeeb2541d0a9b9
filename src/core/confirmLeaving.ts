import { confirm } from './notices'

/** Asks before unsaved work is lost. True to leave. */
export const confirmLeaving = (work: string) =>
  confirm({ content: `现在离开，${work}不会保留`, confirmText: '离开', cancelText: '继续编辑' })
