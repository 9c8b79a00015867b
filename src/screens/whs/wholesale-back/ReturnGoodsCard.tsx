import { memo } from 'react';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { openPressedReturnGoods } from '#/screens/whs/wholesale-back/returnGoods';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { useSession } from '#/services/session/session';
import { ReturnedGoods } from '#/trade/wholesale/return/ReturnedGoods';
import {
  changeReturned,
  countedLine,
  newWholesaleReturnLine,
  saveWholesaleReturnLine,
  type WholesaleReturn,
} from '#/trade/wholesale/return/returnDocument';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  document: WholesaleReturn;
  goods: WholesaleGoods;
}

/** Shows a product that can be returned, with the quantity on the return. */
export const ReturnGoodsCard = memo(function ReturnGoodsCard({ document, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(document, ({ order }) => countedLine(order.details, goods));
  const count = (counted: WholesaleLine, useQty: number) =>
    keepChange(changeReturned(counted, { useQty }), (changed) => saveWholesaleReturnLine(document, changed));
  const add = async (useQty: number) => {
    const added = await newWholesaleReturnLine(document, goods);
    if (added) count(added, useQty);
  };
  const change = (useQty: number) => {
    if (line) count(line, useQty);
    else if (useQty > 0) return add(useQty);
  };
  return (
    <ReturnedGoods
      bounds={quantityBounds('wholesale', setting, line?.itemUseQty)}
      goods={goods}
      line={line}
      onChange={change}
      onPress={() => void openPressedReturnGoods(document, goods)}
    />
  );
});
