import { CardPress } from '#/components/button/CardPress';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { useDocumentState } from '#/documents/documentStore';
import { EnteredQuantity } from '#/documents/EnteredQuantity';
import { keepChange } from '#/documents/keepChange';
import { linesOfGoods } from '#/documents/matchingLine';
import { PricedAmount } from '#/documents/PricedAmount';
import { openReturnGoods } from '#/screens/vio/return-order/openReturn';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { getPurchaseUse, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import {
  inChosenLot,
  PURCHASE_RETURN_PRICE,
  type PurchaseReturn,
  removePurchaseReturnLine,
  savePurchaseReturnLine,
} from '#/trade/purchase/return/returnDocument';
import { newPurchaseReturnLine } from '#/trade/purchase/return/returnLines';

interface Props {
  document: PurchaseReturn;
  goods: PurchaseGoods;
}

/** Shows a product at today's price, with the quantity on the return. */
export function ReturnGoodsRow({ document, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(document, ({ order }) => linesOfGoods(order.details, goods)[0]);
  const { itemUsePrice, itemUseUnit } = getPurchaseUse(goods, setting.enableAssistUnit);

  const change = async (useQty: number) => {
    if (!useQty) return line && removePurchaseReturnLine(document, line);
    // New goods are counted in the unit of their lot.
    const held = line?.itemUseQty ? line : await inChosenLot(document, line ?? newPurchaseReturnLine(goods));
    if (!held) return;
    keepChange(changeLine(held, { useQty }, { kind: 'purchaseReturn', goods }), (changed) =>
      savePurchaseReturnLine(document, changed),
    );
  };
  return (
    <CardPress onPress={() => openReturnGoods(document, goods)}>
      <GoodsView {...ofGoods(goods)}>
        <PricedAmount
          price={<Price price={String(round(itemUsePrice, 4))} unit={itemUseUnit} authority={PURCHASE_RETURN_PRICE} />}
        >
          {line && line.itemUseUnit !== itemUseUnit && (
            <EnteredQuantity quantity={line.itemUseQty} unit={line.itemUseUnit} />
          )}
          <SetAmount
            value={line?.itemUseQty ?? 0}
            {...quantityBounds('purchaseReturn', setting, line?.itemUseQty)}
            onChange={change}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
