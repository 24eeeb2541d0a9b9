import { watch } from 'vue'
import { livingPages, topPage } from '@/core/navigation/stack'

/**
 * Long lists leave out what is far from the screen. When their page appears again, Chrome would only find out a frame
 * later what is near, so the list would look empty for a moment. For elements that were hidden themselves, it finds
 * out at once.
 */
export function drawListsAtOnce() {
  const draw = () => {
    const { style } = document.querySelector<HTMLElement>('.page:not([inert])')!
    style.setProperty('--far', 'hidden')
    // makes the browser notice
    void document.body.offsetTop
    style.removeProperty('--far')
  }
  watch([topPage, livingPages], ([page], [, before]) => page && before.includes(page) && draw(), {
    flush: 'post',
  })
}
