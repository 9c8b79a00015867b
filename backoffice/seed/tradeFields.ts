import type { GoodsRecord } from '#/services/goods/records';
import { cents } from '../amounts';
import { usualSupplier } from './chain';

/** True for one product in `many`, so that lists show some with a rule and most without. */
const oneIn = (many: number, itemNum: number): boolean => itemNum % many === 0;

/** Fields of a product for each trade besides the prices: limits and multiples of orders, policies, flags. */
export function tradeFields(goods: GoodsRecord) {
  const { itemNum, itemCategoryCode = '', itemTransferRate = 1, itemBarcodes = '' } = goods;
  const { itemWholesaleRate = 1, itemWholesalePrice = 0, itemCostPrice = itemWholesalePrice } = goods;
  const special = oneIn(10, itemNum) ? cents((itemWholesalePrice + itemCostPrice) / 2) : undefined;
  return {
    itemBars: itemBarcodes.split(',').map((itemBarCode) => ({ itemBarCode, itemBarRate: 1 })),
    /** 1: dormant. */
    itemStatus: oneIn(47, itemNum) ? 1 : 0,
    itemDelTag: false,
    /** The time of the last change by head office. */
    itemLastEditTime: '2026-01-01 00:00:00',
    itemStorePlace: `${String.fromCharCode(65 + (itemNum % 6))}-${(itemNum % 20) + 1}`,
    newItem: oneIn(17, itemNum),
    supplierNum: usualSupplier(itemCategoryCode),

    itemRequestLowerLimit: oneIn(9, itemNum) ? itemTransferRate * 2 : 0,
    itemRequestUpperLimit: oneIn(9, itemNum) ? itemTransferRate * 20 : 0,
    dcmRequestMultiple: oneIn(12, itemNum) ? 2 : 0,
    noStockNoRequest: oneIn(25, itemNum),
    boundGood: oneIn(80, itemNum),

    // The least quantity of a supplier's delivery, and its multiple.
    minimumOrderQuantity: oneIn(16, itemNum) ? 8 : 0,
    orderBase: oneIn(16, itemNum) ? 4 : 0,

    /** Clients can't order the others themselves. */
    itemWholesaleFlag: !oneIn(19, itemNum),
    itemWholesaleUnDiscountPrice: itemWholesalePrice,
    itemWholesaleLowerLimit: oneIn(15, itemNum) ? itemWholesaleRate * 2 : 0,
    itemWholesaleMultiple: oneIn(15, itemNum) ? itemWholesaleRate : 0,
    itemWholesaleUpperLimit: oneIn(15, itemNum) ? itemWholesaleRate * 50 : 0,
    noAllowReturn: oneIn(40, itemNum),
    cannotReturn: oneIn(40, itemNum),
    ...(special && {
      policyPrice: special,
      policyNo: 'PF0001',
      itemWholesaleSpecialPrice: special,
      itemWholesaleBillLimit: itemWholesaleRate * 3,
      itemWholesalePolicyLimit: itemWholesaleRate * 10,
    }),
  };
}

/** Goods that are cheaper for clients from the first box on. */
export const isOnOffer = ({ itemName = '' }: Partial<GoodsRecord>): boolean => itemName.startsWith('鸭梨');
/** Others are cheaper for them in large orders. */
export const isCheaperForClients = (goods: GoodsRecord): boolean => !!goods.policyPrice || isOnOffer(goods);

/** Lower prices in two steps, for large orders of some goods. */
export const transferPolicies = (goods: GoodsRecord[]) =>
  goods
    .filter(({ itemNum }) => oneIn(11, itemNum))
    .flatMap(({ itemNum, itemTransferRate = 1, itemTransferPrice = 0, itemCostPrice = itemTransferPrice }) =>
      [3, 10].map((boxes, i) => ({
        itemNum,
        policyNo: `PT000${i + 1}`,
        policyType: 0,
        minQty: boxes * itemTransferRate,
        itemPolicyPrice: cents(itemCostPrice + (itemTransferPrice - itemCostPrice) * (0.7 - i * 0.4)),
        limitQty: 0,
        saleQty: 0,
      })),
    );

/** The same prices as lists of goods tell them, by the box. */
export const transferPromotions = (item: GoodsRecord) =>
  transferPolicies([item]).map(({ minQty, itemPolicyPrice }) => ({
    quantityPriceType: 0,
    reserveItemUseQty: minQty / (item.itemTransferRate ?? 1),
    quantitySpecialUsePrice: cents(itemPolicyPrice * (item.itemTransferRate ?? 1)),
    quantitySpecialUseUnit: item.itemTransferUnit,
  }));
