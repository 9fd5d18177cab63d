import { scan } from '@/app/controls/scanner/scan'
import { dialogs, loading, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import { REFUSED } from '@/contract/envelope'

/** Checks in the guest whose code is scanned, and tells how it went. Resolves with the booking's number when it is done. */
export async function writeOffScan(): Promise<string | undefined> {
  const out_trade_no = await scan('camera')
  if (!out_trade_no) {
    // A code that could not be read has been told already.
    if (!dialogs.toast) toast('已取消扫码')
    return
  }
  const { status, msg } = await askService('/api/hotel/write_off_scan', { out_trade_no }).finally(loading('正在核销'))
  toast(msg, { icon: status === REFUSED ? 'fail' : 'success' })
  return status === REFUSED ? undefined : out_trade_no.trim()
}
