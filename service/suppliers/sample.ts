import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { Suppliers } from './tables'

const suppliers = [
  ['金穗粮油集团有限公司', '张卫东', '13711200101', '0755-26880101', '深圳市南山区粮油批发市场A区12号'],
  ['福临门食用油华南总代理', '林美玲', '13711200102', '020-83310202', '广州市荔湾区南岸路28号'],
  ['恒顺调味品经销部', '高志远', '13711200103', '', '东莞市常平镇调味品市场3栋105'],
  ['雪山牧场乳业有限公司', '马丽', '13711200104', '0471-3390404', '呼和浩特市赛罕区乳业大道9号'],
  ['清泉饮料有限公司', '罗建平', '13711200105', '0757-82250505', '佛山市三水区西南工业园'],
  ['味之源休闲食品厂', '谢雨桐', '13711200106', '', '汕头市龙湖区食品工业园6路18号'],
  ['海之鲜冷冻水产', '蔡国华', '13711200107', '0759-3360707', '湛江市霞山区水产批发市场B12'],
  ['万家洁日化用品有限公司', '邓小琴', '13711200108', '020-36690808', '广州市白云区太和镇日化园'],
  ['岭南茶叶合作社', '叶青', '13711200109', '', '潮州市潮安区凤凰镇茶叶街66号'],
  ['北大荒杂粮直供站', '宋铁军', '13711200110', '0451-55101010', ''],
] as const

export function make({ records }: Sample) {
  for (const [at, [suppliers_name, contact, phone, tel, address]] of suppliers.entries()) {
    records.add(Suppliers, {
      suppliers_name,
      contact,
      phone,
      tel,
      address,
      suppliers_code: `GYS${String(at + 1).padStart(3, '0')}`,
      fax: '',
      email: '',
      suppliers_desc: '',
      facility: '',
      facility_time: '',
      area: '',
      cat_id: 0,
      is_scm: 0,
      to_supplier_id: 0,
      arrears: 0,
      add_time: clock.now(),
    })
  }
}
