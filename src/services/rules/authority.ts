/** A wanted right: a name, or a list meaning any one of its entries, where an inner list means all of its names. */
export type AuthoritySpec = string | (string | string[])[];

/** Whether the held names meet the wanted right. Every test of rights in the app comes down to this one. */
export function authUser(held: Iterable<string> | undefined, wanted: AuthoritySpec): boolean {
  const names = held instanceof Set ? (held as Set<string>) : new Set(held);
  return [wanted].flat().some((entry) => [entry].flat().every((name) => names.has(name)));
}
