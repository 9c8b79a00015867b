import { getSession } from '#/services/session/session';

const books = (bookCodes: string | undefined, usual = ''): readonly string[] =>
  (bookCodes ?? usual).split(',').filter(Boolean);

/**
 * Features of single account sets. Each is a setting of the build: their book codes joined by ",". The compiler
 * replaces the variable by its value, so it has to be written out in full.
 */
export const features = {
  // The app
  /** Their requests are given up after ten seconds. */
  timeout: books(process.env.EXPO_PUBLIC_TIMEOUT_BOOK_CODES),
  /** The about page offers them the whole package. */
  fullUpdate: books(process.env.EXPO_PUBLIC_FULL_UPDATE_BOOK_CODES, '4344'),
  /** A missing watermark is reported for these account sets. */
  watermarkDiagnostics: books(process.env.EXPO_PUBLIC_WATERMARK_DIAGNOSTICS_BOOK_CODES, '10413'),
  /** Their receipts end with two lines to sign on. */
  signatureLine: books(process.env.EXPO_PUBLIC_SIGNATURE_LINE_BOOK_CODES),

  // Requisitions
  /** Their requisition lines show pictures. */
  requestImage: books(process.env.EXPO_PUBLIC_REQUEST_IMAGE_BOOK_CODES, '99676,99675,10550'),
  /** Each sign-in turns on the filter that hides goods without stock at the centre from requisitions. */
  hidesGoodsWithoutStock: books(process.env.EXPO_PUBLIC_HIDES_GOODS_WITHOUT_STOCK_BOOK_CODES, '4957,4179,14477,20216'),
  /** Their add-on orders offer dormant goods as well. */
  sleepItemFilter: books(process.env.EXPO_PUBLIC_SLEEP_ITEM_FILTER_BOOK_CODES),
  /** Lines take the mark for required goods from the goods' record, even if the order waits for its payment. */
  boundGoodsFromMaster: books(process.env.EXPO_PUBLIC_BOUND_GOODS_FROM_MASTER_BOOK_CODES, '11811,2095,10550'),
  /** Their requisitions show the quantity on its way to the branch. */
  stockOnTheWay: books(process.env.EXPO_PUBLIC_STOCK_ON_THE_WAY_BOOK_CODES, '2095,60506,20000'),
  /** Their requisitions show each quantity in the purchase unit as well. */
  purchaseQuantity: books(process.env.EXPO_PUBLIC_PURCHASE_QUANTITY_BOOK_CODES),
  /** The footer of their requisitions shows the number of purchase packs. */
  purchaseAmount: books(process.env.EXPO_PUBLIC_PURCHASE_AMOUNT_BOOK_CODES),
  /** Their requisitions can be split by the stock of the centre. */
  stockSplit: books(process.env.EXPO_PUBLIC_STOCK_SPLIT_BOOK_CODES),
  /** Their shops pay a fee for each requisition. */
  billingFee: books(process.env.EXPO_PUBLIC_BILLING_FEE_BOOK_CODES, '2095,10550,99587'),
  /** Before an audit they are told about unpaid fee documents of the shop. */
  unsettledCheck: books(process.env.EXPO_PUBLIC_UNSETTLED_CHECK_BOOK_CODES),
  /** Their requisition goods show the labels of the branch. */
  branchLabel: books(process.env.EXPO_PUBLIC_BRANCH_LABEL_BOOK_CODES, '2095,6693,88666'),
  /** The lower limit of a requisition's line follows a change of unit. */
  unitLowerLimit: books(process.env.EXPO_PUBLIC_UNIT_LOWER_LIMIT_BOOK_CODES),
  /** Their requisitions have a way of delivery. */
  sendType: books(process.env.EXPO_PUBLIC_SEND_TYPE_BOOK_CODES),

  // Purchases
  /** Purchase orders and supplied goods are only required at distribution centres. */
  purchaseRuleRdcOnly: books(process.env.EXPO_PUBLIC_PURCHASE_RULE_RDC_ONLY_BOOK_CODES, '4173,2054,2095'),
  /** The audit of a receipt asks if the supplier doesn't supply the goods. */
  supplierRelationCheck: books(process.env.EXPO_PUBLIC_SUPPLIER_RELATION_CHECK_BOOK_CODES, '22562,99676,2072'),
  /** The rule that binds goods to their supplier also applies to direct deliveries. */
  supplierRelation: books(process.env.EXPO_PUBLIC_SUPPLIER_RELATION_BOOK_CODES, '4173,2054,2095,99676,99675'),
  /** The rule that binds goods to their supplier also applies when centres receive a delivery by scan. */
  supplierRelationRdc: books(process.env.EXPO_PUBLIC_SUPPLIER_RELATION_RDC_BOOK_CODES, '4173,2054,2095'),

  // Transfers
  /** The goods of a transfer are read with the quantity that the sending storehouse has reserved for transfers. */
  transferOutInventory: books(process.env.EXPO_PUBLIC_TRANSFER_OUT_INVENTORY_BOOK_CODES, '99658,99675,99676,4173,2054'),
  /** Lists and orders of transfers in show the number of pieces that the warehouse has packed. */
  warehouseOrder: books(process.env.EXPO_PUBLIC_WAREHOUSE_ORDER_BOOK_CODES, '99678,99658,16818'),
  /** Lines of transfers in show notes about the goods. */
  itemNote: books(process.env.EXPO_PUBLIC_ITEM_NOTE_BOOK_CODES, '99676,99675,12012'),
  /** Lines of transfers in show the production date of the goods. */
  producingDate: books(process.env.EXPO_PUBLIC_PRODUCING_DATE_BOOK_CODES, '99676,99675,4173'),
  /** Returns of goods name the condition of the goods. */
  returnCondition: books(process.env.EXPO_PUBLIC_RETURN_CONDITION_BOOK_CODES),

  // Stock
  /** Their offline catalogue holds the department of the goods. */
  departmentCatalogue: books(process.env.EXPO_PUBLIC_DEPARTMENT_CATALOGUE_BOOK_CODES, '4344,17741'),
  /** Their offline catalogue holds whether goods are sold directly. */
  directSaleCatalogue: books(process.env.EXPO_PUBLIC_DIRECT_SALE_CATALOGUE_BOOK_CODES, '99675,99676,4301,99658'),
  /** They count stock by department. */
  departmentStockTaking: books(process.env.EXPO_PUBLIC_DEPARTMENT_STOCK_TAKING_BOOK_CODES, '4344,17741'),
  /** They count goods of direct sale separately. */
  directSaleStockTaking: books(process.env.EXPO_PUBLIC_DIRECT_SALE_STOCK_TAKING_BOOK_CODES, '99675,99676,4301'),
  /** They can filter by goods of direct sale. */
  directSale: books(process.env.EXPO_PUBLIC_DIRECT_SALE_BOOK_CODES, '99675,99676,4301'),
  /** They keep remarks on the shelf life of goods. */
  warrantyMemo: books(process.env.EXPO_PUBLIC_WARRANTY_MEMO_BOOK_CODES, '2095,23112,4344'),
  /** The shelf life ends on the day on which goods are pushed for sale. */
  pushSaleDays: books(process.env.EXPO_PUBLIC_PUSH_SALE_DAYS_BOOK_CODES, '4173,2054,2095'),

  // Wholesale
  /** Their wholesale clients order graded goods by the grade. */
  wholesaleGrade: books(process.env.EXPO_PUBLIC_WHOLESALE_GRADE_BOOK_CODES),
  /** A grade whose price differs from that of its line is reported for these account sets. */
  wholesaleGradePrice: books(process.env.EXPO_PUBLIC_WHOLESALE_GRADE_PRICE_BOOK_CODES),
  /** The freight of a client's order may be a share of its money. */
  wholesaleFreightRatio: books(process.env.EXPO_PUBLIC_WHOLESALE_FREIGHT_RATIO_BOOK_CODES),
  /** A client's remark about a product is filled in again with each order. */
  wholesaleItemMemo: books(process.env.EXPO_PUBLIC_WHOLESALE_ITEM_MEMO_BOOK_CODES),
  /** Their ordering templates name a storehouse. */
  wholesaleTemplateStorehouse: books(process.env.EXPO_PUBLIC_WHOLESALE_TEMPLATE_STOREHOUSE_BOOK_CODES),

  // Tills and money
  /** The cost of goods is hidden from branches; head office sees it. */
  hiddenCost: books(process.env.EXPO_PUBLIC_HIDDEN_COST_BOOK_CODES, '99658,99675,4301'),
  /** Their tills have no prices that fall with the quantity in steps. */
  noLadderOffer: books(process.env.EXPO_PUBLIC_NO_LADDER_OFFER_BOOK_CODES, '62888'),
  /** Their shops don't see the fee of the payment service. */
  hiddenPaymentFee: books(process.env.EXPO_PUBLIC_HIDDEN_PAYMENT_FEE_BOOK_CODES),
  /** After a payment on a bank's page the app asks for the result at once. */
  quickAppeal: books(process.env.EXPO_PUBLIC_QUICK_APPEAL_BOOK_CODES, '4173,2095'),
  /** Payment orders of their reservations can't be voided. */
  noVoidReservation: books(process.env.EXPO_PUBLIC_NO_VOID_RESERVATION_BOOK_CODES, '99676,60506,10398'),
  /** Their franchise branches only settle with their own distribution centre. */
  ownCentreBill: books(process.env.EXPO_PUBLIC_OWN_CENTRE_BILL_BOOK_CODES, '4173,2054'),
};

/** Whether an account set has a feature; the user's own unless given. */
export const hasFeature = (feature: keyof typeof features, bookCode = getSession().user.bookCode): boolean =>
  features[feature].includes(String(bookCode));

const freePhones = new RegExp(process.env.EXPO_PUBLIC_FREE_PHONE_BOOK_CODES || '^(4344|20280|14122|79\\d{3})$');
/** Their users have foreign phone numbers, which aren't checked. */
export const hasFreePhones = (bookCode: string): boolean => freePhones.test(bookCode);
