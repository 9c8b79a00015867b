import { Modal } from '#/components/overlay/Modal';
import {
  APP_TYPE_CRM2,
  APP_TYPE_FUND,
  APP_TYPE_OMS,
  APP_TYPE_REPORT,
  APP_TYPE_RETAIL,
  APP_TYPE_VIO,
  APP_TYPE_ZOR2,
  HEAD_OFFICE,
} from '#/services/platform/appConstants';
import { type AuthoritySpec, authUser } from '#/services/rights/authority';
import { authUserReport, holdsFundRight, zorAuthUser } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';
import type { AppState, AppTile, MixedModule } from '#/trade/tiles/tile';

interface GateResult {
  visible: boolean;
  /** Why the tile can't be opened: a text, or a dialog that says it. Empty when it can. */
  error: string | (() => void);
}

interface Gate {
  /** Whether the company has what the tile belongs to, and what to do when it hasn't. */
  open?: (state: AppState) => boolean;
  missing?: () => string;
  authorised: (wanted: AuthoritySpec, state: AppState) => boolean;
  refusal?: () => string;
  /** The tile is drawn although the user lacks the right. */
  staysVisible?: boolean;
}

const holds =
  (appType: string) =>
  ({ unionUser }: AppState): boolean =>
    unionUser.app_types.includes(appType);
const byRights =
  (appType: string) =>
  (wanted: AuthoritySpec, { unionUser }: AppState): boolean =>
    authUser(unionUser.auth[appType], wanted);
const byPrivileges = (wanted: AuthoritySpec, { user }: AppState): boolean => authUser(user.privileges, wanted);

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
    authorised: (wanted, session) => holdsFundRight(wanted)(session),
    refusal: () => $t({ defaultMessage: '当前模块无权限，请联系管理员处理' }),
  },
  [APP_TYPE_VIO]: vio,
  // Reports come with the back office; nobody buys them alone.
  [APP_TYPE_REPORT]: { ...vio, authorised: authUserReport },
  [APP_TYPE_OMS]: {
    open: holds(APP_TYPE_OMS),
    missing: () => $t({ defaultMessage: '请联系管理员开通OMS' }),
    authorised: byRights(APP_TYPE_OMS),
    refusal: notForUser,
  },
  [APP_TYPE_CRM2]: crm,
  [APP_TYPE_ZOR2]: { open: holds(APP_TYPE_ZOR2), authorised: zorAuthUser },
  [APP_TYPE_RETAIL]: {
    open: ({ unionUser }) => Boolean(unionUser.company?.new_interface_flag),
    authorised: byRights(APP_TYPE_RETAIL),
    refusal: notForUser,
    staysVisible: true,
  },
};

const mixedGates: Record<MixedModule, [older: Gate, newer: Gate]> = {
  RETAIL_MIX: [vio, { authorised: byRights(APP_TYPE_RETAIL), refusal: notForUser }],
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
    authorised: (wanted, state) => !!module && byRights(module)(wanted, state),
  };

function pass(gate: Gate, wanted: AuthoritySpec | undefined, state: AppState): GateResult {
  if (gate.open && !gate.open(state)) return { visible: false, error: gate.missing?.() ?? '' };
  if (wanted !== undefined && !gate.authorised(wanted, state))
    return { visible: !!gate.staysVisible, error: gate.refusal?.() ?? '' };
  return { visible: true, error: '' };
}

function tellMallFailed(): void {
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '获取新零售V2配置信息失败，请尝试重新登录' }), [
    { text: $t({ defaultMessage: '取消' }) },
    { text: $t({ defaultMessage: '我知道了' }) },
  ]);
}

/** Whether the user sees a tile, and why not if it can't be opened. */
export function check({ control }: Pick<AppTile, 'control'>, state: AppState): GateResult {
  const { module, authorities } = control ?? {};
  if (isMixed(module)) {
    const isNewer = Number(Boolean(state.unionUser.company?.new_interface_flag)) as 0 | 1;
    const wanted = Array.isArray(authorities) ? authorities[isNewer] : authorities;
    return pass(mixedGates[module][isNewer], wanted, state);
  }
  const result = control
    ? pass(gateOf(module), authorities as AuthoritySpec | undefined, state)
    : { visible: true, error: '' };
  if (module === APP_TYPE_ZOR2 && state.unionUser.zorvaneUserV2?.is_error) return { ...result, error: tellMallFailed };
  // Head office sees what its shops could have.
  return module === APP_TYPE_VIO && state.user.branchNum === HEAD_OFFICE ? { ...result, visible: true } : result;
}

/** The gate in front of an open tile: it says itself what is missing. */
export function enter(tile: AppTile, state: AppState): boolean {
  const alert = (text: string) => void Modal.alert($t({ defaultMessage: '提示' }), text);
  for (const condition of tile.control?.others ?? []) {
    const text = condition(state);
    if (text) {
      alert(text);
      return false;
    }
  }
  const { error } = check(tile, state);
  if (!error) return tile.beforeEnter?.(state) ?? true;
  if (typeof error === 'string') alert(error);
  else error();
  return false;
}
