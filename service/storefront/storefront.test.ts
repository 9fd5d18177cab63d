/*
 * Runs the storefront endpoints against freshly opened books, mostly by sending requests as the
 * owner and reading the result back through another endpoint. Many tests follow an accepted
 * request with refused ones, status -1, and then check that the stored state did not move.
 * Accepted saves answer 0 or 1, depending on the endpoint, so the expected numbers differ between
 * tests.
 */
import { expect, test } from 'vitest'
import { MANUAL_UPLOAD_PAGE } from '@/contract/storefront'
import { openBooks } from '../books/check/check-books'
import { Customers } from '../books/tables/parties'
import { Accounts, Companies } from '../core/session'
import { showPage } from '../core/web-pages'
import { proved } from '../sign-in/identity'
import { colleague, named } from '../testing/people'
import pages from './web-pages'

/**
 * These six bytes are the signature that opens a GIF file; there is no image behind them.
 */
const picture = { name: 'a.gif', content: Buffer.from('GIF89a') }

test("the shop's details read back, and its name and logo are the company's everywhere", () => {
  const { ask } = openBooks()
  const shop_logo = ask('/api/upload/upload', { img: picture }).data
  // Starts from the stored details, so the later comparison covers each field and not just the
  // three changed here.
  const record = { ...ask('/api/shop/shop_config').data, shop_name: '新店', shop_title: '新店', shop_logo }
  ask('/api/shop/edit_config', record)
  // The refused address must leave no trace: the next line still expects the record as it was
  // first saved.
  expect(ask('/api/shop/edit_config', { ...record, service_email: 'nobody' }).status).toBe(-1)
  expect(ask('/api/shop/shop_config').data).toEqual(record)
  expect(ask('/api/supplier/get_info').data).toMatchObject({ supplier_name: '新店', value: shop_logo })
})

test('an edit never changes the kind of a bill text', () => {
  const { ask } = openBooks()
  const { status, data } = ask('/api/shop/add_edit_bill', { bill_type_id: 4, marke: '抬头甲' })
  expect(status).toBe(0)
  // Neither an empty kind nor a different one may move the text, so it must still be found under
  // kind 4 both times.
  for (const bill_type_id of ['', 2]) {
    expect(ask('/api/shop/add_edit_bill', { bill_type_id, id: data.id, marke: '抬头乙' }).status).toBe(0)
    expect(ask('/api/shop/bill_list', { bill_type_id: 4 }).data[0]!.marke_list).toContainEqual({
      id: data.id,
      bill_type_id: 4,
      marke: '抬头乙',
    })
  }
  // Without an id there is no stored kind to fall back on.
  expect(ask('/api/shop/add_edit_bill', { marke: '无类型' }).status).toBe(-1)
})

test('each kind has one chosen layout', () => {
  const { ask } = openBooks()
  const layouts = (print_type: string) => ask('/api/shop/shop_print', { page: 1, print_type, limit: 5 }).data
  const others = layouts('2')
  // Here 1 is the mark of a spare layout. The first spare one is picked and chosen, after which it
  // must be the only layout of its kind without a 1.
  const { id, print_xuhao, print_type } = layouts('1').find(({ chose }) => chose === 1)!
  ask('/api/shop/chose_print', { print_xuhao, print_type })
  // No layout has number 99. The refusal must come before any mark is rewritten, which the next
  // expectation would reveal.
  expect(ask('/api/shop/chose_print', { print_xuhao: 99, print_type }).status).toBe(-1)
  expect(layouts('1').filter(({ chose }) => chose !== 1)).toMatchObject([{ id }])
  expect(layouts('2')).toEqual(others)
})

test('an owner opens a branch, whose administrator signs in to an empty company', () => {
  const { ask, service } = openBooks()
  const branch = { supplier_name: '西店', user_name: 'west1', password: 'west-secret' }
  // Each of these already tells an account apart at the sign-in: two are names, the third is a
  // phone number. A branch administrator called by that number could be mistaken for its holder.
  for (const user_name of ['admin', 'admin城东', '13800138000']) expect(ask('/api/shop/open_sub', { ...branch, user_name }).status).toBe(-1)
  // The right to write to the store is not enough; the colleague is no owner.
  expect(colleague(service, 'store.write').ask('/api/shop/open_sub', branch).status).toBe(-1)
  expect(ask('/api/shop/open_sub', branch).status).toBe(1)
  expect(ask('/api/shop/sub_list').data[0]).toMatchObject({ supplier_name: '西店', user_name: 'west1' })
  // The stored password must not contain the one that was typed.
  expect(service.store.everywhere().first(Accounts, { user_name: 'west1' })!.password).not.toContain(branch.password)

  expect(service.handle('/api/index/login', branch).status).toBe(1)
  const west = named(service, 'west1')
  // A new company is empty of customers and suppliers but does have a warehouse to begin with.
  expect(west.ask('/api/warehouse/warehouse_list', { page: 1 }).data.some(({ w_id }) => Number(w_id) > 0)).toBe(true)
  expect(west.records.count(Customers)).toBe(0)
  expect(west.ask('/api/supplier/supplier_list').data).toEqual([])
  const shop = west.ask('/api/shop/shop_config').data
  expect(shop.shop_name).toBe('西店')
  // Sends the branch's full details with only the name changed, and gives back the status for the
  // lists of expectations.
  const rename = (shop_name: string) => west.ask('/api/shop/edit_config', { ...shop, shop_name, shop_logo: '/logo.png' }).status
  // Nobody passes for another company, by a sign that nobody sees either.
  expect(['永顺食品批发', '永顺食品\u200b批发', '城西店', '城西店'].map(rename)).toEqual([-1, -1, 1, 1])
  // The branch renamed itself, and the list of the company that opened it follows, because the
  // name is read from `Companies` and not from the copy in `BranchShops`.
  expect(ask('/api/shop/sub_list').data[0]!.supplier_name).toBe('城西店')
  // One that has shared its name since earlier days keeps it.
  west.records.shared.change(Companies, west.records.company!, { supplier_name: '永顺食品批发' })
  // The duplicate was written straight into the records, past the check. Saving the same name
  // again passes, as only a changed name is compared.
  expect(rename('永顺食品批发')).toBe(1)
})

