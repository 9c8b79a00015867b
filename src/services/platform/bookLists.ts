/**
 * Account sets that want something their own way. Each list is a setting of the build: book codes joined by ",".
 */
const list = (bookCodes: string | undefined, usual = ''): string[] => (bookCodes ?? usual).split(',').filter(Boolean);

/** Their receipts end with two lines to sign on. */
export const signatureLineBookCodes = list(process.env.EXPO_PUBLIC_SIGNATURE_LINE_BOOK_CODES);
/** Requisitions leave out goods without stock, whatever the user has chosen. */
export const hidesGoodsWithoutStockBookCodes = list(
  process.env.EXPO_PUBLIC_HIDES_GOODS_WITHOUT_STOCK_BOOK_CODES,
  '4957,4179,14477,20216',
);
/** A missing watermark is reported for these account sets. */
export const watermarkDiagnosticsBookCodes = list(process.env.EXPO_PUBLIC_WATERMARK_DIAGNOSTICS_BOOK_CODES, '10413');
/** Their requisition lines show pictures. */
export const requestImageBookCodes = list(process.env.EXPO_PUBLIC_REQUEST_IMAGE_BOOK_CODES, '99676,99675,10550');
/** What must be ordered follows the goods' own record there, even where an order waits for its payment. */
export const boundGoodsFromMasterBookCodes = list(
  process.env.EXPO_PUBLIC_BOUND_GOODS_FROM_MASTER_BOOK_CODES,
  '11811,2095,10550',
);
/** Their add-on orders offer dormant goods as well. */
export const sleepItemFilterBookCodes = list(process.env.EXPO_PUBLIC_SLEEP_ITEM_FILTER_BOOK_CODES);
/** Their wholesale clients order graded goods by the grade. */
export const wholesaleGradeBookCodes = list(process.env.EXPO_PUBLIC_WHOLESALE_GRADE_BOOK_CODES);
/** A grade whose price differs from that of its line is reported for these account sets. */
export const wholesaleGradePriceBookCodes = list(process.env.EXPO_PUBLIC_WHOLESALE_GRADE_PRICE_BOOK_CODES);
/** The freight of a client's order may be a share of its money. */
export const wholesaleFreightRatioBookCodes = list(process.env.EXPO_PUBLIC_WHOLESALE_FREIGHT_RATIO_BOOK_CODES);
/** A client's remark about a product is filled in again with each order. */
export const wholesaleItemMemoBookCodes = list(process.env.EXPO_PUBLIC_WHOLESALE_ITEM_MEMO_BOOK_CODES);
/** Their ordering templates name a storehouse. */
export const wholesaleTemplateStorehouseBookCodes = list(
  process.env.EXPO_PUBLIC_WHOLESALE_TEMPLATE_STOREHOUSE_BOOK_CODES,
);
/** Their offline catalogue knows the goods' department. */
export const departmentCatalogueBookCodes = list(process.env.EXPO_PUBLIC_DEPARTMENT_CATALOGUE_BOOK_CODES, '4344,17741');
/** Their offline catalogue knows whether goods are sold directly. */
export const directSaleCatalogueBookCodes = list(
  process.env.EXPO_PUBLIC_DIRECT_SALE_CATALOGUE_BOOK_CODES,
  '99675,99676,4301,99658',
);

/** They count stock by department. */
export const departmentStockTakingBookCodes = list(
  process.env.EXPO_PUBLIC_DEPARTMENT_STOCK_TAKING_BOOK_CODES,
  '4344,17741',
);
/** They count goods of direct sale apart. */
export const directSaleStockTakingBookCodes = list(
  process.env.EXPO_PUBLIC_DIRECT_SALE_STOCK_TAKING_BOOK_CODES,
  '99675,99676,4301',
);

/** They can look at goods of direct sale alone. */
export const directSaleBookCodes = list(process.env.EXPO_PUBLIC_DIRECT_SALE_BOOK_CODES, '99675,99676,4301');

/** Whoever sends goods back there says what condition they are in. */
export const returnConditionBookCodes = list(process.env.EXPO_PUBLIC_RETURN_CONDITION_BOOK_CODES);
/** They keep remarks on the shelf life of goods. */
export const warrantyMemoBookCodes = list(process.env.EXPO_PUBLIC_WARRANTY_MEMO_BOOK_CODES, '2095,23112,4344');
/** Their shelf life counts to the day on which goods are pushed for sale. */
export const pushSaleDaysBookCodes = list(process.env.EXPO_PUBLIC_PUSH_SALE_DAYS_BOOK_CODES, '4173,2054,2095');

/** Their requisitions show what is on its way to the branch. */
export const stockOnTheWayBookCodes = list(process.env.EXPO_PUBLIC_STOCK_ON_THE_WAY_BOOK_CODES, '2095,60506,20000');

