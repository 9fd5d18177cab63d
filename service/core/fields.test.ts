import { expect, test } from 'vitest'
import { day, entryOf, fewAlike, type Field, ids, jsonRecords, MAX_LIST, nested, number, records, texts, whole } from './fields'

const count = { count: whole('数量') }

test.each<[Field<unknown>, unknown, unknown]>([
  [day(), '2024-2-27', '2024-02-27'],
  [day(), '2024/2/7 10:00', '2024-02-07'],
  [nested(count, '明细'), { count: '2', more: 1 }, { count: 2 }],
  [nested(count, '明细'), '', { count: 0 }],
  [jsonRecords(count, '商品'), [{ count: 2 }], [{ count: 2 }]],
  [jsonRecords(count, '商品'), '[{"count":2}]', [{ count: 2 }]],
  [entryOf({ a: 1 }), 'a', 1],
])('case %# is read', (field, sent, read) => expect(field(sent, 'field')).toEqual(read))

const many = (each: unknown) => Array(MAX_LIST + 1).fill(each)

test.each<[Field<unknown>, unknown, string]>([
  [day(), '2024/2/31', '不是有效日期'],
  [day(), '2024-02-277', '不是有效日期'],
  [number(), { toString: 1 }, '格式不对'],
  [number(), `0.${'1'.repeat(400)}`, '必须是数字'],
  [entryOf({ a: 1 }), 'constructor', '不正确'],
  [nested(count, '明细'), [1], '格式不对'],
  [jsonRecords(count, '商品'), undefined, '格式不对'],
  [jsonRecords(count, '商品'), [{}, { count: 'x' }], '第2个商品：数量必须是数字'],
  [ids(), many(1).join(), '一次不能超过'],
  [
    fewAlike(records(['goods', 'size', 'price']), 'goods', 'size'),
    Array.from({ length: 51 }, (_, price) => `${'0'.repeat(price)}1_2_${price}`).join(),
    '第51行',
  ],
  [texts(), many('a'), '一次不能超过'],
  [records(['a', 'b']), many('1_2').join(), '一次不能超过'],
  [jsonRecords(count, '商品'), many({}), '一次不能超过'],
])('case %# is refused', (field, sent, message) => expect(() => field(sent, 'field')).toThrow(message))