test('whoever opened a branch sets its lost password, until a code has proved a number there', () => {
  const { ask, service } = openBooks()
  ask('/api/shop/open_sub', { supplier_name: '西店', user_name: 'west1', password: 'west-secret' })
  const { id } = ask('/api/shop/sub_list').data[0]!
  // The owner asks unless another caller is given.
  const reset = (password: string, by = ask) => by('/api/shop/sub_password', { id, password }).status
  const signIn = (password: string) => service.handle('/api/index/login', { user_name: 'west1', password }).status
  // The first is refused because a colleague asks, the second because the password is the
  // administrator's own name in capitals; the third is accepted.
  expect([reset('theirs', colleague(service, 'store.write').ask), reset('WEST1'), reset('a new one')]).toEqual([-1, -1, 1])
  // The reset replaces the password: the old one stops working at once.
  expect([signIn('west-secret'), signIn('a new one')]).toEqual([-1, 1])

  const { records, account } = named(service, 'west1')
  // Writes what a confirmed code would leave on the account. From then on the reset is refused and
  // the list no longer offers it.
  records.change(Accounts, account.user_id, proved('13900001111'))
  expect([reset('once more'), ask('/api/shop/sub_list').data[0]!.forgets]).toEqual([-1, false])
})

test('a category cannot lie below itself', () => {
  const { ask } = openBooks()
  const top = ask('/api/shop/add_edit_cate', { cate_name: '上' }).data.cate_id
  const below = ask('/api/shop/add_edit_cate', { cate_name: '下', parent_id: top }).data.cate_id
  // Three ways to fail: the category itself, one below it, and a parent that does not exist.
  for (const parent_id of [top, below, 999_999])
    expect(ask('/api/shop/add_edit_cate', { cate_id: top, cate_name: '上', parent_id }).status).toBe(-1)
})

test('several pictures become as many photos; an edit replaces one', () => {
  const { ask } = openBooks()
  // Other photos may be in the books, so only those with this test's name are counted.
  const photos = () => ask('/api/shop/photo_list', { limit: 100 }).data.filter(({ name }) => name === '展会')
  ask('/api/shop/photo_add_edit', { name: '展会', image_list: ['/a.png', '/b.png'] })
  // The first photo is edited in place. It keeps its id, so it still comes before the second.
  ask('/api/shop/photo_add_edit', { name: '展会', id: photos()[0]!.id, image_list: ['/c.png'] })
  expect(photos().map(({ src }) => src)).toEqual(['/c.png', '/b.png'])
})

test('a manual needs a file once, and its page prints its name as text', () => {
  const { ask, service, app_token } = openBooks()
  // A new manual without a file is refused; the later edit without one is accepted.
  expect(ask('/api/Manual/add_edit', { name: '手册' }).status).toBe(-1)
  const { id } = ask('/api/Manual/add_edit', { name: '手册', file: { name: '../a.html', content: Buffer.from('x') } }).data
  ask('/api/Manual/add_edit', { id, name: '"><img>' })
  // Checked after the edit, so the first file is still in place. The path in front of the sent
  // file name is gone, and the document lies in a folder with a name of 32 characters.
  expect(ask('/api/Manual/index').data[0]).toMatchObject({ id, file_url: expect.stringMatching(/^\/documents\/\w{32}\/a\.html$/) })
  // The quote and angle brackets of the name must arrive as character references, or they would
  // end the attribute and start a tag of their own.
  expect(showPage(service, pages[MANUAL_UPLOAD_PAGE], { app_token, id }).page.text).toContain('value="&#34;&#62;&#60;img&#62;"')
  expect(showPage(service, pages[MANUAL_UPLOAD_PAGE], { app_token: named(service, 'admin城东').app_token, id }).status).toBe(400)
})

test('an advert saved without a file keeps its picture', () => {
  const { ask } = openBooks()
  // `ad_code` is a text here and not an upload, as when a page sends back the name of the stored
  // picture. That is refused for a new advert and ignored in an edit.
  const advert = { ad_name: '广告1', ad_link: 'https://shop.example', sort: 0, ad_code: 'a.gif', media_type: 0, position_id: 0 }
  expect(ask('/api/supplier/ad_add_edit', advert).status).toBe(-1)
  const { status, data } = ask('/api/supplier/ad_add_edit', { ...advert, ad_code: picture })
  expect(status).toBe(0)
  // `data` carries only the new number, so it serves as the request here and turns the advert into
  // an edit below.
  const before = ask('/api/supplier/ad_info', data).data
  expect(ask('/api/supplier/ad_add_edit', { ...advert, ...data }).status).toBe(0)
  // One names a goods item that does not exist, the other ends a minute before it starts.
  for (const wrong of [
    { media_type: 1, ad_link: '999999' },
    { start_time: '2026-05-01 10:00', end_time: '2026-05-01 09:59' },
  ])
    expect(ask('/api/supplier/ad_add_edit', { ...advert, ...data, ...wrong }).status).toBe(-1)
  // Neither the edit without a file nor the two refused ones changed anything, the picture
  // included.
  expect(ask('/api/supplier/ad_info', data).data).toEqual(before)
})
