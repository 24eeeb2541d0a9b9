import type { Locator, Page } from '@playwright/test'
import { GIVE_CODES, WECHAT_CARD_LINK } from '../backend/data/giftCards'
import { billsOf, payBills } from '../backend/data/bills'
import { newCard } from '../backend/data/cards'
import { RECHARGE_CODES } from '../backend/data/rechargeCodes'
import { button, sentTo } from './accountSteps'
import { asCustomer, connect, expect, HANGZHOU, lookAway, readToast, remember, test } from './fixtures'

const CARDS = '/appointment_platform/preferential/gift_card'
const GATEWAYS = ['gateway-1', 'gateway-2'] as const

/** A button of the payment page, the captcha or the phone, all outside of the app. */
const outside = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const heading = (page: Page, name: string) => page.getByRole('heading', { name })
const balance = (page: Page) => page.getByText('可用礼品卡余额(元)').locator('visible=true').locator('strong')
const cards = (page: Page) => page.getByRole('listitem')
const answer = (page: Page, dialog: string, name: string) =>
  page.getByRole('dialog', { name: dialog }).getByRole('button', { name })
const doubleTap = async (target: Locator) => {
  await target.click({ trial: true })
  await target.evaluate(async (element: HTMLElement) => {
    element.click()
    await Promise.resolve()
    element.click()
  })
}

async function logIn(page: Page, phone: string) {
  await button(page, '去使用密码登录').click()
  await page.getByPlaceholder('请输入手机号码').locator('visible=true').fill(phone)
  await page.getByPlaceholder('请输入您的密码').fill('qinghe123')
  await page.getByRole('checkbox').locator('visible=true').check()
  await button(page, '登录').click()
  await outside(page, '点击完成验证').click()
  await readToast(page, '登录成功')
}

