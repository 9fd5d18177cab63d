import type { CarouselAd } from '@/contract/storefront'
import { kind } from '../core/store'

/** A text that documents print, by the kind of document and place that it belongs to. */
export interface BillText {
  id: number
  /** one of `BILL_TEXT_KINDS` */
  bill_type_id: number
  marke: string
}
export const BillTexts = kind<BillText>('bill_texts')({ label: '票据', columns: { bill_type_id: 'whole' }, indexes: [['bill_type_id']] })

/** One for each company. The logo is the company's own. */
export interface ShopConfig {
  id: number
  shop_name: string
  shop_title: string
  shop_keywords: string
  shop_province: number | ''
  shop_city: number | ''
  /** the district's name, not a street */
  shop_address: string
  qq: string
  service_email: string
  service_phone: string
  shop_closed: number
  close_comment: string
  shop_notice: string
  /** the introduction, as rich text */
  shop_desc?: string
}
export const ShopConfigs = kind<ShopConfig>('shop_configs')()

export interface PrintTemplate {
  id: number
  title: string
  print_type: string
  /** which of `PAPERS` it is, counted from 1 */
  print_xuhao: number
  chose: number
}
export const PrintTemplates = kind<PrintTemplate>('print_templates')({
  label: '模板',
  columns: { title: 'text', print_type: 'text', print_xuhao: 'whole' },
})

/** A company that this one has opened. It gives no way into that company's records. */
export interface BranchShop {
  id: number
  supplier_id: number
  supplier_name: string
  /** the login name with which it was opened */
  user_name: string
  add_time: string
}
export const BranchShops = kind<BranchShop>('branch_shops')({ columns: { supplier_name: 'text' } })

export interface ArticleCategory {
  cate_id: number
  cate_name: string
  parent_id: number
  cate_desc: string
  sort_order: number
  status: number
}
export const ArticleCategories = kind<ArticleCategory>('article_categories')({
  id: 'cate_id',
  label: '分类',
  named: 'cate_name',
  columns: { sort_order: 'whole' },
})

export interface ShopArticle {
  article_id: number
  title: string
  cate_id: number
  img_url: string
  content: string
  sort: number
  is_open: number
  add_time: string
}
export const ShopArticles = kind<ShopArticle>('shop_articles')({
  id: 'article_id',
  label: '文章',
  long: ['content'],
  named: 'title',
  columns: { title: 'text', sort: 'whole' },
  indexes: [['sort']],
})

export interface ShopPhoto {
  id: number
  name: string
  sort: number
  src: string
}
export const ShopPhotos = kind<ShopPhoto>('shop_photos')({ label: '照片', columns: { sort: 'whole' }, indexes: [['sort']] })

export interface ProjectManual {
  id: number
  name: string
  file_url: string
  is_show: number
  add_time: string
}
export const ProjectManuals = kind<ProjectManual>('project_manuals')({ label: '手册' })

export const CarouselAds = kind<CarouselAd>('carousel_ads')({ id: 'ad_id', label: '广告', columns: { sort: 'whole' }, indexes: [['sort']] })
