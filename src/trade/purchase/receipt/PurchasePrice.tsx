import { Price } from '#/components/money/Price';
import { packUnit } from '#/services/goods/units';
import { product } from '#/services/numbers/round';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** What goods cost in the unit in which they are bought, where a scanned code leaves a choice. */
export function PurchasePrice({ goods }: { goods: ReceivedGoods }) {
  const { itemUseUnit, itemUseRate } = packUnit(goods, 'Purchase');
  const price = product(itemUseRate, goods.itemPurchasePrice || 0);
  return <Price price={price} unit={itemUseUnit} authority={RECEIVE_PRICE} />;
}
