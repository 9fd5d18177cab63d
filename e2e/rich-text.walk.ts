/*
 * Saves a goods description made of markup that tries to run code or cover the screen, then opens
 * it on the goods page and in the editor. One check, `tryOut`, serves both screens and taps
 * whatever might start something. Whatever runs reports to `ran`, which must still be empty at the
 * end.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPhone } from './browser'

/**
 * Each attempt calls `run` with a label of its own, so a failed test names the one that got
 * through. The two large tables run nothing by themselves: they try to lie over the rest of the
 * page.
 */
const HOSTILE = `
<h2>夏季特惠</h2>
<script>run('script')</script>
<img src="x:" onerror="run('onerror')"><svg onload="run('svg')"><script>run('svg script')</script></svg>
<iframe srcdoc="<script>parent.run('frame')</script>"></iframe><object data="javascript:run('object')"></object>
<style>.frame { display: none }</style><base href="https://example.com/">
<form action="https://example.com"><input name="password"><textarea>密码</textarea><button>登录</button></form>
<a href="javascript:run('link')">链接一</a> <a href="&#14;  jav&#x09;ascript:run('hidden link')">链接二</a> <a href="https://example.com">链接三</a>
<table style="position: fixed; inset: 0; z-index: 9999; width: 2000px; height: 2000px"><tr><td onclick="run('click')">遮挡</td></tr></table>
<table style="position: relative; z-index: 9999; margin: -4000px -100px 0; width: 2000px; height: 6000px"><tr><td>盖住</td></tr></table>
<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x: onerror=run('mutation')&gt;">
<noscript><p title="</noscript><img src=x: onerror=run('noscript')>"></noscript>`

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  phone = await openPhone()
  await phone.signIn()
})
// The browser tells what of the hostile text it keeps from running.
afterAll(() => phone.close(/Content Security Policy/))

test('hostile text from outside is shown and edited, and nothing in it runs or covers the page', async () => {
  const { page, ask, open } = phone
  const ran: string[] = []
  // Playwright keeps this function on the window across navigations, so one call before the first
  // screen covers both.
  await page.exposeFunction('run', (what: string) => ran.push(what))
  const [{ goods_id }] = await ask<[{ goods_id: number }]>('/api/goods/goods_list', { page: 1 })
  await ask('/api/goods/add_edit_goods', { goods_id, goods_name: '测试', goods_desc: HOSTILE })

  const tryOut = async () => {
    const text = page.locator('.clean-html')
    await text.getByText('夏季特惠').waitFor()
    // The third link has an ordinary web address and would lead away, so it is not tapped.
    for (const link of ['链接一', '链接二']) await text.getByText(link).click()
    await text.getByText('遮挡').click()
    expect(await text.locator('script, style, iframe, object, form, input, textarea, button, base').count()).toBe(0)
    // A trial click waits until the button could be tapped, without tapping it, so it fails if a
    // table lies over it.
    await page.getByLabel('返回').click({ trial: true })
  }
  await open(`/pages9-logistics/new-goods-info/new-goods-info?gid=${goods_id}`)
  await tryOut()
  await open(`/pages9-logistics/logistics_management/merchandise_management/goods_management/edit_goods/edit_goods?goods_id=${goods_id}`)
  await page.getByText('商品描述').click()
  await tryOut()
  await page.getByLabel('插入图片').click({ trial: true })
  expect(ran).toEqual([])
})
