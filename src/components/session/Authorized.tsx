import type { ReactNode } from 'react';
import { type AuthoritySpec, authUser } from '#/services/rights/authority';
import { type Right, useMay } from '#/services/rights/may';

interface Props {
  /** The right to see the children. Without it they are always shown. */
  authority?: Right;
  /** Shown to users without the right. */
  noMatch?: ReactNode;
  /** Names to search instead of the rights of the signed-in user. */
  currentAuthority?: readonly string[];
  children?: ReactNode;
}

export function Authorized({ authority, currentAuthority, noMatch, children }: Props) {
  if (authority === undefined || authority === '') return children;
  if (currentAuthority) return authUser(currentAuthority, authority as AuthoritySpec) ? children : noMatch;
  return (
    <ForUser authority={authority} noMatch={noMatch}>
      {children}
    </ForUser>
  );
}

const ForUser = ({ authority, noMatch, children }: Props & { authority: Right }) =>
  useMay(authority) ? children : noMatch;
