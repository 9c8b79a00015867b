import { Modal } from '#/components/overlay/Modal';
import { APP_TYPE_VIO, APP_TYPE_ZOR2, HEAD_OFFICE } from '#/services/platform/appConstants';
import { judge } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { AppState, AppTile } from '#/trade/tiles/tile';

interface GateResult {
  visible: boolean;
  /** Why the tile can't be opened: a text, or a function that shows a dialog. Empty if it can be opened. */
  error: string | (() => void);
}

function tellMallFailed(): void {
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '获取新零售V2配置信息失败，请尝试重新登录' }), [
    { text: $t({ defaultMessage: '取消' }) },
    { text: $t({ defaultMessage: '我知道了' }) },
  ]);
}

/** Returns whether a tile is visible, and why it can't be opened. */
export function check({ control = {} }: Pick<AppTile, 'control'>, state: AppState): GateResult {
  const { visible, error } = judge(control, state);
  const { module } = control;
  if (module === APP_TYPE_ZOR2 && state.unionUser.zorvaneUserV2?.is_error) return { visible, error: tellMallFailed };
  // Head office also sees the functions of its shops.
  return { visible: visible || (module === APP_TYPE_VIO && state.user.branchNum === HEAD_OFFICE), error };
}

/** Checks the conditions of a tile when it is opened, and shows the first one that isn't met. */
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
