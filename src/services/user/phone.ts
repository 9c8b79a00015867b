/** A mobile number of mainland China. */
export const isMobile = (phone: string): boolean => /^1[3-9]\d{9}$/.test(phone);

/** The number as it may be shown to whoever holds the device. */
export const masked = (phone: string): string => `${phone.slice(0, 3)}****${phone.slice(7)}`;