test.describe('in a browser', () => {
  test.beforeEach(({ page }) => page.clock.install())

  test('buys cards, and finds them in the wallet', async ({ backend, context, page }) => {
    await asCustomer(context)
    await page.goto('/#/giftCard/buy/list')
    await button(page, '又长一岁').click()
    await expect(page.getByText('已选：又长一岁')).toBeVisible()
    const covers = page.getByRole('radiogroup', { name: '卡面' })
    await covers.dispatchEvent('touchmove')
    await covers.evaluate(strip => strip.scrollTo({ left: strip.scrollWidth }))
    await expect(page.getByText('已选：岁岁欢喜')).toBeVisible()
    await page.getByRole('radio', { name: '许个愿吧' }).click()

    const typed = page.getByLabel('自定义面值')
    for (const tooMuch of ['6000', '7000']) {
      await typed.fill(tooMuch)
      await expect(typed).toHaveValue('5000')
    }
    const preset = page.getByRole('radio', { name: '￥500', exact: true })
    await preset.click()
    await preset.click()
    await button(page, '立即支付').click()
    await readToast(page, '请选择面额')
    await preset.click()
    await button(page, '增加').click()
    await expect(page.getByText('合计:')).toHaveText('合计: ￥1000.00')

    await page.getByRole('checkbox').check()
    await button(page, '《ZEVA礼品卡使用章程》').click()
    await expect(page.getByText('发卡人：青禾映摄影有限公司')).toBeVisible()
    await page.goBack()
    await button(page, '立即支付').click()
    await answer(page, '温馨提示', '确认').click()
    await doubleTap(answer(page, '请选择支付方式', '确认'))
    await expect(page.getByText('￥1000.00')).toBeVisible()

    // the app restarts after the payment, and its first requests for the order fail
    await expect(page).toHaveTitle('微信支付')
    for (const gateway of GATEWAYS) backend.breakGateway(gateway)
    for (const arrive of [() => outside(page, '确认支付').click(), () => page.reload()]) {
      await arrive()
      await expect(heading(page, '还没有查到支付结果')).toBeVisible()
      await expect(button(page, '立即支付')).toBeHidden()
    }
    for (const gateway of GATEWAYS) backend.mendGateway(gateway)
    await page.evaluate(() => dispatchEvent(new Event('online')))
    await expect(page.getByText('2张￥500礼品卡已经放入您的账户')).toBeVisible()
    expect(sentTo(backend, '/buy')).toEqual([
      { payMoney: 1000, cardItem: [{ coverId: 103, count: 2, money: 500 }], extend: {} },
    ])
    // the order is forgotten once its result is known
    await page.goBack()
    await page.reload()
    await expect(button(page, '立即支付')).toBeVisible()
    await page.goForward()
    await button(page, '查看我的礼品卡').click()
    await expect(balance(page)).toHaveText('1300')
    await expect(cards(page).filter({ hasText: '¥ 500' })).toHaveCount(2)
    expect(backend.events.filter(({ event }) => event === 'gift_submitOrder')).toMatchObject([
      { properties: { order_total_price: 1000, gift_card_id: 103, gift_name: '许个愿吧', card_amount: 2 } },
    ])
  })

  test('asks for the buyer of a large order, and notices a payment after it was cancelled', async ({
    backend,
    context,
    page,
  }) => {
    await asCustomer(context)
    backend.failOnce(`GET ${CARDS}/get_gift_card_face_value_config`)
    await page.goto('/#/giftCard/buy/detail/2/2')
    await button(page, '重新加载').click()
    await expect(page.getByText('已选：妈妈最美')).toBeVisible()
    await page.getByLabel('自定义面值').fill('5000')
    await button(page, '增加').click()
    await page.getByRole('checkbox').check()
    await button(page, '立即支付').click()
    await page.getByLabel('姓名').fill('林小满')
    await button(page, '确定').click()
    await readToast(page, '请填写必要的信息！')
    await page.getByLabel('身份证/护照').fill('E12345678')
    await lookAway(page)
    await expect(page.getByRole('checkbox', { includeHidden: true })).toBeChecked()
    await page.getByLabel('联系方式').fill('13800000001')
    await button(page, '确定').click()
    await answer(page, '温馨提示', '确认').click()
    await page.getByText('支付宝支付').click()
    await answer(page, '请选择支付方式', '确认').click()
    await expect(page).toHaveTitle('支付宝')
    await outside(page, '取消').click()
    await expect(heading(page, '购买失败')).toBeVisible()
    expect(sentTo(backend, '/buy')[0].extend).toEqual({
      userName: '林小满',
      userIdentity: 'E12345678',
      userPhone: '13800000001',
    })

    // the customer pays later in the other app
    const { orders } = backend.chain.giftCards
    payBills(
      backend.chain,
      billsOf(
        backend.chain,
        [{ orderNum: orders[0].orderNum, orderType: 'gift_card_order' }],
        orders[0].buyer.userId,
      ),
      'alipay',
    )
    await expect(page.getByText('2张￥5000礼品卡已经放入您的账户')).toBeVisible()
    await button(page, '查看我的礼品卡').click()
    await expect(balance(page)).toHaveText('10300')
  })

  test('a payment does not seem to fail when another customer has logged in meanwhile', async ({
    backend,
    context,
    page,
  }) => {
    await asCustomer(context)
    backend.chain.sessions.set('his', 2)
    await page.goto('/#/giftCard/buy/detail/2/2')
    await page.getByLabel('自定义面值').fill('100')
    await page.getByRole('checkbox').check()
    await button(page, '立即支付').click()
    await answer(page, '温馨提示', '确认').click()
    await answer(page, '请选择支付方式', '确认').click()
    await expect(page).toHaveTitle('微信支付')

    const otherTab = await context.newPage()
    await otherTab.goto(`/#/giftCard/receive/${GIVE_CODES.open}?x_stream_id=his`)
    await expect(otherTab.getByText('您已登录青禾映账号：13800000002')).toBeVisible()
    await outside(page, '确认支付').click()
    await expect(page.getByRole('dialog')).toContainText('您付款时使用的是另一个账号')
    await answer(page, '提示', '确认').click()
    await expect(button(page, '立即支付')).toBeVisible()
  })

  test('gives a card to a friend, who logs in and accepts it', async ({
    backend,
    browser,
    context,
    page,
  }) => {
    await asCustomer(context)
    await page.addInitScript(() => {
      navigator.share = async card => void Object.assign(window, { link: card?.url })
    })
    await page.goto('/#/giftCard')
    await button(page, '赠送好友').click()
    await expect(page).toHaveTitle('赠送礼品卡')
    await page.reload()
    await page.getByRole('button', { name: '送你青禾映礼品卡' }).click()
    await page.getByRole('radio', { name: '拍一张照片纪念' }).click()
    await button(page, '确定').click()
    const words = page.getByPlaceholder('输入你想对TA说的话~')
    await words.fill('好'.repeat(250))
    await readToast(page, '最多输入200字')
    await expect(words).toHaveValue('好'.repeat(200))
    await words.fill('生日快乐！')
    backend.failOnce(`POST ${CARDS}/confirm_give`)
    await doubleTap(button(page, '赠送好友'))
    await expect(page.getByText('好友收到链接了吗？')).toBeVisible()
    expect(sentTo(backend, '/confirm_give')).toHaveLength(1)
    const link = await page.evaluate<string>('link')

    // the same link still works after a reload
    await page.reload()
    backend.failOnce(`POST ${CARDS}/confirm_give`, { hangUp: true })
    await button(page, '确认赠送').click()
    await expect(balance(page)).toHaveText('200')

    const friendsPhone = await browser.newContext()
    await remember(friendsPhone, { storageCity: HANGZHOU })
    const friend = await friendsPhone.newPage()
    await friend.clock.install()
    await friend.goto(link)
    await expect(heading(friend, '拍一张照片纪念，有仪式感的生活')).toBeVisible()
    await expect(friend.getByText('生日快乐！')).toBeVisible()
    await button(friend, '领取到我的青禾映账号').click()
    await logIn(friend, '13800000002')
    backend.loseReply(`POST ${CARDS}/receive_give`)
    await doubleTap(button(friend, '确认领取'))
    await expect(heading(friend, '礼品卡领取成功')).toBeVisible()
    expect(sentTo(backend, '/receive_give')).toHaveLength(1)
    await friend.goBack()
    expect(friend.url()).toBe('about:blank')
    await friend.goto(`${backend.url}/#/giftCard`)
    await expect(balance(friend)).toHaveText('100')
    await expect(cards(friend)).toHaveText([/来自好友：林小满$/])
    await friendsPhone.close()

    await page.getByRole('button', { name: '你有礼品卡在赠送中' }).click()
    // too late: the friend has the card
    await cards(page).filter({ hasText: '¥ 100' }).getByRole('button', { name: '取消赠送' }).click()
    await answer(page, '提示', '确认').click()
    await readToast(page, '这张礼品卡不在赠送中')
    await expect(cards(page)).toHaveCount(1)
    await button(page, '取消赠送').click()
    backend.loseReply(`POST ${CARDS}/cancel_give`)
    await doubleTap(answer(page, '提示', '确认'))
    await readToast(page, '取消成功')
    await expect(page.getByText('暂时还没有记录哦～')).toBeVisible()
    expect(sentTo(backend, '/cancel_give')).toHaveLength(2)
    await page.getByRole('tab', { name: '已赠送' }).click()
    await expect(cards(page).first()).toHaveText(/¥ 100.*赠送好友：陈大川/)
    await page.getByRole('tab', { name: '我的礼品卡' }).click()
    await expect(balance(page)).toHaveText('400')

    // without a share function, the link is copied and still has to be sent
    await page.evaluate(() => Object.assign(navigator, { share: undefined }))
    await button(page, '赠送好友').click()
    await button(page, '赠送好友').click()
    await expect(heading(page, '链接已复制，发给好友即可领取')).toBeVisible()
    await page.reload()
    await expect(button(page, '再次复制链接')).toBeVisible()
    await button(page, '查看我的礼品卡').click()

    // a link that cannot leave the phone
    const { giftCards } = backend.chain.customers.find(({ profile }) => profile.name === '林小满')!
    giftCards.push(newCard(50, 'online_personal'))
    await page.reload()
    await page.evaluate(() => {
      Object.assign(navigator, { share: undefined })
      navigator.clipboard.writeText = () => Promise.reject(new Error())
      document.execCommand = () => false
    })
    await cards(page).filter({ hasText: '¥ 50' }).getByRole('button', { name: '赠送好友' }).click()
    await button(page, '赠送好友').click()
    await readToast(page, '分享失败了哦～')

    // the wallet repeats a confirmation that has failed
    await page.evaluate(() => (navigator.share = async () => {}))
    backend.failOnce(`POST ${CARDS}/confirm_give`)
    await button(page, '赠送好友').click()
    await expect(button(page, '确认赠送')).toBeVisible()
    await page.goBack()
    await readToast(page, '礼品卡已送出，好友可以领取了')
    expect(giftCards.at(-1)!.giveStatus).toBe('giving')

    // the phone closes the app during the sharing, so only the customer knows whether the friend has the link
    giftCards.push(newCard(60, 'online_personal'))
    for (const [said, offered] of [
      ['没有', 1],
      ['收到了', 0],
    ] as const) {
      await page.reload()
      await page.evaluate(() => (navigator.share = () => new Promise(() => {})))
      const giveable = cards(page).filter({ hasText: '¥ 60' }).getByRole('button', { name: '赠送好友' })
      await giveable.click()
      await button(page, '赠送好友').click()
      await expect(button(page, '赠送好友')).toBeDisabled()
      await page.goto('about:blank')
      await page.goto('/#/giftCard')
      await expect(page.getByRole('dialog')).toContainText('好友收到¥60礼品卡的领取链接了吗？')
      await answer(page, '提示', said).click()
      await expect(giveable).toHaveCount(offered)
    }
    expect(giftCards.at(-1)!.giveStatus).toBe('giving')
  })

  test('recharges a WeChat card as a guest who logs in, and binds a code once', async ({ backend, page }) => {
    await page.goto(WECHAT_CARD_LINK)
    await logIn(page, '13800000002')
    await expect(heading(page, '面值')).toHaveText('面值 ￥300 元的礼品卡')
    await button(page, '确认充值').click()
    backend.loseReply(`POST /zeva_product/user/gift_card/bind/wechat`)
    // called after the recharge, and again by the wallet
    for (const _ of [1, 2]) backend.failOnce(`GET ${CARDS}/own_list`, { only: ({ type }) => type === 'all' })
    await doubleTap(answer(page, '提示', '确认'))
    await expect(button(page, '重新加载')).toBeVisible()
    await expect(page.getByText('您还没有礼品卡')).toBeHidden()
    await button(page, '重新加载').click()
    await expect(balance(page)).toHaveText('300')
    expect(sentTo(backend, '/bind/wechat')).toHaveLength(1)

    backend.loseReply(`POST ${CARDS}/chargeNew`)
    const codeInGroups = RECHARGE_CODES[0].code.replace(/.{4}/g, '$& ')
    for (const outcome of ['绑定成功', '这个充值码已经使用过了']) {
      await button(page, '实体礼品卡绑定').click()
      await page.getByPlaceholder('请输入15、16位充值码').fill(codeInGroups)
      await expect(button(page, '扫码绑定')).toBeHidden()
      await doubleTap(answer(page, '绑定礼品卡', '绑定'))
      await readToast(page, outcome)
      await expect(balance(page)).toHaveText('500')
    }
    expect(sentTo(backend, '/chargeNew')).toHaveLength(2)
    await button(page, '实体礼品卡绑定').click()
    await expect(page.getByPlaceholder('请输入15、16位充值码')).toHaveValue(codeInGroups)

    // a long list is rendered completely
    const { giftCards } = backend.chain.customers.find(({ profile }) => profile.name === '陈大川')!
    giftCards.push(...Array.from({ length: 33 }, () => newCard(100, 'store')))
    await page.reload()
    await page.getByRole('tab', { name: '礼品卡记录' }).click()
    await expect(async () => {
      await cards(page).last().scrollIntoViewIfNeeded()
      expect(await cards(page).count()).toBe(35)
    }).toPass({ intervals: [50] })
  })

  test('explains why a link does not work', async ({ backend, context, page }) => {
    await asCustomer(context)
    await page.goto(`/#/giftCard/receive/${GIVE_CODES.open}`)
    await expect(button(page, '确认领取')).toBeVisible()
    backend.chain.giftCards.gives.find(({ code }) => code === GIVE_CODES.open)!.status = 'canceled'
    await button(page, '确认领取').click()
    await expect(heading(page, '您的好友取消了礼品卡赠送')).toBeVisible()

    for (const [address, words] of [
      [`/giftCard/receive/${GIVE_CODES.canceled}`, '您的好友取消了礼品卡赠送'],
      [`/giftCard/receive/${GIVE_CODES.taken}`, '礼品卡已被其他人领取'],
      ['/giftCard/receive/nothing', '没有找到这份礼物'],
      ['/giftCard/buy/detail/x/y', '没有找到这款礼品卡'],
      ['/giftCard/buy/success/nothing', '购买失败'],
      ['/pagesB/giftCard/buy/success/index', '查看我的礼品卡'],
      ['/giftCard/given/x', '没有找到这张礼品卡'],
      ['/giftCard/useWxCard?encrypt_code=abc', '关键信息丢失'],
      ['/barcode', '扫码失败，请扫码正确的礼品卡充值码'],
    ])
      await test.step(address, async () => {
        await page.goto(`/#${address}`)
        await expect(page.getByText(words).locator('visible=true').first()).toBeVisible()
      })
  })
})

