import type { ReactNode } from 'react';
import { type AuthoritySpec, authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';

interface Props {
  /** The right to see the children. One of several is enough. Without it the children are always shown. */
  authority?: AuthoritySpec;
  /** Shown to users without the right. */
  noMatch?: ReactNode;
  /** The rights to check. Default: those of the signed-in user. */
  currentAuthority?: readonly string[];
  children?: ReactNode;
}

export function Authorized({ authority, currentAuthority, noMatch, children }: Props) {
  if (authority === undefined || authority === '') return children;
  if (currentAuthority) return authUser(currentAuthority, authority) ? children : noMatch;
  return (
    <ForUser authority={authority} noMatch={noMatch}>
      {children}
    </ForUser>
  );
}

function ForUser({ authority, noMatch, children }: Props & { authority: AuthoritySpec }) {
  const allowed = useSession(({ user }) => authUser(user.privileges, authority));
  return allowed ? children : noMatch;
}
