import { avatar } from '../backend/data/pictures'
import { button } from './accountSteps'
import { asCustomer, expect, lookAway, open, tapTwice, test } from './fixtures'

const LANDING = '/appointment_platform/common/undertake'

test('a company requests a shoot, once in seven days', async ({ backend, context, page }) => {
  await asCustomer(context)
  await open(page, '/business/index')
  await page.getByRole('button', { name: '联系我们' }).click()

  const next = page.getByRole('button', { name: '下一步' })
  await next.click()
  await expect(page.getByText('请选择拍摄需求', { exact: true })).toBeVisible()
  await page.getByRole('checkbox', { name: '全家福' }).click()
  await page.getByRole('checkbox', { name: '证件照' }).click()
  await page.getByRole('checkbox', { name: '其他产品' }).click()
  await page.getByPlaceholder('请填写其他产品的名称...').fill('年会合影')
  await page.getByRole('radio', { name: '300人以上' }).click()
  await page.getByRole('radio', { name: '上门拍摄' }).click()
  await page.getByRole('button', { name: '拍摄城市' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '拍摄时间' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await next.click()

  await page.getByLabel('企业名称：').fill('一间公司')
  await page.getByLabel('联系人姓名：').fill('小林')
  await page.getByLabel('联系人电话：').fill('23800000001')
  const send = page.getByRole('button', { name: '提交' })
  await send.click()
  await expect(page.getByText('联系人电话输入不正确')).toBeVisible()
  // going back to the first step keeps this data, and so does a reload
  await page.goBack()
  await next.click()
  await page.reload()
  await page.getByLabel('联系人电话：').fill('13800000001')
  // another phone was faster
  backend.chain.shootRequests.push({ uniqueId: 1 })
  await send.click()
  const repeated = page.getByRole('dialog').filter({ hasText: '您近期已经提交过一次拍摄需求' })
  await repeated.getByRole('button', { name: '确认' }).click()
  backend.chain.shootRequests.length = 0
  // sent once, even if the answer is lost
  backend.loseReply('POST /appointment_platform/company_shoot/company_shoot/add_company_shoot_requirement')
  await tapTwice(button(page, '提交'))
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible()
  expect(backend.chain.shootRequests).toEqual([
    {
      uniqueId: 1,
      shootDemand: ['全家福', '证件照', '年会合影'],
      hasMore: true,
      shootPeopleNumType: 'D',
      shootWay: '上门拍摄',
      shootCityId: expect.stringMatching(/^\d+$/),
      shootTime: expect.stringMatching(/^\d{4}-\d\d$/),
      companyName: '一间公司',
      contactName: '小林',
      contactPhone: '13800000001',
      remark: '',
    },
  ])

  await open(page, '/business/step1')
  await repeated.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('button', { name: '您近期已提交' })).toBeDisabled()
})

test('the merchandise page loads each category once, when it is opened', async ({ backend, page }) => {
  await open(page, '/homeRetailPage')
  await expect(page.getByText('胡桃木桌面相框')).toBeVisible()
  await page.getByRole('tab', { name: '小物' }).click()
  await expect(page.getByText('头像徽章')).toBeVisible()
  await page.getByRole('tab', { name: '相框' }).click()
  await expect(page.getByText('胡桃木桌面相框')).toBeVisible()
  const lists = backend.requests.filter(({ call }) => call.endsWith('product_deploy_list'))
  expect(lists.map(({ data }) => data.classificationId)).toEqual(['1', '3'])
})

test('goods offer a retry after a failure; gifts show no price', async ({ backend, page }) => {
  backend.failOnce(`GET ${LANDING}/product_deploy_classification`)
  await open(page, '/homeRetailPage')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '胡桃木桌面相框' })).toContainText('¥ 99')
  await expect(page.getByRole('button', { name: '全家福墙面相框' })).toContainText('¥ 259起')

  // the page also works without its banner
  backend.failOnce(`GET ${LANDING}/banner_list`)
  await open(page, '/homeGiveGifts')
  const gifts = page.locator('section.page:not([inert]) .goods')
  await expect(page.getByRole('button', { name: '胡桃木桌面相框' })).toHaveCount(0)
  await expect(gifts.getByRole('button').first()).toBeVisible()
  await expect(gifts).not.toContainText('¥')
})

test('when banners that got no answer are loaded again, the page does not move meanwhile', async ({
  backend,
  page,
}) => {
  await page.route('**/banner_list*', route => route.abort())
  await open(page, '/business/index')
  const contact = button(page, /联系我们/)
  const heightOnPage = async () => (await contact.boundingBox())!.y
  await expect.poll(heightOnPage).toBeLessThan(100)
  await page.unroute('**/banner_list*')
  const reply = backend.hold(`GET ${LANDING}/banner_list`)
  await lookAway(page)
  await reply.arrived
  expect(await heightOnPage()).toBeLessThan(100)
  reply.release()
  await expect.poll(heightOnPage).toBeGreaterThan(400)
})

test('articles with the same cover are all listed', async ({ backend, page }) => {
  const data = ['/a', '/b'].map(nodeContent => ({ nodeType: 'link', nodeContent, coverImage: avatar('lin') }))
  backend.answer('GET /appointment_platform/index/index/article_list', () => ({ data, total: 2 }))
  await open(page, '/homeInformationList')
  await expect(page.getByRole('button', { name: '阅读故事' })).toHaveCount(2)
})
