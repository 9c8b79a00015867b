/** Joins the known texts, such as "01|水果". A missing text leaves no separator. */
export const joined = (separator: string, ...texts: readonly (string | number | null | undefined)[]): string =>
  texts.filter((text) => text !== undefined && text !== null && text !== '').join(separator);
