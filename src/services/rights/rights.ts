import { APP_TYPE_REPORT, APP_TYPE_RETAIL, APP_TYPE_VIO } from '#/services/platform/appConstants';
import { type AuthoritySpec, authUser } from '#/services/rights/authority';
import { getSession, type SessionState } from '#/services/session/session';

/** The signed-in user's rights of an app type. */
const rightsFor = (appType: string): Set<string> | undefined => getSession().unionUser.auth[appType];

/** Whether the user holds any of the names. */
export const checkAuthority = (names: string | string[], appType: string = APP_TYPE_RETAIL): boolean => {
  const held = rightsFor(appType);
  return !!held && [names].flat().some((name) => held.has(name));
};

/** Tests rights of the fund server, which are stored apart from those of shops. */
export const holdsFundRight = (wanted: AuthoritySpec, { unionUser }: Pick<SessionState, 'unionUser'>): boolean =>
  authUser(unionUser.authorities, wanted);

type MallRights = 'authorities' | 'system_authorities';
const mallRights = (kind: MallRights): string[] =>
  (getSession().unionUser.zorvaneUserV2?.versionAuthority?.[kind] ?? []).map(({ name }) => name);

export const zorAuthUser = (wanted: AuthoritySpec): boolean => authUser(mallRights('authorities'), wanted);

/** Returns `node` for users who hold the right, else undefined. */
export const zorAuthNode = <Node>(wanted: AuthoritySpec, node: Node): Node | undefined =>
  authUser(mallRights('system_authorities'), wanted) ? node : undefined;

/**
 * Whether an action isn't allowed, or a price is hidden. Companies on the older interface have a privilege instead of
 * the right. @public
 */
export function authDisabled(
  authority: string,
  { appType, disabled }: { appType?: string; disabled?: boolean } = {},
  privilege?: string,
): boolean {
  if (disabled) return true;
  const { unionUser, user } = getSession();
  if (unionUser.company.new_interface_flag) return !checkAuthority(authority, appType);
  return privilege !== undefined && !authUser(user.privileges, privilege);
}

/**
 * Returns the rights to reports without the name of their app, which ends with a sign that depends on the company's
 * interface.
 */
function reportRights(): string[] {
  const { company } = getSession().unionUser;
  const [appType, sign] = company?.new_interface_flag ? [APP_TYPE_REPORT, '-'] : [APP_TYPE_VIO, '/'];
  return [...(rightsFor(appType) ?? [])].flatMap((name) =>
    name.includes(sign) ? name.slice(name.indexOf(sign) + 1) : [],
  );
}

/** The right to a report in the forms of the newer and the older interface. */
export const reportRight = (report: string, action = '查询'): string[] => [
  `Tamblo零售APP-${report}-${action}`,
  `Tamblo零售APP/${report}/${action}`,
];

export const authUserReport = (wanted: AuthoritySpec): boolean => authUser(reportRights(), wanted);
