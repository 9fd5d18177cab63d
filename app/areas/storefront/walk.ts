import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { ad_id } = (await ask('/api/supplier/ad_list', { page: 1 })).data.at(-1)!
  return {
    [paths.editBillText]: (await ask('/api/shop/bill_list', { bill_type_id: 1 })).data[0]!.marke_list[0]!,
    [paths.editCategory]: { cate_id: (await ask('/api/shop/cate_list', {})).data[1]!.cate_id },
    [paths.editArticle]: { article_id: (await ask('/api/shop/article_list', { page: 1 })).data[0]!.article_id },
    [paths.editPhoto]: { id: (await ask('/api/shop/photo_list', { page: 1 })).data[0]!.id },
    [paths.editManual]: { id: (await ask('/api/Manual/index', { page: 1 })).data[0]!.id },
    [paths.advert]: { ad_id },
    [paths.editAdvert]: { ad_id },
  }
}) satisfies SampleQueries
