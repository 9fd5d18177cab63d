import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const first = async (status: string) => ({
    order_information_index: (await ask('/api/supplier_purchase/get_list', { status, page: 1 })).data[0]!.id,
  })
  const [written, refused, passed, arrived] = [await first('1'), await first('2'), await first('3'), await first('4')]
  return {
    [paths.list]: [{}, { tab: 1 }, { tab: 4 }],
    [paths.add]: [{}, written],
    [paths.onePage]: written,
    [paths.classicEdit]: written,
    [paths.classicSplit]: written,
    [paths.details]: arrived,
    [paths.classicDetails]: refused,
    [paths.reviewDetails]: written,
    [paths.paymentDetails]: arrived,
    [paths.arrivalDetails]: arrived,
    [paths.returnDetails]: arrived,
    [paths.arrive]: passed,
  }
}) satisfies SampleQueries
