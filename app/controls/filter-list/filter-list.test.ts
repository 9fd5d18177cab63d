/*
 * Runs the filter list inside a real page and judges it mostly by the requests it sends and the
 * rows that show. `openList` stubs the service, registers a page that joins the list with its
 * review buttons, and hands back the list along with `asked`, which reads the requests so far.
 * Tests then replace the stub where a reply has to be late, refused or missing. The order of the
 * replies is part of what several of them check.
 */
import { expect, test, vi } from 'vitest'
import { type Component, defineComponent, h } from 'vue'
import { navigateBack, navigateTo, noteStored, registerPages } from '@/app/platform/page-stack'
import { find, modalText, openApp, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { reviewKey, type ReviewKind, type ReviewRow, useReviewList } from '@/app/controls/review-list/review-list'
import ReviewButtons from '@/app/controls/review-list/ReviewButtons.vue'
import { type FilterList, type FilterListSettings, useFilterList } from './filter-list'
import FilterListPage from './FilterListPage.vue'
import { byChoice, byDates, byText, type RecordFilter } from './filters'

interface Paper extends ReviewRow {
  name: string
}

const URL = '/api/test/papers'

/** A picker that hands back one fixed row, or none. */
const customer: RecordFilter = {
  kind: 'record',
  field: 'customer_id',
  caption: '客户',
  picker: {
    // The picker arrives as a module with a default export, in the shape that a dynamic import
    // gives.
    load: async () => ({
      default: defineComponent({
        props: ['show', 'select_customer'],
        emits: ['customerConfirm', 'closeCustomer'],
        setup:
          (props, { emit }) =>
          () =>
            props.show &&
            h('div', [
              h('button', { onClick: () => emit('customerConfirm', { customer_id: 7, name: '福满园酒楼' }) }, '选它'),
              h('button', { onClick: () => emit('customerConfirm', {}) }, '不选'),
            ]),
      }),
    }),
    chosen: 'select_customer',
    confirm: 'customerConfirm',
    close: 'closeCustomer',
    id: 'customer_id',
    name: 'name',
  },
}

/** Opens a list page of papers, answered from `papers` page by page. */
async function openList(
  papers: Paper[],
  settings: Partial<FilterListSettings<Paper>> = {},
  kinds: ReviewKind | Record<number, ReviewKind> = {},
) {
  const app = await openApp()
  // Pages hold ten rows, like the limit that the list sends. Of 25 papers page 3 brings the last
  // five, and page 4 would be empty with status 0.
  app.stubs[URL] = ({ page }) => {
    const data = papers.slice((Number(page) - 1) * 10, Number(page) * 10)
    return { status: data.length ? 1 : 0, msg: '', data }
  }
  // Set while the page is being set up, so it can be used only after `open` has finished.
  let list!: FilterList<Paper>
  const page: Component = {
    setup() {
      list = useFilterList<Paper>({ request: URL as never, ...settings })
      const review = useReviewList(list, kinds)
      return () =>
        h(
          FilterListPage<Paper>,
          { title: '单据', list },
          {
            default: ({ row }: { row: Paper }) =>
              h('article', { id: reviewKey(row) }, [row.name, h(ReviewButtons<Paper>, { row, review })]),
          },
        )
    },
  }
  registerPages([{ 'test/papers': async () => ({ default: page }) }], async () => ({ default: page }))
  await app.open('test/papers')
  // The token is taken out so that the expectations name nothing but the list's own fields. Being
  // a function, it sees requests that came after `openList` returned.
  const asked = () => app.requests.filter(({ path }) => path === URL).map(({ body: { app_token: _, ...fields } }) => fields)
  return { ...app, list, asked }
}

/**
 * Ids start at 1 for every type, so papers of two types share their ids.
 */
const papers = (count: number, type = 1): Paper[] => Array.from({ length: count }, (_, at) => ({ id: at + 1, type, name: `单据${at + 1}` }))

test('every filter restarts the list, and unset ones are sent empty', async () => {
  const { asked } = await openList(papers(3), {
    filters: [
      byChoice('type', '业务类型', [
        { value: '', name: '全部' },
        { value: '2', name: '退货开单' },
      ]),
      byDates('start', 'end'),
      customer,
      byText('key', '订单信息'),
    ],
  })
  const empty = { page: 1, type: '', start: '', end: '', customer_id: '', key: '', limit: 10 }
  expect(asked()).toEqual([empty])
  await tap('筛选')
  await tap('退货开单')
  await tap('请选择客户')
  await tap('选它')
  expect(seen()).toContain('福满园酒楼')
  await tap('福满园酒楼')
  await tap('不选')
  await tap('全部')
  // Each choice goes back to page 1 and keeps the other filters. The picker's empty record clears
  // the customer, and 全部 brings back the fields of the first request.
  expect(asked().slice(1)).toEqual([{ ...empty, type: '2' }, { ...empty, type: '2', customer_id: 7 }, { ...empty, type: '2' }, empty])
})

test('a list in which nothing was found offers to clear its filters', async () => {
  const { asked } = await openList([], { filters: [customer, byText('key', '订单信息')] })
  // No filter is set yet, so clearing could not help and is not offered.
  expect(seen()).not.toContain('清空筛选条件')
  await tap('筛选')
  await tap('请选择客户')
  await tap('选它')
  expect(seen()).toContain('没有符合筛选条件的内容')
  await tap('清空筛选条件')
  expect(asked().map(({ customer_id }) => customer_id)).toEqual(['', 7, ''])
  expect(seen()).toContain('请选择客户')
})

test('every letter typed searches, and only the newest reply shows', async () => {
  const { stubs, asked } = await openList([], { filters: [byText('key', '订单信息')] })
  const replies: Record<string, () => void> = {}
  // Replies are held back under their search text, so that the test decides which one arrives
  // first.
  stubs[URL] = ({ key }) =>
    new Promise((resolve) => (replies[String(key)] = () => resolve({ status: 1, msg: '', data: [{ id: 1, type: 1, name: `找到${key}` }] })))
  await tap('筛选')
  for (const key of ['X', 'XS', 'XS2']) await type('请输入订单信息', key)
  expect(asked().map(({ key }) => key)).toEqual(['', 'X', 'XS', 'XS2'])
  replies.XS2!()
  await settle()
  // XS was asked before XS2 but is answered after it; its rows must not replace the newer ones.
  replies.XS!()
  await settle()
  expect(seen()).toContain('找到XS2')
})

test('the search key of the keyboard searches at once, and makes room for what is found', async () => {
  const { asked } = await openList(papers(3), { search: { field: 'key', placeholder: '单号' } })
  const field = find('单号')
  // The focus is needed for the last check, where the body as active element shows that the field
  // has let go of it.
  field.focus()
  await type('单号', '7')
  // Typing alone has not searched yet: only the first load is there. Enter does not wait.
  expect(asked()).toMatchObject([{ key: '' }])
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
  await settle()
  expect([asked().at(-1), document.activeElement]).toEqual([expect.objectContaining({ key: '7' }), document.body])
})

test('a required customer is asked for before anything loads', async () => {
  const { list, asked } = await openList(papers(1), { filters: [{ ...customer, required: true }], firstLoad: false })
  // With `firstLoad` false, opening the page neither asks the service nor complains; it is the
  // reset that names the missing customer.
  expect([asked(), toastText()]).toEqual([[], undefined])
  await list.reset()
  expect([asked(), toastText()]).toEqual([[], '请选择客户'])
  // Writing into `values` is enough to load, without a call of `apply`.
  list.values.customer_id = 7
  await settle()
  expect(seen()).toContain('单据1')
})

test('a filter that a choice brings goes with it', async () => {
  const { asked } = await openList(papers(1), {
    filters: [
      byChoice('contact_type', '往来单位', [
        { value: 1, name: '供货商' },
        { value: 2, name: '客户' },
      ]),
      { ...customer, field: 'contact_id', when: ({ contact_type }) => contact_type === 2 },
    ],
  })
  await tap('筛选')
  expect(seen()).not.toContain('请选择客户')
  await tap('客户')
  await tap('请选择客户')
  await tap('选它')
  await tap('供货商')
  // The last request is the point: with 供货商 chosen the customer filter is gone, and its 7 must not
  // be sent as the id of a supplier.
  expect(asked().map(({ contact_type, contact_id }) => [contact_type, contact_id])).toEqual([
    ['', ''],
    [2, ''],
    [2, 7],
    [1, ''],
  ])
})

test('a list that comes whole is asked for once, by its filters alone', async () => {
  // Ten rows would fill a page, so a paged list would go on to ask for more. Here the footer says
  // that this is the end, and the request carries neither page nor limit.
  const { asked } = await openList(papers(10), { whole: true, filters: [byText('key', '订单信息')] })
  await tap('没有更多数据')
  expect(asked()).toEqual([{ key: '' }])
})

test('a page is read again when it shows after something was stored, and only then', async () => {
  const { asked } = await openList(papers(1))
  await navigateTo('pages/index/login/login')
  navigateBack()
  await settle()
  expect(asked().length).toBe(1)
  await navigateTo('pages/index/login/login')
  // Without this note, coming back leaves the rows as they were, as the first half of the test
  // shows.
  noteStored()
  navigateBack()
  await settle()
  expect(asked().length).toBe(2)
})

/**
 * The kinds are found by the `type` of a row. They differ in address, field names and codes: '2'
 * passes a paper of type 1 but refuses one of type 2.
 */
const KINDS: Record<number, ReviewKind> = {
  1: { url: '/api/test/audit' as never, pass: '2', refuse: '-1', remark: true, fields: (id, status, note) => ({ id, status, note }) },
  2: { url: '/api/test/apply' as never, pass: '1', refuse: '2', fields: (id, audit_status) => ({ id, audit_status }) },
}

test('decisions find their rows again, whatever order the replies come in', async () => {
  const rows = [...papers(4), ...papers(4, 2)]
  // Both types hold ids 1 to 4, so the id alone would be ambiguous. `reviewKey` joins type and id,
  // as in 2-3.
  const { stubs, requests } = await openList(rows, { id: reviewKey }, KINDS)
  const replies: (() => void)[] = []
  const answer = () => new Promise((resolve) => replies.push(() => resolve({ status: 0, msg: '操作成功', data: '' })))
  stubs['/api/test/audit'] = stubs['/api/test/apply'] = answer
  const paper = (key: string) => document.getElementById(key)!
  await tap('通过', paper('1-1'))
  await type('请输入备注', '可以')
  await tap('确定')
  await tap('拒绝', paper('2-3'))
  await tap('确定')
  // The second decision is answered first. A row remembered by its position would by then be the
  // wrong one, since the others have moved up.
  replies[1]!()
  await settle()
  replies[0]!()
  await settle()
  const sent = requests.filter(({ path }) => /audit|apply/.test(path)).map(({ body: { app_token: _, ...fields } }) => fields)
  expect(sent).toEqual([
    { id: 1, status: '2', note: '可以' },
    { id: 3, audit_status: '2' },
  ])
  // Only 1-1 and 2-3 have left, the two that were decided.
  expect([...document.querySelectorAll('article')].map(({ id }) => id)).toEqual(['1-2', '1-3', '1-4', '2-1', '2-2', '2-4'])
})

test('a double tap decides once, and a refused decision leaves the row', async () => {
  const { stubs, requests } = await openList(papers(6), {}, KINDS[1])
  stubs['/api/test/audit'] = vi.fn(async () => ({ status: -1, msg: '单据已审核', data: '' }))
  const paper = document.getElementById('1-1')!
  // Neither tap is awaited, so the second comes before the app has settled after the first.
  void tap('通过', paper)
  void tap('通过', paper)
  await settle()
  await tap('确定')
  expect(requests.filter(({ path }) => path === '/api/test/audit').length).toBe(1)
  expect([toastText(), document.querySelectorAll('article').length]).toEqual(['单据已审核', 6])
})

const TABS = [
  { name: '甲页', given: { state: 0 } },
  { name: '乙页', given: { state: 1 } },
]

test('a tab loads when it first shows and is read again, as far as it was, when it is chosen; a filter starts all anew', async () => {
  const { list, asked } = await openList(papers(25), { tabs: TABS, filters: [byText('key', '单号')] })
  // A request reads as state, page and key: 0/1x is the first page of 甲页 with the key x.
  const pages = () => asked().map(({ state, page, key }) => `${state}/${page}${key}`)
  await list.next()
  await tap('乙页')
  expect(list.rows.value).toHaveLength(10)
  await tap('甲页')
  // Coming back to 甲页 reads both of its pages again, so the 20 rows that were loaded do not shrink
  // to ten.
  expect([pages(), list.rows.value.length]).toEqual([['0/1', '0/2', '1/1', '0/1', '0/2'], 20])
  await tap('甲页')
  expect(pages().slice(5)).toEqual(['0/1', '0/2'])

  list.values.key = 'x'
  await settle()
  // The new key has restarted only the tab that shows. 乙页 asks when it is chosen, and then from
  // page 1.
  await tap('乙页')
  expect(pages().slice(7)).toEqual(['0/1x', '1/1x'])
})

test('a decision that is answered after a change of tab takes the row off the tab where it was made', async () => {
  const kind = { url: '/api/test/decide' as never, pass: '1', refuse: '-1', fields: () => ({}) }
  const { list, stubs, asked } = await openList(papers(8), { tabs: TABS }, kind)
  let answer!: (reply: object) => void
  stubs[kind.url] = () => new Promise((resolve) => (answer = resolve))
  await tap('通过')
  await tap('确定')
  await tap('乙页')
  answer({ status: 1, msg: '已通过' })
  await settle()
  // The row leaves the first pane although the second one shows when the reply comes; the eight
  // rows there stay.
  expect(list.panes.map(({ rows }) => rows.value.length)).toEqual([7, 8])
  // The tab that shows is read once more after the decision, while the one that lost its row is
  // not asked again.
  expect(asked().map(({ state }) => state)).toEqual([0, 1, 1])
})

test('filters that wait for their button leave further pages and other searches alone', async () => {
  const { list, asked } = await openList(papers(25), {
    search: { field: 'name', placeholder: '名称' },
    filters: [byText('key', '单号'), { ...byDates('start', 'end'), usual: ['2026-01-01', '2026-12-31'] }],
    button: '查询',
  })
  await tap('筛选')
  await type('请输入单号', '7')
  // The typed 7 still waits for the button, so the next page must belong to the filters of the
  // first; otherwise one list would mix two searches.
  await list.next()
  await type('名称', '单据')
  // The search field acts by itself after a pause, and this gives it time to pass.
  await settle(1000)
  // The filters typed or preset but not yet applied do not count as active, and neither does the
  // search.
  expect(list.active.value).toEqual([])
  await tap('查询')
  expect(asked().map(({ page, name, key, start }) => [page, name, key, start].join())).toEqual([
    '1,,,',
    '2,,,',
    '1,单据,,',
    '1,单据,7,2026-01-01',
  ])
  // The key and the period count as one each; the name belongs to the search and is left out.
  expect(list.active.value).toHaveLength(2)
})

test('without a network the first page raises the modal and offers a button; further pages only say so in the footer', async () => {
  const { list, stubs } = await openList(papers(25))
  const answers = stubs[URL]!
  stubs[URL] = () => Promise.reject(new Error('offline'))
  // This asks for page 2 while the rows of page 1 are there, so the failure stays in the footer
  // and no modal covers them.
  await list.next()
  await settle()
  expect([modalText(), seen().includes('加载失败，点击重试')]).toEqual([undefined, true])

  // A reset starts at page 1, where a failure leaves nothing to read and therefore raises the
  // modal.
  await list.reset()
  await settle()
  expect(modalText()).toBeDefined()
  await tap('确定')
  stubs[URL] = answers
  await tap('重新加载')
  expect(seen()).toContain('单据10')
})
