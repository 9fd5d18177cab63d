/** The page on which a day's log is written. It belongs to the area `staff`, which a picker cannot import. */
export const WRITE_DUTY_LOG = 'page-duty/add-duty-record/add-duty-record'
