import { asCustomer, expect, HANGZHOU, open, remember, searchFor, stopClock, test } from './fixtures'

const SEARCH = 'POST /appointment_platform/product/product/product_search'

test('a visitor repeats a search from the history', async ({ context, page }) => {
  await remember(context, { storageCity: HANGZHOU })
  await open(page, '/prodSearch')
  await searchFor(page, '照')
  await expect(page.getByText('最少输入2个字进行搜索哦')).toBeVisible()

  await searchFor(page, '毕业照')
  await expect(page.getByRole('button', { name: '毕业照-学士服' })).toBeVisible()
  await page.reload()
  await page.getByRole('region', { name: '历史搜索' }).getByRole('button', { name: '毕业照' }).click()
  await page.getByRole('button', { name: '毕业照-学士服' }).click()
  await expect(page).toHaveURL(/#\/prodDetail\/blue\/1005\/1005/)
})

test('a double tap on a word does not also open the first product found', async ({ context, page }) => {
  await remember(context, { storageCity: HANGZHOU })
  await page.clock.install()
  await open(page, '/prodSearch')
  const word = page.getByRole('button', { name: '形象照', exact: true })
  await word.click({ trial: true })
  const { x, y, width, height } = (await word.boundingBox())!
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await stopClock(page)
  await tap()
  const found = page.getByRole('button', { name: '职业形象照-经典灰' })
  await expect(found).toBeVisible()
  await tap()
  await page.clock.resume()
  await searchFor(page, '毕业照')
  await expect(found).toHaveCount(0)
})

test('a search works before the suggestions are loaded, and the next one starts at the top', async ({
  backend,
  context,
  page,
}) => {
  const prodSearchHistoryItem = [{ searchTermId: 1, content: '婚纱照', showClose: false }]
  await remember(context, { storageCity: HANGZHOU, prodSearchHistoryItem })
  const proposals = backend.hold('GET /appointment_platform/common/config/default_word')
  await open(page, '/prodSearch')
  await proposals.arrived
  await searchFor(page, '证件照')
  await page.getByRole('button', { name: '结婚登记照-中式红' }).scrollIntoViewIfNeeded()
  proposals.release()
  await searchFor(page, '大师')
  await expect(page.getByRole('button', { name: '大师肖像-黑白', exact: true })).toBeInViewport({ ratio: 1 })
  await page.getByRole('button', { name: '清空' }).click()
  const history = page.getByRole('region', { name: '历史搜索' })
  await expect(history.getByRole('listitem')).toHaveText(['大师', '证件照', '婚纱照'])
})

test('a failed search offers a retry, and the found style is preselected on the product page', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/prodSearch')
  await expect(page.getByRole('searchbox')).toBeFocused()
  await searchFor(page, '大师')
  const earlier = page.getByRole('button', { name: '大师肖像-黑白', exact: true })
  await expect(earlier).toBeVisible()
  backend.failOnce(SEARCH)
  await searchFor(page, '签证照')
  await expect(earlier).toHaveCount(0)
  await page.getByRole('button', { name: '重新加载' }).click()

  await page.getByRole('button', { name: '签证照-加急' }).click()
  await page.getByRole('button', { name: '加急', exact: true }).click()
  await expect(
    page.getByRole('dialog').getByRole('button', { name: '加急 ¥109', pressed: true }),
  ).toBeVisible()
})

test('results of a brand line that the app does not sell are not shown', async ({ context, page }) => {
  await remember(context, { storageCity: HANGZHOU })
  await open(page, '/prodSearch')
  await searchFor(page, '周岁照')
  await expect(page.getByText('啊呀，暂时没有找到你想拍的产品')).toBeVisible()
  await expect(page.getByText('猜你喜欢')).toBeVisible()
})

test('a tap on a product that no store of the city shoots shows one message', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { storageCity: HANGZHOU })
  const stores = 'POST /appointment_platform/product/product/have_same_node_storeids'
  backend.answer(stores, () => [])
  const answer = backend.hold(stores)
  await open(page, '/prodSearch')
  await searchFor(page, '毕业照')
  await page.getByRole('button', { name: '毕业照-学士服' }).dblclick()
  await expect(page.locator('.notice')).toHaveText('加载中')
  answer.release()
  const notice = page.getByText('当前城市的门店无法拍摄此产品')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(notice).toHaveCount(0)
  await expect(page).toHaveTitle('搜索产品')
})

test('a customer deletes terms from the search history', async ({ backend, context, page }) => {
  await asCustomer(context)
  const { customers } = backend.chain
  const words = [1, 2, 3].map(searchTermId => ({ searchTermId, content: `主题${searchTermId}` }))
  customers[0].productWords = words
  const login = backend.hold('GET /user_auth/login/token')
  await open(page, '/prodSearch')
  await expect(page.getByRole('region', { name: '热门搜索' })).toBeVisible()
  login.release()
  const history = page.getByRole('region', { name: '历史搜索' })

  // a long press shows the delete button and does not search
  await history.getByRole('button', { name: '主题2' }).click({ delay: 700 })
  await history.getByRole('button', { name: '删除主题2' }).click()
  await expect(history.getByRole('listitem')).toHaveText(['主题1', '主题3'])
  expect(customers[0].productWords).toHaveLength(2)

  await history.getByRole('button', { name: '清除' }).click()
  await history.getByRole('button', { name: '全部清除' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(history).toHaveCount(0)
  expect(customers[0].productWords).toHaveLength(0)
})
