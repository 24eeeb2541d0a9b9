import { shallowReactive } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { usePage } from '@/core/navigation/stack'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { picture, pictureSize } from '@/core/picture'
import { useCity } from '../city/store'
import { useAuth } from '../login/store'
import { getTouchPointApi } from './api'
import { touchConfig } from './configuration'
import { configuredPath, findMatches, type Match, oncePerResource, type TouchEvent } from './engine'
import { onPageEvent } from './pageEvents'
import { placeFloat, type TouchPoint } from './records'

/** Triggers within this time (ms) are collected, so that each touch point is requested only once. */
const BATCH = 500

/** The touch points that this page's events have triggered. */
export function useTouch() {
  const page = usePage()
  const { timeout } = usePageTimers()
  const touch = shallowReactive({
    popup: undefined as TouchPoint | undefined,
    bubble: undefined as TouchPoint | undefined,
    floats: [] as TouchPoint[],
  })
  let batch: Match[] = []

  async function handle(event: TouchEvent) {
    const path = configuredPath(page.row.page, page.params)
    for (const match of findMatches(await touchConfig(), path, event)) {
      if (match.delay) timeout(() => add(match), match.delay)
      else add(match)
    }
  }

  function add(match: Match) {
    if (!batch.length) timeout(askForBatch, BATCH)
    batch.push(match)
  }

  function askForBatch() {
    const matches = oncePerResource(batch)
    batch = []
    // failures are ignored, since the page works without marketing
    for (const match of matches) show(match).catch(ignoreApiError)
  }

  async function show(match: Match) {
    const point = await getTouchPointApi(match, {
      cityId: useCity().currentCity().code || 0,
      userPlatformUnionId: useAuth().userAuthInfo.unionId || '0',
    })
    // bubbles without a layout cannot be shown
    if (!point || (match.resourceType === 'bubble' && point.layout === 'float_window')) return
    // load the picture first, or the pop-up would only darken the page
    await pictureSize(picture(point.pictures[0].value))
    if (match.resourceType === 'popup') touch.popup = point
    if (match.resourceType === 'bubble') touch.bubble = point
    if (match.resourceType === 'float_window') touch.floats = placeFloat(touch.floats, point)
  }

  onPageEvent(page, handle)
  return touch
}
