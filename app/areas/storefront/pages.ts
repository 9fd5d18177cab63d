import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const information = () => import('./shop/ShopInformation.vue')
const billText = () => import('./printing/BillTextForm.vue')
const category = () => import('./news/CategoryForm.vue')
const article = () => import('./news/ArticleForm.vue')
const photo = () => import('./photos/PhotoForm.vue')
const manual = () => import('./manuals/ManualUpload.vue')
const advert = () => import('./adverts/AdvertForm.vue')

export default {
  [paths.menu]: () => import('./shop/ShopMenu.vue'),
  [paths.information]: information,
  [paths.olderSettings]: screenWith(information, { older: true }),
  [paths.webShop]: () => import('./shop/WebShop.vue'),
  [paths.billTexts]: () => import('./printing/BillTextList.vue'),
  [paths.addBillText]: screenWith(billText, { adding: true }),
  [paths.editBillText]: billText,
  [paths.layouts]: () => import('./printing/LayoutList.vue'),
  [paths.branches]: () => import('./branches/BranchList.vue'),
  [paths.openBranch]: () => import('./branches/BranchForm.vue'),
  [paths.categories]: () => import('./news/CategoryList.vue'),
  [paths.addCategory]: screenWith(category, { adding: true }),
  [paths.editCategory]: category,
  [paths.news]: () => import('./news/ArticleList.vue'),
  [paths.addArticle]: article,
  [paths.editArticle]: article,
  [paths.photos]: () => import('./photos/PhotoList.vue'),
  [paths.addPhotos]: photo,
  [paths.editPhoto]: photo,
  [paths.manuals]: () => import('./manuals/ManualList.vue'),
  [paths.addManual]: screenWith(manual, { adding: true }),
  [paths.editManual]: manual,
  [paths.adverts]: () => import('./adverts/AdvertList.vue'),
  [paths.advert]: () => import('./adverts/AdvertDetails.vue'),
  [paths.addAdvert]: screenWith(advert, { adding: true }),
  [paths.editAdvert]: advert,
} satisfies PageTable
