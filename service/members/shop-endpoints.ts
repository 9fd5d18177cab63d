/*
 * Lists and decides applications for micro-shops, lets staff preset a shop for a new member, and
 * keeps the company's one text on shop categories. A preset runs through the same addMember and
 * fileShopApplication as other callers use, so it ends up in the same list, only already agreed.
 * The decisions and the category text work on the records of the calling company.
 */
import { type MicroShopApplication, SETTLEMENT } from '@/contract/members'
import { isMobile } from '@/contract/phone'
import { clock } from '../core/clock'
import { done, endpoint, found, nothing, rows, writing } from '../core/endpoints'
import { code, id, ignored, longText, number, refuse, required, text } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { anyHas } from '../core/store'
import { newPassword } from '../core/passwords'
import { checkRegion, regionFields } from '../regions/fields'
import { placedIn, regionText } from '../regions/regions'
import { stateFilter } from './fields'
import { addMember, fileShopApplication } from './register'
import { ShopApplications, ShopTerms } from './tables'

const { waiting, agreed, refused } = SETTLEMENT

export default {
  '/api/custom/users_shop_apply': endpoint(
    'members.read',
    { page: pagingOrAll(), key: text(), command: stateFilter([waiting, agreed, refused]) },
    ({ page, key, command }, { records }) => {
      // The state and the search text must both fit, but the text may be found in any one of the
      // four fields.
      const where = { command, any: anyHas(key, 'dianpu_name', 'name', 'user_name', 'mobile_phone') }
      return rows<MicroShopApplication>(records.find(ShopApplications, { where, ...page }))
    },
  ),

  // A shop that was passed can be refused later, and the other way round.
  '/api/custom/users_shop_audit': writing(
    'members.review',
    ({ command }) => (command === agreed ? '通过微店申请' : '拒绝微店申请'),
    { id: id(), command: code([agreed, refused], '审核结果') },
    ({ id, command }, { records }) => {
      // Repeating the present decision writes nothing, so audit_time keeps the moment of the last
      // real change. The answer is the same either way.
      if (records.need(ShopApplications, id).command !== command) records.change(ShopApplications, id, { command, audit_time: clock.now() })
      return done(command === agreed ? '已通过' : '已拒绝')
    },
  ),

  // A preset shop stands among the applications as one that was passed.
  '/api/custom/add_users_shop': writing(
    'members.write',
    '预设微店',
    {
      user_name: required(text('会员名称', { max: 60 }), '会员名称'),
      mobile_phone: text('手机号'),
      password: newPassword(),
      password_confirm: text('确认密码'),
      dianpu_name: text('微店名称', { max: 60 }),
      phone: text('联系电话', { max: 30 }),
      address: text('详细地址'),
      ...regionFields,
      lng: number('经度'),
      lat: number('纬度'),
    },
    ({ user_name, mobile_phone, password, password_confirm, dianpu_name, phone, address, ...place }, { records }) => {
      // The checks come before the member is made, so a mistake in the form does not leave a
      // member without a shop and block the number for the next try.
      if (!isMobile(mobile_phone)) refuse('手机号格式错误')
      // The typed passwords are compared exactly, so secret1 and Secret1 differ.
      if (password.typed !== password_confirm) refuse('输入的两次密码不一样')
      checkRegion(place)
      const region = regionText(place.province_id, place.city_id, place.district_id)
      // The member comes first because the application needs its user_id. A number that is already
      // a member's is refused here, before an application is filed. The password is stored only as
      // a hash, made with the name and number.
      const member = addMember(records, { user_name, mobile_phone, password: password.hashFor(user_name, mobile_phone) })
      // These fields replace the defaults of an ordinary application, so the shop is agreed from
      // the start. The contact number falls back to the member's own when none was typed.
      const { id } = fileShopApplication(records, member, {
        dianpu_name,
        mobile: phone || mobile_phone,
        office_address: placedIn(region, address),
        place,
        note: '预设微店',
        command: agreed,
        audit_time: clock.now(),
      })
      return done('添加成功', 1, { id })
    },
  ),

  '/api/custom/merchants_info': endpoint('members.read', {}, (_, { records }) => {
    // A company that has saved nothing yet gets an answer of its own kind and not an empty record.
    const terms = records.first(ShopTerms)
    return terms ? found(terms) : nothing('还没有设置入驻分类')
  }),

  // The page learns no id from its first save, so every save goes to the company's one record.
  '/api/custom/merchants_set': writing(
    'members.write',
    '修改微店入驻分类',
    { id: ignored, cate: text('入驻分类', { max: 2000 }), desc: longText('分类说明') },
    ({ cate, desc }, { records }) => {
      // The id comes from the stored record and not from the request. The first save passes 0 and
      // creates the record, and later ones find it and change it.
      records.save(ShopTerms, records.first(ShopTerms)?.id ?? 0, { cate, desc })
      return done('保存成功')
    },
  ),
}