const freePhones = new RegExp(process.env.EXPO_PUBLIC_FREE_PHONE_BOOK_CODES || '^(4344|20280|14122|79\\d{3})$');
/** Their users have phone numbers of other countries, which aren't checked. */
export const hasFreePhones = (bookCode: string): boolean => freePhones.test(bookCode);
/** A transfer's goods are read with what the sending storehouse has set aside for transfers. */
export const transferOutInventoryBookCodes = list(
  process.env.EXPO_PUBLIC_TRANSFER_OUT_INVENTORY_BOOK_CODES,
  '99658,99675,99676,4173,2054',
);
/** They ask at once what became of a payment on a bank's page. */
export const quickAppealBookCodes = list(process.env.EXPO_PUBLIC_QUICK_APPEAL_BOOK_CODES, '4173,2095');
/** Payment orders of their reservations can't be voided. */
export const noVoidReservationBookCodes = list(
  process.env.EXPO_PUBLIC_NO_VOID_RESERVATION_BOOK_CODES,
  '99676,60506,10398',
);
/** Their franchise branches settle with their own distribution centre alone. */
export const ownCentreBillBookCodes = list(process.env.EXPO_PUBLIC_OWN_CENTRE_BILL_BOOK_CODES, '4173,2054');
/** Lists and orders of transfers in show how many pieces the warehouse has packed. */
export const warehouseOrderBookCodes = list(process.env.EXPO_PUBLIC_WAREHOUSE_ORDER_BOOK_CODES, '99678,99658,16818');
/** Lines of transfers in show what to mind about the goods. */
export const itemNoteBookCodes = list(process.env.EXPO_PUBLIC_ITEM_NOTE_BOOK_CODES, '99676,99675,12012');
/** Lines of transfers in show when the goods were made. */
export const producingDateBookCodes = list(process.env.EXPO_PUBLIC_PRODUCING_DATE_BOOK_CODES, '99676,99675,4173');
/** Here purchase orders and supplied goods are required at distribution centres only. */
export const purchaseRuleRdcOnlyBookCodes = list(
  process.env.EXPO_PUBLIC_PURCHASE_RULE_RDC_ONLY_BOOK_CODES,
  '4173,2054,2095',
);
/** The audit of a receipt asks whether the supplier supplies its goods. */
export const supplierRelationCheckBookCodes = list(
  process.env.EXPO_PUBLIC_SUPPLIER_RELATION_CHECK_BOOK_CODES,
  '22562,99676,2072',
);
/** With the rule that binds goods to their supplier, these keep direct deliveries to it as well. */
export const supplierRelationBookCodes = list(
  process.env.EXPO_PUBLIC_SUPPLIER_RELATION_BOOK_CODES,
  '4173,2054,2095,99676,99675',
);
/** The rule that binds goods to their supplier holds where their centres receive a delivery by scan, too. */
export const supplierRelationRdcBookCodes = list(
  process.env.EXPO_PUBLIC_SUPPLIER_RELATION_RDC_BOOK_CODES,
  '4173,2054,2095',
);

/** Their requisitions show each quantity in the purchase unit as well. */
export const purchaseQuantityBookCodes = list(process.env.EXPO_PUBLIC_PURCHASE_QUANTITY_BOOK_CODES);
/** Their requisitions can be split by what the centre has. */
export const stockSplitBookCodes = list(process.env.EXPO_PUBLIC_STOCK_SPLIT_BOOK_CODES);
/** Their shops pay a fee for each requisition that is made out. */
export const billingFeeBookCodes = list(process.env.EXPO_PUBLIC_BILLING_FEE_BOOK_CODES, '2095,10550,99587');
/** Before an audit they hear of fee documents that the shop has not paid. */
export const unsettledCheckBookCodes = list(process.env.EXPO_PUBLIC_UNSETTLED_CHECK_BOOK_CODES);
/** Their requisition goods show the labels of the branch. */
export const branchLabelBookCodes = list(process.env.EXPO_PUBLIC_BRANCH_LABEL_BOOK_CODES, '2095,6693,88666');
/** The lower limit of a requisition's line follows a change of unit. */
export const unitLowerLimitBookCodes = list(process.env.EXPO_PUBLIC_UNIT_LOWER_LIMIT_BOOK_CODES);
/** Their requisitions say how they are to be sent. */
export const sendTypeBookCodes = list(process.env.EXPO_PUBLIC_SEND_TYPE_BOOK_CODES);
/** Beside the goods of a requisition they see how many packs it makes for their purchases. */
export const purchaseAmountBookCodes = list(process.env.EXPO_PUBLIC_PURCHASE_AMOUNT_BOOK_CODES);
/** What goods cost is hidden from their branches; head office sees it. */
export const hiddenCostBookCodes = list(process.env.EXPO_PUBLIC_HIDDEN_COST_BOOK_CODES, '99658,99675,4301');
/** Their tills know no prices that fall with the quantity in steps. */
export const noLadderOfferBookCodes = list(process.env.EXPO_PUBLIC_NO_LADDER_OFFER_BOOK_CODES, '62888');
/** Their shops don't see what the payment service takes for itself. */
export const hiddenPaymentFeeBookCodes = list(process.env.EXPO_PUBLIC_HIDDEN_PAYMENT_FEE_BOOK_CODES);
