import type { Action } from '@/app/controls/card/actions'
import type { PagedList } from '@/app/controls/paged-list/paged-list'
import { useRowActions } from '@/app/controls/paged-list/row-actions'
import { askService } from '@/app/shell/request'
import { ANSWER, type SellerAnswer } from '@/contract/direct-purchasing'

/**
 * The two buttons of a row that waits for the seller. Answered, it leaves the list, unless `then` says what it shows. `ask` asks what else
 * must be known to agree; without an answer nothing is sent.
 */
export function useAnswers<T extends { id: number }>(
  list: PagedList<T>,
  path: '/api/custom/confirm_scm' | '/api/custom/confirm_scm_order',
  then?: (status: SellerAnswer) => Partial<T>,
  ask?: (row: T) => Promise<object | undefined>,
) {
  const { act, isBusy } = useRowActions(list)
  const button = (row: T, name: string, look: Action['look'], status: SellerAnswer): Action => ({
    name,
    look,
    disabled: isBusy(row),
    async run() {
      const more = status === ANSWER.agreed && ask ? await ask(row) : {}
      if (!more) return
      await act(row, {
        question: { title: status === ANSWER.agreed ? '确定同意吗？' : '确定拒绝吗？' },
        send: () => askService(path, { id: row.id, status: String(status), ...more }),
        change: then?.(status),
      })
    },
  })
  return (row: T) => [button(row, '拒绝', 'refuse', ANSWER.refused), button(row, '同意', 'main', ANSWER.agreed)]
}
