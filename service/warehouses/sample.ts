import { Warehouses } from '../books/tables/stock'
import type { Sample } from '../core/sample'
import { shenzhen } from '../regions/shenzhen'

export function make({ records }: Sample) {
  const add = (w_name: string, ismain: number, district: string, region_address: string, contact: string, phone: string) =>
    records.add(Warehouses, { w_name, ismain, ...shenzhen(district), region_address, contact, phone })
  add('南山总仓', 1, '南山区', '月亮湾大道1088号', '孙建国', '13900139006')
  add('宝安分仓', 0, '宝安区', '福永物流园3栋', '吴磊', '13900139007')
  add('售后维修仓', -1, '南山区', '月亮湾大道1088号后院', '孙建国', '13900139006')
}
