// What people do with a request, from its card or its details. The service says with each request which of it they may.
import { reactive } from 'vue'
import { tellOutcome } from '@/app/controls/form/after-save'
import { askThenSend, modal, type ModalRequest, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import { asSeen } from '@/app/shell/seen'
import { type ApprovalRequest, REQUEST_STATE, REQUEST_STEP } from '@/contract/approvals'
import { REFUSED } from '@/contract/envelope'

const QUESTIONS = {
  pass: { title: '确定通过吗？', input: '审批意见，可不填', confirmText: '通过' },
  refuse: { title: '确定拒绝吗？', input: '请输入拒绝理由', confirmText: '拒绝' },
  cancel: { title: '取消申请', content: '取消后申请作废，不能再提交或付款。', cancelText: '再想想' },
  revoke: { title: '撤销审批', content: '撤销后申请回到“待我审批”。' },
  remove: { title: '是否确定删除?' },
} satisfies Record<string, ModalRequest>
type Asked = keyof typeof QUESTIONS
type DeedName = Asked | 'withdraw' | 'again'

function send(deed: DeedName, id: number, audit_ps: string) {
  if (deed === 'revoke') return askService('/api/notice/apply', { id })
  if (deed === 'remove') return askService('/api/notice/del_genral', { id })
  return askService('/api/notice/apply_edit', { id, ...REQUEST_STEP[deed], audit_ps })
}

/** `done` hears of a refusal too: somebody was quicker, and the card is out of date. */
export function useDeeds(done: (request: ApprovalRequest, stored: boolean) => unknown) {
  const busy = reactive(new Set<number>())
  async function afterQuestion(deed: Asked, request: ApprovalRequest) {
    // An approver may have written a remark before deciding.
    const text = request.audit.find(({ state }) => state === REQUEST_STATE.open)?.audit_ps
    let stored: boolean | undefined
    const carryOut = async (typed: string) => (stored = tellOutcome(await asSeen(request, () => send(deed, request.id, typed))))
    await askThenSend({ ...QUESTIONS[deed], text, about: request.id }, carryOut)
    if (stored !== undefined) await done(request, stored)
  }

  /** Withdrawing and sending again undo each other. */
  async function atOnce(deed: DeedName, request: ApprovalRequest) {
    const { status, msg } = await asSeen(request, () => send(deed, request.id, ''))
    void modal({ content: msg, cancel: false })
    await done(request, status !== REFUSED)
  }

  async function run(deed: DeedName, request: ApprovalRequest) {
    if (busy.has(request.id)) return toast('正在处理，请勿重复点击')
    busy.add(request.id)
    try {
      await (deed === 'withdraw' || deed === 'again' ? atOnce(deed, request) : afterQuestion(deed, request))
    } finally {
      busy.delete(request.id)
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
