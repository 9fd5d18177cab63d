// The food that came into the catalogue last. Searches show the newest goods first, and those should be what is sold every day.
import type { Sample } from '../core/sample'
import { stockUp } from './sample'

// These add goods of their side lines: tours, machines and parts.
export const needs = ['goods', 'hotels', 'repairs']

export const make = (sample: Sample) =>
  stockUp(
    sample,
    {
      冷冻食品: `
      黑芝麻汤圆|圆|冰峰渔港|袋|8.6|11.5|箱:20
      奶香小馒头|馒|晨露|袋|9.8|13|箱:12`,
      干货香料: `
      头水紫菜|紫|海之味|包|7.5|10|箱:30
      黄豆腐竹|竹|山里人家|包|12.6|16.5|箱:20`,
      调味酱料: `
      一级白砂糖|糖|晨露|袋|7.2|9.5|箱:20
      黄豆酱|酱|海之味|瓶|7.8|10.5|箱:12`,
      面粉面条: `
      鸡蛋面|面|金穗香|包|6.4|8.5|箱:20`,
      大米: `
      南方油粘米|米|金穗香|袋|48|58|`,
    },
    45,
  )
