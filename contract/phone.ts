/** A mobile number of the mainland. */
export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** A text that can only be a number to call: a mobile number, or one with its area code set apart, such as "0755-26801234". */
export const isPhone = (text: string) => isMobile(text) || /^0\d{2,3}-\d{7,8}$/.test(text)
