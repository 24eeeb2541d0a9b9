import { reactive, ref } from 'vue'
import { appRouter } from '@/core/navigation/appRouter'
import { presence } from '@/core/navigation/presence'
import { confirm, toast, withLoading } from '@/core/notices'

/** An Alipay account, in case the original payment method cannot be refunded. */
export interface Payee {
  userName: string
  userAccount: string
}

export const emptyPayee = () => reactive<Payee>({ userName: '', userAccount: '' })

export const trimmed = ({ userName, userAccount }: Payee): Payee => ({
  userName: userName.trim(),
  userAccount: userAccount.trim(),
})

export const REFUND_FILED = '退款提交成功，退款将于1～3个工作日内到账，请耐心等待！'

/**
 * Validates the account, lets the customer confirm it, and sends it. `send` returns true on success. A
 * customer who has left the page gets a toast.
 */
export function usePayeeForm(
  send: (payee: Payee) => Promise<unknown>,
  needsAccount: () => Promise<boolean> = async () => true,
) {
  const payee = emptyPayee()
  const isDone = ref(false)

  async function submit() {
    if (!(await needsAccount())) return
    const { userName, userAccount } = trimmed(payee)
    if (!userName) return toast('姓名不能为空')
    if (!userAccount) return toast('支付宝不能为空')
    const content = `姓名：${userName}\n支付宝：${userAccount}`
    if (!(await confirm({ title: '请核对您的姓名和支付宝账号', content, maskClosable: true }))) return

    const isHere = presence()
    if (!(await withLoading('提交中', () => send({ userName, userAccount })))) return
    isDone.value = true
    if (!isHere()) return toast(REFUND_FILED, { icon: 'success' })
    await confirm({ content: REFUND_FILED, showCancel: false })
    if (isHere()) await appRouter.push('orderList')
  }

  return { payee, isDone, submit }
}
