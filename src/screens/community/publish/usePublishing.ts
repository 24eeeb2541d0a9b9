import { ref } from 'vue'
import { sensors } from '@/core/analytics'
import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { presence } from '@/core/navigation/presence'
import { livingPages } from '@/core/navigation/stack'
import { confirm, toast, toastThen, withLoading } from '@/core/notices'
import { untilKnown } from '@/core/untilKnown'
import { useExclusive } from '@/core/useExclusive'
import {
  getContentDetail,
  getUserContentList,
  publishContentApi,
  updateContentApi,
} from '@/studio/community/api'
import { type Post, type PublishForm, toEditForm, toPostBody } from '@/studio/community/records'
import { useCommunity } from '@/studio/community/store'
import { useUser } from '@/studio/user/store'
import { hasChanges, isEdit, orderPhotosOf, problemOf } from './draft'

const page_name = 'vu-发布页'

/** An order can have only one post. If the reply is lost, finds the post among the customer's posts. */
async function publishOnce(form: PublishForm) {
  let found: Post | undefined
  const hasArrived = async () => {
    const { list } = await getUserContentList({ page: 1, pageSize: 10 })
    found = list.find(
      ({ coverImg, comment }) => coverImg === form.imgList[0].path && comment === form.content,
    )
    return !!found
  }
  return (await untilKnown('posts', () => publishContentApi(toPostBody(form)), hasArrived)) ?? found!
}

/** Publishes a post: checks the form, asks for consent, and sends it. */
export function usePublishing(from_page_name: string) {
  const community = useCommunity()
  const user = useUser()
  const asksConsent = ref(false)
  /** The page stays open for a moment after a success. */
  let isSent = false

  function onSent(content_id: number) {
    isSent = true
    sensors.track('to_publish_result', { content_id, from_page_name })
  }

  async function create(form: PublishForm) {
    const isHere = presence()
    const post = await withLoading('加载中', () => publishOnce(form))
    community.specialPublish = post
    onSent(post.contentId)
    if (!isHere()) return
    const isAboveFeed = livingPages.value.at(-2)?.routeName === 'community'
    if (isAboveFeed || community.contentEnvConfig.env === 'publicity_period') appRouter.back()
    else void appRouter.replace('community')
  }

  async function update(form: PublishForm, contentId: number) {
    if (
      form.isStar &&
      !(await confirm({ content: '重新编辑后，您发布的照片将会重新进入审核流程并丢失精选喔' }))
    )
      return
    const isHere = presence()
    const send = () => updateContentApi({ ...toPostBody(form), contentId })
    const hasArrived = async () => !hasChanges(form, toEditForm(contentId, await getContentDetail(contentId)))
    await withLoading('加载中', () => untilKnown('posts', send, hasArrived))
    const [{ host, path }] = form.imgList
    // a changed post is reviewed again, which removes both labels
    community.noteChange({
      contentId,
      commentTitle: form.title,
      comment: form.content,
      host,
      coverImg: path,
      isStar: false,
      isViolation: false,
    })
    onSent(contentId)
    if (isHere()) toastThen('发布成功', () => appRouter.back(), { duration: 1000 })
  }

  const submit = useExclusive(async () => {
    const form = community.publishForm
    if (!isSent) await (isEdit(form) ? update(form, form.contentId!) : create(form)).catch(ignoreApiError)
  })

  function publish() {
    if (submit.running.value || isSent) return
    const form = community.publishForm
    sensors.track('publish_click', {
      page_name,
      is_has_local_photo: orderPhotosOf(form).length > 0,
      tags: form.tagList.map(({ name }) => name),
      photo_cnt: form.imgList.length,
      from_page_name,
    })
    const problem = problemOf(form)
    if (problem) {
      sensors.track('popup_view', { page_name, popup_title: problem })
      return toast(problem)
    }
    asksConsent.value = user.userProtocolList.some(
      ({ userProtocolKey, updateVersion }) => userProtocolKey === 'content_protocol' && updateVersion,
    )
    if (!asksConsent.value) return submit.run()
  }

  function consent() {
    if (!asksConsent.value) return
    asksConsent.value = false
    user.agreeProtocolVersion(['content_protocol']).catch(ignoreApiError)
    void submit.run()
  }

  return { asksConsent, publish, consent, isSent: () => isSent }
}
