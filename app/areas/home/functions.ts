// Two groups of the tree carry counters, and those stand at fixed places: the approvals second and the notices ninth among
// the messages, the orders to ship first and the members thirteenth among the orders. What the areas list follows after.
import { paths as approvalsPaths } from '@/app/areas/approvals/paths'
import { paths as membersPaths } from '@/app/areas/members/paths'
import { paths as noticesPaths } from '@/app/areas/notices/paths'
import { paths as onlineOrdersPaths } from '@/app/areas/online-orders/paths'
import { paths as repairsPaths } from '@/app/areas/repairs/paths'
import type { AreaFunctions } from '@/app/shell/function-tree'
import { ONLINE_STATE } from '@/contract/online-orders'

/**
 * The place of a name is the `currentTab` that its page is opened with, so a name can be reworded
 * but not moved. Places 2 and 4 also choose the counters: 待我审批 carries `audit_number` and 抄送我的
 * carries `read_number`. At the other places the lookup gives undefined, and the node has no
 * counter.
 */
const approvals = ['我申请的', '我的草稿', '待我审批', '已审批的', '抄送我的', '待确认付款']
/**
 * The place plus one is the `type` in the query: 请假 opens with `type=1`, 借支 with `type=9`. A name
 * put in before the end would shift the type of all that follow it.
 */
const requests = ['请假', '报销', '通用申请', '采购请款', '加班', '工作汇报', '车辆申请', '销售请款', '借支']

/**
 * `functionTree` reads this list before those of the areas, so its entries take the first places
 * of their groups, and a page named here is dropped where an area names it again in the same
 * group. An entry with an empty path, or with a page already named in its group, is left out and
 * the later ones move up, which would shift the counters. Counters belong on the leaves: `count`
 * adds them up for the parents, but a parent with a counter of its own would show that instead of
 * the sum.
 */
export default {
  messages: [
    { name: '发起申请', children: requests.map((name, at) => ({ name, path: `${approvalsPaths.add}?type=${at + 1}` })) },
    {
      name: '审批',
      children: approvals.map((name, tab) => ({
        name,
        path: `${approvalsPaths.list}?currentTab=${tab}`,
        counter: ({ 2: 'audit_number', 4: 'read_number' } as const)[tab],
      })),
    },
    { name: '个人申请记录', path: approvalsPaths.personal },
    { name: '意见反馈', path: noticesPaths.feedback },
    { name: '写反馈', path: noticesPaths.addFeedback },
    { name: '快捷回复', path: noticesPaths.quickReplies },
    { name: '客服设置', path: noticesPaths.agents },
    { name: '消息', path: noticesPaths.messages },
    {
      name: '通知',
      children: [
        { name: '个人通知', path: noticesPaths.personal, counter: 'my_notice' },
        { name: '已发通知', path: noticesPaths.sent },
        { name: '新建通知', path: noticesPaths.add },
        { name: '通知首页', path: noticesPaths.menu },
        { name: '平台通知', path: noticesPaths.platform, counter: 'plat_notice' },
      ],
    },
  ],
  online: [
    {
      name: '线上订单',
      children: [
        { name: '线上发货', path: `${onlineOrdersPaths.list}?currentTab=${ONLINE_STATE.confirmed}`, counter: 'wait_send' },
        { name: '全部线上订单', path: onlineOrdersPaths.list },
      ],
    },
    { name: '退款退货', path: onlineOrdersPaths.refunds },
    { name: '订单评价', path: onlineOrdersPaths.reviews },
    { name: '商品评论', path: onlineOrdersPaths.comments },
    { name: '投诉', path: onlineOrdersPaths.complaints },
    { name: '晒单分享', path: onlineOrdersPaths.shares },
    { name: '线上维修订单', path: repairsPaths.requests },
    { name: '入驻申请', path: membersPaths.settlements },
    { name: '我的入驻', path: membersPaths.mySettlements },
    { name: '入驻等级', path: membersPaths.ranks },
    { name: '店铺街分类', path: membersPaths.streetCategories },
    { name: '入驻市场', path: membersPaths.markets },
    {
      name: '会员',
      children: [
        { name: '待绑定会员', path: membersPaths.unbound },
        { name: '微店入驻', path: membersPaths.shopApplications },
        { name: '微店预设', path: membersPaths.shopPresets },
        { name: '会员帖子', path: membersPaths.posts },
        { name: '帖子分类', path: membersPaths.postCategories },
        { name: '会员名片', path: membersPaths.businessCards },
        { name: '储值卡', path: membersPaths.valueCards },
        { name: '额度申请', path: membersPaths.creditApplications },
        { name: '配送申请', path: membersPaths.deliveryApplications },
        { name: '会员留言', path: noticesPaths.memberMessages },
        { name: '会员端设置', path: membersPaths.settings },
        { name: '会员订单', path: membersPaths.orders, counter: 'user_order_number' },
      ],
    },
  ],
} satisfies AreaFunctions
