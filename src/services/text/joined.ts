/** What is known of several texts, such as "01|水果". Those that a service leaves out take no separator with them. */
export const joined = (separator: string, ...texts: readonly (string | number | null | undefined)[]): string =>
  texts.filter((text) => text !== undefined && text !== null && text !== '').join(separator);
