import type { GoodsQuery } from '#/services/goods/goodsService';
import { SUPPLIER_USER } from '#/services/platform/appConstants';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { PurchaseOrder } from '#/trade/purchase/order/purchaseOrder';

interface Place {
  /** The account set limits purchasing to goods that the supplier delivers. */
  isBound: boolean;
  /** `isBound` only applies at distribution centres. */
  isCentreRule: boolean;
  isCentre: boolean;
  /** The account set only orders from main suppliers, or the user is a supplier. */
  isNarrow: boolean;
}

const isBoundHere = ({ isBound, isCentreRule, isCentre }: Place): boolean => isBound && (!isCentreRule || isCentre);

/** Returns for each kind of search whether it is limited to goods of the document's supplier. */
const RANGES = {
  goods: isBoundHere,
  orderedGoods: (place: Place) => isBoundHere(place) || (!place.isCentreRule && place.isNarrow),
  usualGoods: () => true,
  usualSearch: (place: Place) => !place.isCentreRule || isBoundHere(place),
  /** The scan mode is limited at all branches. */
  scanMode: ({ isBound }: Place) => isBound,
} satisfies Record<string, (place: Place) => boolean>;
export type SupplierRange = keyof typeof RANGES;

/** The header fields that goods searches use. */
export type SuppliedHead = Partial<
  Pick<PurchaseOrder, 'branchNum' | 'supplierNum' | 'supplierAgreementNo' | 'supplierMethod'>
>;

/** Returns the parameters of every goods search for the document. `range` may limit it to goods of the supplier. */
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

/** Returns whether goods can only be received with a purchase order. */
export function needsPurchaseOrder(): boolean {
  const { setting, user } = getSession();
  const holdsHere = user.branchRdc || !hasFeature('purchaseRuleRdcOnly');
  return setting.receiveOrderNeedPurchase && holdsHere;
}
