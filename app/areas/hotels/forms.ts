// What the forms of hotels and rooms have in common.
import type { Check } from '@/app/controls/form/checks'
import { loading } from '@/app/platform/dialogs'

/** The first message is told, the second stands under the row. */
export const nameChecks = (row: string, name: string): Check[] => [
  ['', name, '请输入名称'],
  [row, name, '请填写名称'],
]

/** A long description takes its time. */
export const uploading = <T>(request: Promise<T>) => request.finally(loading('上传中...'))
