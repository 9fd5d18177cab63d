import { shallowRef } from 'vue'
import { storage } from '@/app/platform/device'
import { onceDrawn } from '@/app/platform/late'
import { onShow } from '@/app/platform/page-stack'
import { workbenchRecord } from '@/app/shell/store'
import { REQUEST_LIST } from '@/contract/approvals'
import type { WorkbenchFigure, WorkbenchRecord } from '@/contract/home'

const { mine, drafts, waiting, decided, copies, unpaid } = REQUEST_LIST

/** The tabs of the approval centre. Their counts are the workbench's, which `refreshIndex` asks for again. */
export function useCentreTabs() {
  const counters = shallowRef<WorkbenchRecord>({})
  async function refreshIndex() {
    counters.value = (await workbenchRecord()) ?? counters.value
    storage.set('apply_boolean_2', Number(counters.value.audit_number) > 0)
    storage.set('apply_boolean_4', Number(counters.value.read_number) > 0)
  }
  onShow(() => onceDrawn(refreshIndex))

  const tabOf = (name: string, type: string, empty: string, counter?: WorkbenchFigure) => ({
    name,
    given: { type },
    footer: { empty },
    get count() {
      return counter && Number(counters.value[counter])
    },
  })
  const tabs = [
    tabOf('我申请的', mine, '没有申请，点下方“发起申请”'),
    tabOf('我的草稿', drafts, '没有草稿，填写申请时可以“存草稿”'),
    tabOf('待我审批', waiting, '没有等您审批的申请', 'audit_number'),
    tabOf('已审批的', decided, '没有您审批过的申请'),
    tabOf('抄送我的', copies, '没有抄送给您的申请', 'read_number'),
    tabOf('待确认付款', unpaid, '没有待确认的付款', 'pay_audit_number'),
  ]
  const typeOf = (tab: number) => tabs[tab]!.given.type

  return { tabs, typeOf, refreshIndex }
}
