/** A mobile number of mainland China. */
export const isMobile = (phone: string): boolean => /^1[3-9]\d{9}$/.test(phone);

/** A number of any country, which is longer than most user names of digits. */
export const isAnyPhone = (phone: string): boolean => /^\+?\d{7,}$/.test(phone);

/** Returns the number with hidden digits, for screens that strangers may see. */
export const masked = (phone: string): string => `${phone.slice(0, 3)}****${phone.slice(7)}`;