test.describe('on a phone', () => {
  test.use({ app: 'dist-stand-in-phone' })

  test('scans a recharge code, and ends the wait for a payment app', async ({ backend, context, page }) => {
    await connect(context, backend)
    await asCustomer(context)
    await page.goto('/')
    const app = page.frameLocator('iframe[title=root]')
    const tap = (name: string) => app.getByRole('button', { name, exact: true }).click()
    await expect(app.getByRole('button', { name: '首页' })).toBeVisible()
    await app.locator('body').evaluate(() => (location.hash = '/giftCard'))

    const { code } = RECHARGE_CODES[1]
    await tap('实体礼品卡绑定')
    await tap('扫码绑定')
    await outside(page, 'Fail').click()
    await expect(app.getByText('扫码失败，请扫码正确的礼品卡充值码')).toBeVisible()
    await tap('扫码绑定')
    await outside(page, code).click()
    await expect(app.getByPlaceholder('请输入15、16位充值码')).toHaveValue(code)
    await expect(page.getByRole('form', { name: 'Scanner' })).toBeHidden()
    await tap('绑定')
    await expect(app.getByText(/成功绑定\d+元礼品卡/)).toBeVisible()
    await expect(app.getByText('可用礼品卡余额(元)')).toContainText('800')

    await app.locator('body').evaluate(() => void (window.$h5plus!.navigateToWxMiniprogram = async () => {}))
    await tap('购买礼品卡')
    await tap('谢谢你')
    await app.getByRole('radio', { name: '￥100', exact: true }).click()
    await app.getByRole('checkbox').check()
    await tap('立即支付')
    for (const name of ['温馨提示', '请选择支付方式'])
      await app.getByRole('dialog', { name }).getByRole('button', { name: '确认' }).click()
    await tap('结束等待')
    await expect(app.getByRole('heading', { name: '购买失败' })).toBeVisible()
  })
})
