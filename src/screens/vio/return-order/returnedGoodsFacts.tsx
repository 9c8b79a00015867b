import type { ReactNode } from 'react';
import { Price } from '#/components/money/Price';
import { round } from '#/services/numbers/round';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { RetailPrice } from '#/trade/purchase/RetailPrice';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { PURCHASE_RETURN_PRICE } from '#/trade/purchase/return/returnDocument';

/** Shows the prices of returned goods. */
export const returnedGoodsFacts = (line: ReturnOrderLine, goods: PurchaseGoods): ReactNode[] => [
  <RetailPrice key="retail" line={line} goods={goods} />,
  <Price
    key="price"
    price={String(round(line.itemUsePrice || 0, 4))}
    unit={line.itemUseUnit}
    authority={PURCHASE_RETURN_PRICE}
  />,
];
