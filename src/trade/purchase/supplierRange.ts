import type { GoodsQuery } from '#/services/goods/goodsService';
import { SUPPLIER_USER } from '#/services/platform/appConstants';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { PurchaseOrder } from '#/trade/purchase/order/purchaseOrder';

interface Place {
  /** The account set deals only in what the supplier supplies. */
  isBound: boolean;
  /** `isBound` holds at distribution centres only. */
  isCentreRule: boolean;
  isCentre: boolean;
  /** The account set orders from default suppliers only, or the user is a supplier. */
  isNarrow: boolean;
}

const isBoundHere = ({ isBound, isCentreRule, isCentre }: Place): boolean => isBound && (!isCentreRule || isCentre);

/** Whether a look-up of goods keeps to those of the document's supplier. */
const RANGES = {
  goods: isBoundHere,
  orderedGoods: (place: Place) => isBoundHere(place) || (!place.isCentreRule && place.isNarrow),
  usualGoods: () => true,
  usualSearch: (place: Place) => !place.isCentreRule || isBoundHere(place),
  /** Goods scanned one after the other are bound wherever they are scanned. */
  scanMode: ({ isBound }: Place) => isBound,
} satisfies Record<string, (place: Place) => boolean>;
export type SupplierRange = keyof typeof RANGES;

/** A document about goods of a supplier. */
export type SuppliedHead = Partial<
  Pick<PurchaseOrder, 'branchNum' | 'supplierNum' | 'supplierAgreementNo' | 'supplierMethod'>
>;

/** What every look-up of goods says about the document, which may keep it to the supplier. */
export function supplierScope(order: SuppliedHead, range: SupplierRange = 'goods'): GoodsQuery {
  const { setting, user } = getSession();
  const place = {
    isBound: setting.enablePurchaseHasRelate,
    isCentreRule: hasFeature('purchaseRuleRdcOnly'),
    isCentre: user.branchRdc,
    isNarrow: setting.onlyAddDefaultSupplierItem || user.userType === SUPPLIER_USER,
  };
  return {
    branchNum: order.branchNum,
    supplierNum: order.supplierNum,
    supplierAgreementNo: order.supplierAgreementNo,
    itemMethod: order.supplierMethod,
    itemDepartment: user.appUserDepartment,
    ...(RANGES[range](place) && { querySupplierNum: order.supplierNum }),
  };
}

/** Whether goods are received with a purchase order only. */
export function needsPurchaseOrder(): boolean {
  const { setting, user } = getSession();
  const holdsHere = user.branchRdc || !hasFeature('purchaseRuleRdcOnly');
  return setting.receiveOrderNeedPurchase && holdsHere;
}
