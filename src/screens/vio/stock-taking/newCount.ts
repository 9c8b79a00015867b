import dayjs from 'dayjs';
import { Modal } from '#/components/overlay/Modal';
import { askAboutWork } from '#/documents/unfinished';
import { navigate } from '#/services/navigation/rootNavigation';
import { dispatch, getSession, stateOf } from '#/services/session/session';
import { describeWork } from '#/services/session/work';
import { $t } from '#/services/text/intl';
import { countsFor, showCounting } from '#/trade/stock/count/openCount';
import { type CountDraft, emptyCount, stockTakingSlice } from '#/trade/stock/count/stockTaking';

const { setState, finishOrder } = stockTakingSlice.actions;

/** The goods have to be there before anybody counts them. */
export const whenDownloaded = (act: () => unknown) => () =>
  stateOf(stockTakingSlice).loading ? Modal.error($t({ defaultMessage: '正在下载商品资料, 请稍后再试' })) : void act();

/** Goes on with the new order that the device holds. */
export function continueNewCount({ photos = [], ...order }: CountDraft): void {
  dispatch(setState({ order, photos }));
  showCounting('vio/stock-taking/goods');
}

/** Begins a new order. The device holds one at a time, so an unfinished one is gone on with, or given up. */
export async function beginNewCount(): Promise<void> {
  const unfinished = countsFor(emptyCount);
  if (unfinished) {
    const { details, orderMemo: memo, photos: pictures } = unfinished;
    const work = describeWork({ name: $t({ defaultMessage: '盘点单' }), lines: details.length, memo, pictures });
    const answer = await askAboutWork({
      text: $t({ defaultMessage: '开始新单据会清除未完成的{work}。' }, { work }),
      anew: $t({ defaultMessage: '放弃旧单' }),
      goOn: $t({ defaultMessage: '继续旧单' }),
    });
    if (answer === 'goOn') return continueNewCount(unfinished);
    if (!answer) return;
    dispatch(finishOrder(emptyCount.orderFid));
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
