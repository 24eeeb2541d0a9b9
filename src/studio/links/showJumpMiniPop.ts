import { shallowRef } from 'vue'

/** "mt" is Meituan, "xhs" Xiaohongshu. */
export type JumpMiniKind = 'wx_common' | 'mt_reserve' | 'mt_refund' | 'xhs_pay'

export const jumpMiniKind = shallowRef<JumpMiniKind>()

/** Tells the customer, for two seconds, in which other app this is done. */
export const showJumpMiniPop = (kind: JumpMiniKind = 'wx_common') => void (jumpMiniKind.value = kind)
