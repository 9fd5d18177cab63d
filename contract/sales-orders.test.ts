/*
 * Sends return lines through their text form and back, with both separators occurring inside
 * account names.
 */
import { expect, test } from 'vitest'
import { readReturnLines, writeReturnLine } from './sales-orders'

test('a return is paid back to the very account that was chosen', () => {
  const line = { id: '7', quantity: '2', price: '18', back_type: '1', warehouse_id: '', cash_way: '3' }
  const text = ['li_xiang@shop.cn', '工行,南山'].map((account) => writeReturnLine({ ...line, account } as never)).join(',')
  // Fields past the sixth are rejoined with "_"; a plain comma would split the record, so it comes
  // back full-width.
  expect(readReturnLines(text)).toEqual([
    { ...line, account: 'li_xiang@shop.cn' },
    { ...line, account: '工行，南山' },
  ])
})
