/*
 * Chooses a warehouse in a sheet whose rows come page by page from a stubbed service.
 */
import { expect, test } from 'vitest'
import { find, openApp, tap, toastText } from '@/app/testing/app'

/**
 * Hidden pop-ups stay in the document, so the first one that is displayed counts; it is looked up
 * anew at each call.
 */
const sheet = () => [...document.querySelectorAll<HTMLElement>('.pop-up')].find((each) => each.style.display !== 'none')!

test('a warehouse must be a real one, also beyond the first page', async () => {
  const { stubs } = await openApp('gallery?only=classic/records')
  stubs['/api/warehouse/warehouse_list'] = ({ page, limit }) => {
    // Id 0 is the row for all warehouses, which the sheet must leave out. With a limit of 10, 11号仓
    // is the last row of page 2.
    const rows = Array.from({ length: 12 }, (_, w_id) => ({ w_id, w_name: w_id ? `${w_id}号仓` : '全部仓库' }))
    const data = rows.slice((Number(page) - 1) * Number(limit), Number(page) * Number(limit))
    return { status: data.length ? 1 : 0, msg: '', data }
  }
  await tap('仓库')
  expect(sheet().textContent).not.toContain('全部仓库')
  await tap('确定', sheet())
  expect(toastText()).toBe('请选择')
  await tap('上拉加载更多...', sheet())
  await tap('11号仓', sheet())
  await tap('确定', sheet())
  expect(find('仓库').closest('.form-row')!.textContent).toContain('11号仓')
})
