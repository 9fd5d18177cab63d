import { computed } from 'vue'

export const NO_REGION = { province_id: '', city_id: '', district_id: '' }

/** For a form's `together`: an address lies in its region. */
export const REGION_VALUES = [[...Object.keys(NO_REGION), 'address']]

export const regionFields = ([province_id = '', city_id = '', district_id = '']: string[]) => ({ province_id, city_id, district_id })

/** A form's three fields as `RegionRow` takes them. */
export const useRegionIds = (form: typeof NO_REGION) =>
  computed<readonly (string | number)[]>({
    get: () => [form.province_id, form.city_id, form.district_id],
    set: (ids) => Object.assign(form, regionFields(ids.map(String))),
  })
