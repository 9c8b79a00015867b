import { Price } from '#/components/money/Price';
import { packUnit } from '#/services/goods/units';
import { product } from '#/services/numbers/round';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** The price per purchase unit, shown when a scanned code fits several products. */
export function PurchasePrice({ goods }: { goods: ReceivedGoods }) {
  const { itemUseUnit, itemUseRate } = packUnit(goods, 'Purchase');
  const price = product(itemUseRate, goods.itemPurchasePrice || 0);
  return <Price price={price} unit={itemUseUnit} authority={RECEIVE_PRICE} />;
}
