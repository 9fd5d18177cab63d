// The shop's details, and what its documents are printed with.
import { BILL_TEXT_NAMES } from '@/contract/bill-texts'
import { isEmail } from '@/contract/email'
import { isMobile } from '@/contract/phone'
import { LAYOUT, PRINT_KINDS, SHOP_STATES } from '@/contract/storefront'
import { addOrEdit, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { id, longText, nameText, numberIn, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { Companies, companyOf } from '../core/session'
import { checkRegion } from '../regions/fields'
import { isTaken } from '../sign-in/companies'
import { sketchOf } from './papers'
import { BillTexts, PrintTemplates, ShopConfigs } from './tables'

export default {
  '/api/shop/shop_config': endpoint('store.read', {}, (_, { records }) =>
    found({ shop_desc: '', ...records.first(ShopConfigs)!, shop_logo: companyOf(records).logo }),
  ),

  '/api/shop/edit_config': writing(
    'store.write',
    '修改店铺信息',
    {
      shop_name: required(nameText('店铺名称', { max: 60 }), '店铺名称'),
      shop_title: required(text('店铺标题', { max: 60 }), '店铺标题'),
      shop_keywords: text('关键词'),
      shop_province: id('省份'),
      shop_city: id('城市'),
      shop_address: text('区县'),
      qq: text('客服QQ', { max: 20 }),
      service_email: text('客服邮箱'),
      service_phone: text('客服手机'),
      shop_closed: numberIn(SHOP_STATES, '营业状态'),
      close_comment: text('暂停说明'),
      shop_notice: text('店铺公告', { max: 2000 }),
      shop_desc: longText('店铺介绍'),
      shop_logo: required(text('店铺logo'), '店铺logo'),
    },
    ({ shop_logo, shop_province, shop_city, ...sent }, { records, service }) => {
      // Both contact fields may stay empty; only a filled one must have the right form.
      if (sent.service_email && !isEmail(sent.service_email)) refuse('邮箱格式不正确')
      if (sent.service_phone && !isMobile(sent.service_phone)) refuse('手机号码格式不正确')
      // Only a changed name is compared with those of other companies. One that already shares its
      // name with another can therefore still save its remaining details.
      const isOther = sent.shop_name !== companyOf(records).supplier_name
      if (isOther && isTaken(service.store, sent.shop_name, records.company)) refuse(`“${sent.shop_name}”是另一家公司的名称，请换一个`)
      // The district is passed as empty because `shop_address` takes it as free text; only
      // province and city are numbers that can be checked. An unset one is 0 after `id()` and
      // becomes an empty text, here and in the stored row.
      checkRegion({ province_id: shop_province || '', city_id: shop_city || '', district_id: '' })
      // The details are a single row which each company receives when it is furnished, hence the
      // `!`. The logo was taken out of `sent` because it is stored with the company, from where
      // `shop_config` reads it back.
      records.change(ShopConfigs, records.first(ShopConfigs)!.id, {
        ...sent,
        shop_province: shop_province || '',
        shop_city: shop_city || '',
      })
      // The company goes by this name everywhere, other companies' lists included.
      records.shared.change(Companies, records.company!, { supplier_name: sent.shop_name, logo: shop_logo })
      return done('保存成功')
    },
  ),

  '/api/shop/bill_list': endpoint('anyone', { bill_type_id: whole('单据类型') }, ({ bill_type_id }, { records }) =>
    found([
      {
        bill_type_id,
        desc: BILL_TEXT_NAMES[bill_type_id] ?? '',
        marke_list: records.find(BillTexts, { where: { bill_type_id }, order: ['id'] }),
      },
    ]),
  ),

  '/api/shop/add_edit_bill': writingOnce(
    'store.write',
    addOrEdit('票据备注'),
    { id: id(), bill_type_id: numberIn(BILL_TEXT_NAMES, '票据类型'), marke: required(text('备注内容'), '备注内容') },
    ({ id, bill_type_id, marke }, { records }) => {
      // `numberIn` gives 0 for an empty kind. That is accepted for an edit, which keeps the stored
      // kind, but a new text needs one.
      if (!id && !bill_type_id) refuse('请选择票据类型')
      // `bill_type_id` is passed apart from the changes, as a value for new rows only. Editing a
      // text of kind 4 with kind 2 in the request changes its words and leaves it at 4.
      return done('保存成功', 0, { id: records.save(BillTexts, id, { marke }, { bill_type_id }).id })
    },
  ),

  '/api/shop/shop_print': endpoint('store.read', { page: paging(5), print_name: text(), print_type: text() }, (sent, { records }) => {
    // An empty kind becomes undefined, since a search for the empty text would match no layout.
    const where = { title: { has: sent.print_name }, print_type: sent.print_type || undefined }
    const layouts = records.find(PrintTemplates, { where, order: ['id'], ...sent.page })
    // The sketch is drawn anew for each answer and is not stored. Number 2 stands for the second
    // paper, 88 by 52, which gets floor((52 - 20) / 8) = 4 ruled lines, at heights 20, 28, 36 and
    // 44.
    return rows(layouts.map((each) => ({ ...each, type: PRINT_KINDS[each.print_type]!, image: sketchOf(each.print_xuhao) })))
  }),

  '/api/shop/chose_print': writing(
    'store.write',
    '更换打印模板',
    { print_xuhao: whole(), print_type: text() },
    (sent, { records, about }) => {
      // Number and kind must both match. The layout is sought before anything is written, so an
      // unknown number leaves the present choice as it was.
      const wanted = records.first(PrintTemplates, sent) ?? refuse('没有找到模板')
      // Each layout of this kind is rewritten, which leaves exactly one chosen. Choosing number 2
      // of three gives spare, chosen, spare; other kinds are not touched.
      for (const { id } of records.find(PrintTemplates, { where: { print_type: sent.print_type } }))
        records.change(PrintTemplates, id, { chose: id === wanted.id ? LAYOUT.chosen : LAYOUT.spare })
      about(wanted.title)
      return done('更换成功')
    },
  ),

  '/api/shop/eidt_print': writing(
    'store.write',
    '修改打印模板',
    { id: id(), print_name: required(text('模板名称', { max: 60 }), '模板名称') },
    ({ id, print_name }, { records }) => {
      // The request calls it `print_name`, the table `title`.
      records.change(PrintTemplates, records.need(PrintTemplates, id).id, { title: print_name })
      return done('修改成功')
    },
  ),
}
