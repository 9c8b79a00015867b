/** A wanted right: a name, or a list meaning any one of its entries, where an inner list means all of its names. */
export type AuthoritySpec = string | (string | string[])[];

/** Whether the held names fulfil the required right. Every test of rights in the app uses this function. */
export function authUser(held: readonly string[] | ReadonlySet<string> = [], wanted: AuthoritySpec): boolean {
  const holds = (name: string) => ('has' in held ? held.has(name) : held.includes(name));
  return [wanted].flat().some((entry) => (typeof entry === 'string' ? holds(entry) : entry.every(holds)));
}
