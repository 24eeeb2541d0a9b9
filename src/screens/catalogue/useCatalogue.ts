import { isEqual } from 'es-toolkit'
import { computed, shallowRef, watch } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { onLateReturn } from '@/core/navigation/refresh'
import { onPageShow } from '@/core/navigation/stack'
import { withLoading } from '@/core/notices'
import { silently } from '@/core/request'
import { storage } from '@/core/storage'
import { type Load, useLoad } from '@/core/useLoad'
import { useCity } from '@/studio/city/store'
import { useCityId } from '@/studio/city/useCityId'
import { getAllProdBrands, getAllProdCategories } from '@/studio/product/api'
import { type AllProdBrand, type AllProdCategory, markedBrand } from '@/studio/product/records'
import { type Selection, sectionsOf, select } from './selection'
import { trackChoice } from './tracking'

interface Choice {
  brandId?: number
  tagId?: number
  /** The brand line that another page wants to open, in any spelling. */
  mark?: string | null
}

interface Catalogue {
  /** Changes with each new list, not when the same one is loaded again. */
  id: number
  cityId: string
  brandId?: number
  brands: AllProdBrand[]
  categories: AllProdCategory[]
}

const NOTHING: Catalogue = { id: 0, cityId: '', brands: [], categories: [] }

/** The city's products of one brand line, optionally filtered by a tag. */
export function useCatalogue() {
  const cityId = useCityId()

  /** A single load for all choices, so that a new city, line or tag always cancels the previous one. */
  const catalogue: Load<Catalogue> = useLoad(
    () => fetchCatalogue(cityId.value, choice.value, shown.value.id + 1),
    { immediate: false },
  )
  const shown = computed(() => catalogue.data ?? NOTHING)
  watch(shown, startList)

  /** The selection, shown before its products are loaded. */
  const choice = shallowRef<Choice>({})
  const brands = computed(() => shown.value.brands)
  const brand = computed(() => chosenOf(brands.value, choice.value))
  const tag = computed(() => tagOf(brand.value, choice.value))
  /** The selected category. Undefined without any. */
  const selection = shallowRef<Selection>()

  function show(next: Choice) {
    choice.value = next
    return catalogue.reload()
  }

  /** Selects the first category of a new list, and tracks what has changed without a tap. */
  function startList(now: Catalogue, before: Catalogue) {
    if (now.id === before.id) return
    const isNewCity = now.cityId !== before.cityId
    if (isNewCity) {
      trackChoice('品牌', brands.value[0]?.name, { is_default: true })
      trackChoice('人数', '全部', { is_default: true })
    } else if (now.brandId !== before.brandId && !choice.value.tagId && tag.value) {
      trackChoice('筛选', tag.value.name, { is_default: true })
    }

    const last = isNewCity ? undefined : selection.value
    const [first] = now.categories
    selection.value = first && select(sectionsOf(first)[0], 'scroll')
    if (first && (last?.first !== selection.value.first || last.second !== selection.value.second))
      trackChoice('标签', first.name, {
        second_marks_title: first.children?.[0]?.name ?? '',
        is_default: isNewCity,
        brand_name: brand.value?.name,
      })
  }

  watch(cityId, () => show({ mark: takeMark() }))
  void withLoading('加载中', () => show({ mark: takeMark() }))
  onPageShow(() => {
    const mark = takeMark()
    if (mark) void show({ mark })
  })

  onLateReturn(async () => {
    brandsByCity.clear()
    if (catalogue.status !== 'done') return catalogue.reload()
    const before = shown.value
    const list = await fetchCatalogue(cityId.value, choice.value, before.id).catch(ignoreApiError)
    if (!list || shown.value !== before || catalogue.status !== 'done') return
    // the customer goes on where they were, unless the categories have changed
    catalogue.data = { ...list, id: before.id + Number(!isEqual(sectionIds(list), sectionIds(before))) }
  })

  return { catalogue, brands, brand, tag, shown, selection, show }
}

/** The brand lines of each city. They are kept, since they hardly ever change. */
const brandsByCity = new Map<string, Promise<AllProdBrand[]>>()

function brandsIn(cityId: string) {
  const brands = brandsByCity.get(cityId) ?? getAllProdBrands(cityId)
  brandsByCity.set(cityId, brands)
  brands.catch(() => brandsByCity.delete(cityId))
  return brands
}

/** Loads the brand lines before the page opens, which then only waits for its products. */
export const loadBrands = () =>
  silently(() => brandsIn(useCity().currentCity().code || '0')).catch(ignoreApiError)

async function fetchCatalogue(cityId: string, choice: Choice, id: number): Promise<Catalogue> {
  const brands = await brandsIn(cityId)
  const brand = chosenOf(brands, choice)
  const tagId = tagOf(brand, choice)?.tagId ?? 0
  const categories = brand && (await getAllProdCategories({ brandId: brand.brandId, cityId, tagId }))
  return { id, cityId, brandId: brand?.brandId, brands, categories: categories ?? [] }
}

const sectionIds = ({ categories }: Catalogue) =>
  categories.flatMap(sectionsOf).map(({ first, second }) => [first.categoryId, second?.categoryId])

const chosenOf = (brands: AllProdBrand[], { brandId, mark = null }: Choice) =>
  brands.find(brand => brand.brandId === brandId) ?? markedBrand(brands, mark) ?? brands[0]

const tagOf = (brand: AllProdBrand | undefined, { tagId }: Choice) =>
  brand?.tags.find(tag => tag.tagId === tagId) ?? brand?.tags[0]

/** The brand line that another page has requested, for one visit. */
function takeMark() {
  const mark = storage.get<string>('allProdsBrandMark')
  storage.remove('allProdsBrandMark')
  return mark
}
