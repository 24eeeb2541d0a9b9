import { shallowRef } from 'vue'

/** "mt" is Meituan, "xhs" Xiaohongshu. */
export type JumpMiniKind = 'wx_common' | 'mt_reserve' | 'mt_refund' | 'xhs_pay'

export const jumpMiniKind = shallowRef<JumpMiniKind>()

/** Shows for two seconds which other app the customer has to use. */
export const showJumpMiniPop = (kind: JumpMiniKind = 'wx_common') => void (jumpMiniKind.value = kind)
