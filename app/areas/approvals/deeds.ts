// What people do with a request, from its card or its details. The service says with each request which of it they may.
import { reactive } from 'vue'
import { modal, type ModalRequest, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import { type ApprovalRequest, REQUEST_STATE, REQUEST_STEP } from '@/contract/approvals'

const QUESTIONS = {
  pass: { title: '确定通过吗？', input: '审批意见，可不填', confirmText: '通过' },
  refuse: { title: '确定拒绝吗？', input: '请输入拒绝理由', confirmText: '拒绝' },
  withdraw: { title: '撤回申请', content: '撤回后可以重新提交。' },
  again: { title: '提交申请', content: '将从第一位审批人开始审批。' },
  cancel: { title: '取消申请', content: '取消后申请作废，不能再提交或付款。', cancelText: '再想想' },
  revoke: { title: '撤销审批', content: '撤销后申请回到“待我审批”。' },
  remove: { title: '是否确定删除?' },
} satisfies Record<string, ModalRequest>
export type DeedName = keyof typeof QUESTIONS

function send(deed: DeedName, id: number, audit_ps: string) {
  if (deed === 'revoke') return askService('/api/notice/apply', { id })
  if (deed === 'remove') return askService('/api/notice/del_genral', { id })
  return askService('/api/notice/apply_edit', { id, ...REQUEST_STEP[deed], audit_ps })
}

export function useDeeds(done: (request: ApprovalRequest, deed: DeedName) => unknown) {
  const busy = reactive(new Set<number>())
  /** remarks that did not get through, for the next try */
  const typed = new Map<string, string>()

  async function run(deed: DeedName, request: ApprovalRequest) {
    const { id } = request
    if (busy.has(id)) return toast('正在处理，请勿重复点击')
    busy.add(id)
    try {
      // An approver may have written a remark before deciding.
      const written = 'input' in QUESTIONS[deed] ? request.audit.find(({ state }) => state === REQUEST_STATE.open)?.audit_ps : ''
      const { confirm, text } = await modal({ ...QUESTIONS[deed], text: typed.get(deed + id) ?? written })
      typed.delete(deed + id)
      if (!confirm) return
      typed.set(deed + id, text)
      const { status, msg } = await send(deed, id, text)
      toast(msg)
      if (status === -1) return
      typed.delete(deed + id)
      await done(request, deed)
    } finally {
      busy.delete(id)
    }
  }

  /** for `ReviewButtons` */
  const review = {
    pass: (request: ApprovalRequest) => run('pass', request),
    refuse: (request: ApprovalRequest) => run('refuse', request),
    isBusy: ({ id }: ApprovalRequest) => busy.has(id),
  }
  return { run, review }
}
