import { DESCRIPTION_PAGE } from '@/app/controls/editor/description'

export const paths = {
  menu: 'pages-hotel/hotel-management/hotel-management',
  /** forms open it through `DescriptionBlock` */
  description: DESCRIPTION_PAGE,
}
