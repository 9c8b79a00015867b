import { SUPPLIER_USER } from '#/services/platform/appConstants';
import { purchaseRuleRdcOnlyBookCodes } from '#/services/platform/bookLists';
import { getSession } from '#/services/session/session';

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

/** The part of a product lookup that keeps it to the supplier. */
export function suppliedBy(supplierNum: number, range: SupplierRange): { querySupplierNum?: number } {
  const { setting, user } = getSession();
  const place = {
    isBound: setting.enablePurchaseHasRelate,
    isCentreRule: purchaseRuleRdcOnlyBookCodes.includes(user.bookCode),
    isCentre: user.branchRdc,
    isNarrow: setting.onlyAddDefaultSupplierItem || user.userType === SUPPLIER_USER,
  };
  return RANGES[range](place) ? { querySupplierNum: supplierNum } : {};
}

/** Whether goods are received with a purchase order only. */
export function needsPurchaseOrder(): boolean {
  const { setting, user } = getSession();
  const holdsHere = user.branchRdc || !purchaseRuleRdcOnlyBookCodes.includes(user.bookCode);
  return setting.receiveOrderNeedPurchase && holdsHere;
}
