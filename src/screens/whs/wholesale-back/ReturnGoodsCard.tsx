import { memo } from 'react';
import { useDocumentState } from '#/documents/documentStore';
import { openPressedReturnGoods } from '#/screens/whs/wholesale-back/returnGoods';
import { ReturnedGoods } from '#/trade/wholesale/return/ReturnedGoods';
import {
  countedLine,
  newWholesaleReturnLine,
  saveWholesaleReturnLine,
  type WholesaleReturn,
} from '#/trade/wholesale/return/returnDocument';
import { type WholesaleGoods, withUseQty } from '#/trade/wholesale/wholesaleLines';

interface Props {
  document: WholesaleReturn;
  goods: WholesaleGoods;
}

/** A product that can come back, with the quantity that is on the return already. */
export const ReturnGoodsCard = memo(function ReturnGoodsCard({ document, goods }: Props) {
  const line = useDocumentState(document, ({ order }) => countedLine(order.details, goods));
  const add = async (quantity: number) => {
    const added = await newWholesaleReturnLine(document, goods);
    if (added) saveWholesaleReturnLine(document, withUseQty(added, quantity));
  };
  const change = (quantity: number) => {
    if (line) saveWholesaleReturnLine(document, withUseQty(line, quantity));
    else if (quantity > 0) return add(quantity);
  };
  return (
    <ReturnedGoods
      goods={goods}
      line={line}
      onChange={change}
      onPress={() => void openPressedReturnGoods(document, goods)}
    />
  );
});
