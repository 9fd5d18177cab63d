// Two groups of the tree carry counters, and those stand at fixed places: the approvals second and the notices ninth among
// the messages, the orders to ship first and the members thirteenth among the orders. What the areas list follows after.
import type { AreaFunctions } from '@/app/shell/function-tree'

const APPROVALS = '/pages12-message/message_management/approval_management'

const approvals = ['我申请的', '我的草稿', '待我审批', '已审批的', '抄送我的', '待确认付款']
const requests = ['请假', '报销', '通用申请', '采购请款', '加班', '工作汇报', '车辆申请', '销售请款', '借支']

export default {
  messages: [
    { name: '消息', path: '/pages12-message/message_management/message_management' },
    {
      name: '审批',
      children: approvals.map((name, tab) => ({
        name,
        path: `${APPROVALS}/approval_management?currentTab=${tab}`,
        counter: ({ 2: 'audit_number', 4: 'read_number' } as const)[tab],
      })),
    },
    { name: '发起申请', children: requests.map((name, at) => ({ name, path: `/pages12-message/add_apply/add_apply?type=${at + 1}` })) },
    { name: '个人申请记录', path: '/pages12-message/personal_apply_list/personal_apply_list' },
    { name: '审批（旧版）', path: `${APPROVALS}/approval_management_2/approval_management_2` },
    { name: '意见反馈', path: '/pages19-platform-message/notice-notice-feeback/notice-notice-feeback' },
    { name: '写反馈', path: '/pages19-platform-message/add-notice-notice-feeback/add-notice-notice-feeback' },
    { name: '新增快捷回复', path: '/pages-notice/notice-quick-reply-add/notice-quick-reply-add' },
    {
      name: '通知',
      children: [
        { name: '个人通知', path: '/pages19-platform-message/get-my-list/get-my-list', counter: 'my_notice' },
        { name: '已发通知', path: '/pages19-platform-message/ps-list/ps-sendList' },
        { name: '新建通知', path: '/pages19-platform-message/ps-white/ps-white' },
        { name: '通知首页', path: '/pages19-platform-message/index' },
        { name: '平台通知', path: '/pages19-platform-message/ps-list/ps-list', counter: 'plat_notice' },
      ],
    },
  ],
  online: [
    {
      name: '待发货订单',
      counter: 'wait_send',
      children: [
        { name: '线下订单', path: '/pages7-business/business_management/offline_order/offline_order?tab=1' },
        { name: '线上订单', path: '/pages7-business/business_management/online_order/online_order' },
      ],
    },
    { name: '退款退货', path: '/pages7-business/business_management/after_sales_management/Refund/Refund' },
    { name: '订单评价', path: '/pages-after-sales/supplier-order-comment/supplier-order-comment' },
    { name: '订单评分', path: '/pages-after-sales-management/after-sale-order-comment/after-sale-order-comment' },
    { name: '商品评论', path: '/pages-after-sales-management/after-sale-comment-list/after-sale-comment-list' },
    { name: '投诉', path: '/pages-after-sales-management/after-sale-complaints-list/after-sale-complaints-list' },
    { name: '晒单分享', path: '/pages-after-sales-management/after-sale-share-list/after-sale-share-list' },
    { name: '入驻申请', path: '/pages-member/apply-for-settlement/apply-for-settlement' },
    { name: '我的入驻', path: '/pages-member/custom-my-apply/custom-my-apply' },
    { name: '入驻等级', path: '/pages-member/custom-supplier-rank/custom-supplier-rank' },
    { name: '店铺街分类', path: '/pages-member/custom-street-category/custom-street-category' },
    { name: '入驻市场', path: '/pages-entering-the-market/supplier-market-list/supplier-market-list' },
    {
      name: '会员',
      children: [
        { name: '待绑定会员', path: '/pages-users/no-users-list/no-users-list' },
        { name: '微店入驻', path: '/pages-users/users-shop_apply/users-shop_apply' },
        { name: '微店预设', path: '/pages-member/custom-add-users-shop/custom-add-users-shop' },
        { name: '会员帖子', path: '/pages-users/users-post-list/users-post-list' },
        { name: '帖子分类', path: '/pages-users/users-post-cate/users-post-cate' },
        { name: '会员名片', path: '/pages-member/member-business-ard-ist/member-business-ard-ist' },
        { name: '储值卡', path: '/pages-member/custom-valuecard-list/custom-valuecard-list' },
        { name: '额度申请', path: '/pages-member/custom-facility-apply/custom-facility-apply' },
        { name: '配送申请', path: '/pages-member/custom-shipping-apply/custom-shipping-apply' },
        { name: '会员留言', path: '/pages-member/custom-message-list/custom-message-list' },
        { name: '会员端设置', path: '/pages-application-setting/application-setting/application-setting' },
        { name: '会员订单', path: '/pages-member/custom-users-order-list/custom-users-order-list', counter: 'user_order_number' },
      ],
    },
  ],
} satisfies AreaFunctions
