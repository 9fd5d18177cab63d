/** What the catalogue is filtered by; an empty text filters nothing. */
export const wholeCatalogue = () => ({
  goods_name: '',
  goods_sn: '',
  cat_id: '' as string | number,
  is_snew: '',
  is_sbest: '',
  is_shot: '',
  is_promote: '',
  is_on_sale: '',
  is_delete: '',
  merchant_number: '',
})
