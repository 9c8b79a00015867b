import dayjs from 'dayjs';
import { Modal } from '#/components/overlay/Modal';
import { navigate } from '#/services/navigation/rootNavigation';
import { dispatch, getSession, stateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { countsFor, showCounting } from '#/trade/stock/count/openCount';
import { type CountDraft, emptyCount, stockTakingSlice } from '#/trade/stock/count/stockTaking';

const { setState } = stockTakingSlice.actions;

/** Runs the function if the goods have been downloaded, as a count needs them. */
export const whenDownloaded = (act: () => unknown) => () =>
  stateOf(stockTakingSlice).loading ? Modal.error($t({ defaultMessage: '正在下载商品资料, 请稍后再试' })) : void act();

/** Continues the new order on the device. */
export function continueNewCount({ photos = [], ...order }: CountDraft): void {
  dispatch(setState({ order, photos }));
  showCounting('vio/stock-taking/goods');
}

/** Begins a new order, or continues the unfinished one. The device stores one at a time. */
export function beginNewCount(): void {
  const unfinished = countsFor(emptyCount);
  if (unfinished) {
    continueNewCount(unfinished);
    return;
  }
  const order = {
    ...emptyCount,
    branchNum: getSession().user.branchNum,
    checkOrderScope: '单品盘点' as const,
    checkOrderLastEditTime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
  };
  dispatch(setState({ order, photos: [] }));
  navigate('vio/stock-taking/preselect');
}
