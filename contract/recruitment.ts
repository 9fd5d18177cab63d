// Job posts.
import type { Tone } from './states'

/** A form sends the position in these lists as the code; the service answers with the text. */
export const WORK_TYPES = ['不限', '全职', '兼职', '实习', '临时', '钟点工'] as const
export const EDUCATIONS = ['不限', '初中以下', '初中', '高中', '大专', '本科', '研究生', '硕士'] as const

/** A post's state travels as its text. */
export const POST_STATES = ['招聘中', '暂停', '结束'] as const
export const POST_TONES: Record<string, Tone> = { 暂停: 'wait', 结束: 'off' }

export interface RecruitmentPost {
  id: number
  position: string
  depart_id: number
  depart_name: string
  work_address: string
  recruit_num: string
  work_type: string
  monthly_pay: string
  welfare: string
  start_time: string
  end_time: string
  recruit_status: string
  education: string
  major: string
  age: string
  working_years: string
  work_desc: string
  contact_information: string
  sort: number
}
