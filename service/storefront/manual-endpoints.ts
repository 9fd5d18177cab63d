/*
 * Lists, saves and removes project manuals, each a row that holds the address of a stored
 * document. Row and document are kept in step: a document is dropped only once no row written here
 * points to it any more.
 */
import { showingTags } from '@/contract/storefront'
import { clock } from '../core/clock'
import { addOrEdit, done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { file, id, numberIn, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { ProjectManuals } from './tables'

export default {
  '/api/Manual/index': endpoint('store.read', { page: paging(5) }, ({ page }, { records }) => rows(records.find(ProjectManuals, page))),

  /** What the upload page sends. An edit without a file keeps the stored one. */
  '/api/Manual/add_edit': writingOnce(
    'store.write',
    addOrEdit('项目手册'),
    { id: id(), name: required(text('手册名称', { max: 60 }), '手册名称'), is_show: numberIn(showingTags(), '是否显示'), file },
    ({ id, file, ...sent }, { records, service }) => {
      const before = id ? records.need(ProjectManuals, id) : undefined
      // A new manual without a file also goes to `keep`, which refuses it.
      const file_url = before && !file ? before.file_url : service.documents.keep(file)
      const saved = records.save(ProjectManuals, id, { ...sent, file_url }, { add_time: clock.now() })
      // The old document goes last, after the row has its new address, and only if a file replaced
      // it.
      if (before && file) service.documents.forget(before.file_url)
      return done('保存成功', 1, { id: saved.id })
    },
  ),

  '/api/Manual/manual_remove': writing('store.write', '删除项目手册', { id: id() }, ({ id }, { records, service }) => {
    // The address must be read before the row is removed, for it is needed to drop the document.
    const { file_url } = records.need(ProjectManuals, id, '没有找到手册')
    records.remove(ProjectManuals, id)
    service.documents.forget(file_url)
    return done('删除成功')
  }),
}
