/** A mobile number of mainland China. */
export const isMobile = (phone: string): boolean => /^1[3-9]\d{9}$/.test(phone);

/** Returns the number with hidden digits, for screens that strangers may see. */
export const masked = (phone: string): string => `${phone.slice(0, 3)}****${phone.slice(7)}`;
