/** A label of two characters, as wide as those of four around it. Catalogues would shorten the spaces. */
export const spread = (first: string, last: string): string => `${first}\u3000\u3000${last}`;
