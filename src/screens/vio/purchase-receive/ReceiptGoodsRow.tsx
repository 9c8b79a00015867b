import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { linesOfGoods } from '#/documents/matchingLine';
import { PricedAmount } from '#/documents/PricedAmount';
import { openReceivedGoods } from '#/screens/vio/purchase-receive/openReceivedGoods';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { useSession } from '#/services/session/session';
import { getPurchaseUse } from '#/trade/purchase/purchaseLines';
import {
  RECEIVE_PRICE,
  type Receipt,
  removeReceiptLine,
  saveReceiptLine,
} from '#/trade/purchase/receipt/receiptDocument';
import { newReceiptLine, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** Shows a product that can be received, with the quantity on the receipt. */
export function ReceiptGoodsRow({ receipt, goods }: { receipt: Receipt; goods: ReceivedGoods }) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(receipt, ({ order }) => linesOfGoods(order.details, goods)[0]);
  const layout = useGoodsLayout('receiveOrder', goods);
  const { itemUsePrice, itemUseUnit } = line ?? getPurchaseUse(goods, setting.enableAssistUnit);

  const change = (useQty: number) => {
    if (!useQty) return line && removeReceiptLine(receipt, line);
    keepChange(changeLine(line ?? newReceiptLine(goods, true), { useQty }, { kind: 'receipt', goods }), (changed) =>
      saveReceiptLine(receipt, changed),
    );
  };
  return (
    <CardPress onPress={() => openReceivedGoods(receipt, goods)}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} extra={layout}>
        <PricedAmount price={<Price price={itemUsePrice} unit={itemUseUnit} authority={RECEIVE_PRICE} />}>
          <SetAmount
            value={line?.itemUseQty ?? 0}
            {...quantityBounds('receipt', setting, line?.itemUseQty)}
            onChange={change}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
