import type { UnionUser } from '#/services/session/unionUser';
import { mallAuthorities } from '#backoffice/seed/privileges';

/** Returns the `state` for `renderApp` of a user with these rights in the mall; all rights unless given. */
export const mallUser = (rights: readonly string[] = mallAuthorities): { unionUser: Partial<UnionUser> } => {
  const authorities = rights.map((name) => ({ name }));
  return { unionUser: { zorvaneUserV2: { versionAuthority: { authorities, system_authorities: authorities } } } };
};
