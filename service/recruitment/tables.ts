/*
 * Stores job posts without the department's name, which is looked up on reading.
 */
import type { RecruitmentPost } from '@/contract/recruitment'
import { kind } from '../core/store'

export type StoredPost = Omit<RecruitmentPost, 'depart_name'>
export const Posts = kind<StoredPost>('recruitment_posts')({ label: '招聘信息', columns: { sort: 'whole' }, indexes: [['sort']] })
