import { sensors } from '@/core/analytics'
import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { flag, flagOr, useParams } from '@/core/navigation/params'
import { presence } from '@/core/navigation/presence'
import { refreshData } from '@/core/navigation/refreshData'
import { addressOf } from '@/core/navigation/table'
import { withLoading } from '@/core/notices'
import type { CityChoice } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useReservation } from '@/studio/reservation/store'
import { moveToChosen } from './changeCity'

/** Changes the city, with prices, stores and cart, and leaves the page. */
export function useCityChoice({ refreshesPages }: { refreshesPages: boolean }) {
  const { changeCurrent, changeReserve } = useParams({ changeCurrent: flagOr(true), changeReserve: flag })
  const city = useCity()
  let choosing = false

  async function choose({ code, name }: CityChoice) {
    if (!code || choosing) return
    choosing = true
    const isHere = presence()
    try {
      if (changeCurrent) await moveTo({ code, name })
      if (changeReserve) useReservation().setReserveCity(code)
      const opensAnother = isHere() && !!city.cityBackPage.name
      // the page below still shows the previous city
      if (refreshesPages && !opensAnother) void refreshData.trigger()
      if (isHere()) leave()
    } catch (failure) {
      ignoreApiError(failure)
      choosing = false
    }
  }

  async function moveTo({ code, name }: CityChoice) {
    sensors.track('city_click', { page_name: '选择城市', pre_city: city.currentCity().name, city: name })
    await withLoading('', () => moveToChosen({ code, name }))
  }

  function leave() {
    const { name, query } = city.cityBackPage
    if (name) {
      // marks a shared link; not passed on
      const { sampshare: _, ...params } = query ?? {}
      return void appRouter.open(addressOf(name, params), { replace: true })
    }
    appRouter.back()
  }

  return { choose, leave }
}
