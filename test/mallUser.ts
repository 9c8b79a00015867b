import type { UnionUser } from '#/services/session/unionUser';
import { mallAuthorities } from '#backoffice/seed/privileges';

/** For `state` of `renderApp`: somebody with these rights in the online mall, or with all of them. */
export const mallUser = (rights: readonly string[] = mallAuthorities): { unionUser: Partial<UnionUser> } => {
  const authorities = rights.map((name) => ({ name }));
  return { unionUser: { zorvaneUserV2: { versionAuthority: { authorities, system_authorities: authorities } } } };
};
