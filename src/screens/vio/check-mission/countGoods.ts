import { Toast } from '#/components/overlay/Toast';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type CheckOrder, type CheckOrderLine, checkOrderSlice, nextLineNumber } from '#/trade/stock/count/checkOrder';
import { shelfCount } from '#/trade/stock/count/shelfCount';
import { createShelfLine } from '#/trade/stock/count/stockTakingLines';

export const newShelfLine = (order: CheckOrder, goods: GoodsRecord): CheckOrderLine =>
  createShelfLine(nextLineNumber(order.preCheckOrderDetails), goods, order.checkOrderUnit ?? '', order.branchNum);

export const saveShelfLine = (line: CheckOrderLine): void => shelfCount.dispatch(checkOrderSlice.actions.setItem(line));

const isCopied = ({ checkOrderMode }: CheckOrder) => checkOrderMode === '抄录模式';

function copy(line: CheckOrderLine): void {
  saveShelfLine(line);
  Toast.info($t({ defaultMessage: '清单+1' }), 2);
}

/** Handles a press on a product. In copy mode it counts one piece. */
export function pressGoods(goods: GoodsRecord): void {
  const { order } = shelfCount.get();
  if (!isCopied(order)) return void navigate('vio/check-mission/edit', { itemNum: goods.itemNum });
  const known = order.preCheckOrderDetails.find(({ itemNum }) => itemNum === goods.itemNum);
  const line = known ?? newShelfLine(order, goods);
  copy({ ...line, firstUseQty: sum([line.firstUseQty, 1]) });
}

/** Handles a scanned product. In copy mode it is only listed and counted later. */
export function scanGoods(goods: GoodsRecord): void {
  const { order } = shelfCount.get();
  const { itemNum, itemGradeNum } = goods;
  if (isCopied(order)) copy(newShelfLine(order, goods));
  else navigate('vio/check-mission/edit', { itemNum, itemGradeNum });
}
