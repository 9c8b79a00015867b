import { getOriginCategories } from '#/services/goods/categoryService';
import type { Setting } from '#/services/session/setting';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** The limit that stands for none. */
export const NO_RECEIPT_LIMIT = 1_000_000_000;

/** The largest quantity of a line in base units, and its highest price per base unit. */
export interface ReceiptLimits {
  quantity: number;
  price: number;
}

type Head = Pick<ReceiveOrder, 'purchaseOrderFid' | 'fromCenter'>;

function quantityLimit({ purchaseOrderFid, fromCenter }: Head, open: number | undefined, setting: Setting): number {
  const isLimited =
    setting.purchaseReceiveNotReceiveMore || (setting.centerpurchaseNotReceiveMore && fromCenter === true);
  return purchaseOrderFid && isLimited ? (open ?? NO_RECEIPT_LIMIT) : NO_RECEIPT_LIMIT;
}

/** Returns whether the purchase price is the limit. Another rule limits prices to the one agreed with the supplier. */
const keepsToPurchasePrice = ({ purchaseOrderFid }: Head, setting: Setting): boolean =>
  setting.enableLowReceivePrice || (!!purchaseOrderFid && setting.enableLowReceivePriceByPurchase);

function priceLimit(order: Head, goods: ReceivedGoods, isExempt: boolean, setting: Setting): number {
  if (keepsToPurchasePrice(order, setting) && !isExempt) return goods.itemPurchasePrice || NO_RECEIPT_LIMIT;
  const keepsToAgreement = setting.enableLowPriceThanSupplierPrice && !goods.enableHighPriceThanSupplierPrice;
  return (keepsToAgreement && goods.storeItemSupplierCost) || NO_RECEIPT_LIMIT;
}

/** `isExempt` allows prices above the purchase price, by the category of the goods. */
export const receiptLimits = (
  order: Head,
  { orderDetailPurchaseQty }: Pick<ReceiveOrderLine, 'orderDetailPurchaseQty'>,
  goods: ReceivedGoods,
  isExempt: boolean,
  setting: Setting,
): ReceiptLimits => ({
  quantity: quantityLimit(order, orderDetailPurchaseQty, setting),
  price: priceLimit(order, goods, isExempt, setting),
});

/**
 * Returns the codes of categories that may be received above the purchase price. Sends no request when that price isn't
 * the limit.
 */
export async function exemptCategories(order: Head, setting: Setting): Promise<ReadonlySet<string>> {
  if (!keepsToPurchasePrice(order, setting)) return new Set();
  const { data } = await getOriginCategories();
  return new Set(data.flatMap(({ categoryCode, enableExceedPrice }) => (enableExceedPrice ? categoryCode : [])));
}
