import {
  APP_TYPE_BASE,
  APP_TYPE_CRM2,
  APP_TYPE_FUND,
  APP_TYPE_OMS,
  APP_TYPE_REPORT,
  APP_TYPE_RETAIL,
  APP_TYPE_SMS,
  APP_TYPE_USER,
  APP_TYPE_VIO,
  APP_TYPE_ZOR2,
} from '#/services/platform/appConstants';
import { type AuthoritySpec, authUser } from '#/services/rights/authority';
import { authUserReport, holdsFundRight, reportRight, zorAuthNode, zorAuthUser } from '#/services/rights/rights';
import { getSession, type SessionState, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Kinds of right with an older and a newer name; the company's interface decides. */
type MixedModule = 'RETAIL_MIX' | 'BASE_MIX' | 'USER_MIX' | 'ZOR2_TO_REPORT_MIX' | 'CRM2_TO_REPORT_MIX';

/** Rights of an app that the company has. Without names the company only needs the app. */
export type AppRight =
  /** One name for both interfaces. */
  (
    | { module: MixedModule; authorities?: [older: AuthoritySpec | undefined, newer: AuthoritySpec] | string }
    | { module?: string; authorities?: AuthoritySpec }
  ) & {
    /** Replaces the usual refusal for users who lack the right. */
    words?: () => string;
  };

/** A required right. Names alone are rights of the store-operations back office. */
export type Right = AuthoritySpec | AppRight;

/** Rights at the fund server. */
export const fundRight = (authorities: AuthoritySpec): AppRight => ({ module: APP_TYPE_FUND, authorities });
/** Rights in the online mall, such as "微商城订单-编辑". */
export const mallRight = (name: string): AppRight => ({
  module: APP_TYPE_ZOR2,
  authorities: `Tamblo零售APP-${name}`,
});
/** A right with another name at companies on the older interface. Without an older name all their users have it. */
export const eitherRight = (
  older: AuthoritySpec | undefined,
  newer: AuthoritySpec,
  module: MixedModule = 'RETAIL_MIX',
): AppRight => ({ module, authorities: [older, newer] });
/** Whether the company has bought the function behind a right in the mall. The user needs the right as well. */
export const isBoughtForMall = (name: string): boolean => !!zorAuthNode(`Tamblo零售APP-${name}`, true);
/** Any of these rights to reports, "查询" unless another action is given. */
export const reportRights = (names: readonly string[], action = '查询'): AppRight => ({
  module: APP_TYPE_REPORT,
  authorities: names.flatMap((name) => reportRight(name, action)),
});

type Holder = Pick<SessionState, 'user' | 'unionUser'>;

interface Gate {
  /** Whether the company has the app. `missing` returns the text for companies without it. */
  open?: (holder: Holder) => boolean;
  missing?: () => string;
  authorised: (wanted: AuthoritySpec, holder: Holder) => boolean;
  refusal?: () => string;
  /** The tile is drawn although the user lacks the right. */
  staysVisible?: boolean;
}

interface Admission {
  /** Whether the tile is drawn. */
  visible: boolean;
  /** The text of the refusal; empty without one. */
  error: string;
  /** The company hasn't bought the app; its administrator can change that. */
  lacksApp?: true;
}

const holds =
  (appType: string) =>
  ({ unionUser }: Holder): boolean =>
    unionUser.app_types.includes(appType);
const byRights =
  (appType: string) =>
  (wanted: AuthoritySpec, { unionUser }: Holder): boolean =>
    authUser(unionUser.auth[appType], wanted);
const byPrivileges = (wanted: AuthoritySpec, { user }: Holder): boolean => authUser(user.privileges, wanted);

const askForRetail = () => $t({ defaultMessage: '请联系管理员开通Tamblo零售' });
const askForMembers = () => $t({ defaultMessage: '请联系管理员开通会员系统' });
const notForUser = () => $t({ defaultMessage: '当前用户无权限，请联系管理员处理' });

const vio: Gate = {
  open: holds(APP_TYPE_VIO),
  missing: askForRetail,
  authorised: byPrivileges,
  refusal: notForUser,
};
const crm: Gate = {
  open: holds(APP_TYPE_CRM2),
  missing: askForMembers,
  authorised: byRights(APP_TYPE_CRM2),
  refusal: notForUser,
};
const newReport: Gate = { authorised: authUserReport, refusal: notForUser };

const gates: Record<string, Gate> = {
  [APP_TYPE_FUND]: {
    open: holds(APP_TYPE_FUND),
    missing: () => $t({ defaultMessage: '请联系管理员开通资金系统' }),
    authorised: holdsFundRight,
    refusal: () => $t({ defaultMessage: '当前模块无权限，请联系管理员处理' }),
  },
  [APP_TYPE_VIO]: vio,
  // The reports are a part of the back office, not an app of their own.
  [APP_TYPE_REPORT]: { ...vio, authorised: authUserReport },
  [APP_TYPE_OMS]: {
    open: holds(APP_TYPE_OMS),
    missing: () => $t({ defaultMessage: '请联系管理员开通OMS' }),
    authorised: byRights(APP_TYPE_OMS),
    refusal: notForUser,
  },
  [APP_TYPE_CRM2]: crm,
  [APP_TYPE_ZOR2]: { open: holds(APP_TYPE_ZOR2), authorised: zorAuthUser },
  // The user centre and its short messages aren't sold as apps.
  [APP_TYPE_USER]: { authorised: byRights(APP_TYPE_USER), refusal: notForUser },
  [APP_TYPE_SMS]: { authorised: byRights(APP_TYPE_SMS), refusal: notForUser },
  [APP_TYPE_RETAIL]: {
    open: ({ unionUser }) => Boolean(unionUser.company?.new_interface_flag),
    authorised: byRights(APP_TYPE_RETAIL),
    refusal: notForUser,
    staysVisible: true,
  },
};

const mixedGates: Record<MixedModule, [older: Gate, newer: Gate]> = {
  RETAIL_MIX: [vio, { authorised: byRights(APP_TYPE_RETAIL), refusal: notForUser }],
  BASE_MIX: [vio, { authorised: byRights(APP_TYPE_BASE), refusal: notForUser }],
  USER_MIX: [vio, { authorised: byRights(APP_TYPE_USER), refusal: notForUser }],
  ZOR2_TO_REPORT_MIX: [
    {
      open: holds(APP_TYPE_ZOR2),
      missing: () => $t({ defaultMessage: '请联系管理员开通Tamblo新零售' }),
      authorised: byRights(APP_TYPE_ZOR2),
      refusal: notForUser,
    },
    newReport,
  ],
  CRM2_TO_REPORT_MIX: [crm, newReport],
};

const isMixed = (module?: string): module is MixedModule => !!module && module in mixedGates;

const gateOf = (module?: string): Gate =>
  gates[module ?? ''] ?? {
    open: module ? holds(module) : undefined,
    authorised: (wanted, holder) => !!module && byRights(module)(wanted, holder),
  };

function pass(gate: Gate, wanted: AuthoritySpec | undefined, holder: Holder): Admission {
  if (gate.open && !gate.open(holder)) return { visible: false, error: gate.missing?.() ?? '', lacksApp: true };
  if (wanted !== undefined && !gate.authorised(wanted, holder))
    return { visible: !!gate.staysVisible, error: gate.refusal?.() ?? '' };
  return { visible: true, error: '' };
}

/** Returns whether a tile with this right is shown, and the text of a press on it for users who lack the right. */
export function judge(right: Right, holder: Holder = getSession()): Admission {
  if (typeof right === 'string' || Array.isArray(right))
    return authUser(holder.user.privileges, right)
      ? { visible: true, error: '' }
      : { visible: false, error: notForUser() };
  const { module, authorities } = right;
  if (!isMixed(module)) return pass(gateOf(module), authorities as AuthoritySpec | undefined, holder);
  const isNewer = Number(Boolean(holder.unionUser.company?.new_interface_flag)) as 0 | 1;
  return pass(mixedGates[module][isNewer], Array.isArray(authorities) ? authorities[isNewer] : authorities, holder);
}

/**
 * Returns the right for calls that save a document, and audit it at once if their body asks for it. After an audit
 * without a reply, users who may only audit send a plain save to learn the number of the document.
 */
export const toSave =
  (make: Right | undefined, audit: Right) =>
  (sent: { isAudit?: boolean; auditFlag?: boolean; audit?: boolean }): Right | undefined => {
    const isAudit = sent.isAudit || sent.auditFlag || sent.audit;
    return isAudit || (make !== undefined && !may(make) && may(audit)) ? audit : make;
  };

/** The text for users who lack a right. */
export const noRight = (): string => $t({ defaultMessage: '当前用户无权限，请联系管理员' });

/** Why a right is refused, as a text for the user. Undefined when the user holds it. */
export function refusal(right: Right, holder?: Holder): string | undefined {
  const { visible, error, lacksApp } = judge(right, holder);
  if (visible && !error) return undefined;
  return (lacksApp && error) || (right as AppRight).words?.() || noRight();
}

/** Whether the user holds a right in any of the systems. */
export const may = (right: Right, holder?: Holder): boolean => refusal(right, holder) === undefined;

/** Whether the user holds a right, for components: a change of rights draws them again. */
export const useMay = (right: Right): boolean => useSession((session) => may(right, session));
