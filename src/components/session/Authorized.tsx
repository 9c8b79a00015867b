import type { ReactNode } from 'react';
import { type AuthoritySpec, authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';

interface Props {
  /** The right that shows the children, or several of which one is enough. Without one everybody sees them. */
  authority?: AuthoritySpec;
  /** Shown to everybody else. */
  noMatch?: ReactNode;
  /** The rights held, where it isn't the signed-in user who counts. */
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
