import { getSession } from '#/services/session/session';

const books = (bookCodes: string | undefined, usual = ''): readonly string[] =>
  (bookCodes ?? usual).split(',').filter(Boolean);

/**
 * What only some account sets have. Each is a setting of the build: their book codes joined by ",". The compiler puts
 * the value in the place of the variable, which has to be written out in full.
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
  /** Requisitions leave out goods without stock, whatever the user has chosen. */
  hidesGoodsWithoutStock: books(process.env.EXPO_PUBLIC_HIDES_GOODS_WITHOUT_STOCK_BOOK_CODES, '4957,4179,14477,20216'),
  /** Their add-on orders offer dormant goods as well. */
  sleepItemFilter: books(process.env.EXPO_PUBLIC_SLEEP_ITEM_FILTER_BOOK_CODES),
  /** What must be ordered follows the goods' own record there, even where an order waits for its payment. */
  boundGoodsFromMaster: books(process.env.EXPO_PUBLIC_BOUND_GOODS_FROM_MASTER_BOOK_CODES, '11811,2095,10550'),
  /** Their requisitions show what is on its way to the branch. */
  stockOnTheWay: books(process.env.EXPO_PUBLIC_STOCK_ON_THE_WAY_BOOK_CODES, '2095,60506,20000'),
  /** Their requisitions show each quantity in the purchase unit as well. */
  purchaseQuantity: books(process.env.EXPO_PUBLIC_PURCHASE_QUANTITY_BOOK_CODES),
  /** Beside the goods of a requisition they see how many packs it makes for their purchases. */
  purchaseAmount: books(process.env.EXPO_PUBLIC_PURCHASE_AMOUNT_BOOK_CODES),
  /** Their requisitions can be split by what the centre has. */
  stockSplit: books(process.env.EXPO_PUBLIC_STOCK_SPLIT_BOOK_CODES),
  /** Their shops pay a fee for each requisition that is made out. */
  billingFee: books(process.env.EXPO_PUBLIC_BILLING_FEE_BOOK_CODES, '2095,10550,99587'),
  /** Before an audit they hear of fee documents that the shop has not paid. */
  unsettledCheck: books(process.env.EXPO_PUBLIC_UNSETTLED_CHECK_BOOK_CODES),
  /** Their requisition goods show the labels of the branch. */
  branchLabel: books(process.env.EXPO_PUBLIC_BRANCH_LABEL_BOOK_CODES, '2095,6693,88666'),
  /** The lower limit of a requisition's line follows a change of unit. */
  unitLowerLimit: books(process.env.EXPO_PUBLIC_UNIT_LOWER_LIMIT_BOOK_CODES),
  /** Their requisitions say how they are to be sent. */
  sendType: books(process.env.EXPO_PUBLIC_SEND_TYPE_BOOK_CODES),

  // Purchases
  /** Here purchase orders and supplied goods are required at distribution centres only. */
  purchaseRuleRdcOnly: books(process.env.EXPO_PUBLIC_PURCHASE_RULE_RDC_ONLY_BOOK_CODES, '4173,2054,2095'),
  /** The audit of a receipt asks whether the supplier supplies its goods. */
  supplierRelationCheck: books(process.env.EXPO_PUBLIC_SUPPLIER_RELATION_CHECK_BOOK_CODES, '22562,99676,2072'),
  /** With the rule that binds goods to their supplier, these keep direct deliveries to it as well. */
  supplierRelation: books(process.env.EXPO_PUBLIC_SUPPLIER_RELATION_BOOK_CODES, '4173,2054,2095,99676,99675'),
  /** The rule that binds goods to their supplier holds where their centres receive a delivery by scan, too. */
  supplierRelationRdc: books(process.env.EXPO_PUBLIC_SUPPLIER_RELATION_RDC_BOOK_CODES, '4173,2054,2095'),

  // Transfers
  /** A transfer's goods are read with what the sending storehouse has set aside for transfers. */
  transferOutInventory: books(process.env.EXPO_PUBLIC_TRANSFER_OUT_INVENTORY_BOOK_CODES, '99658,99675,99676,4173,2054'),
  /** Lists and orders of transfers in show how many pieces the warehouse has packed. */
  warehouseOrder: books(process.env.EXPO_PUBLIC_WAREHOUSE_ORDER_BOOK_CODES, '99678,99658,16818'),
  /** Lines of transfers in show what to mind about the goods. */
  itemNote: books(process.env.EXPO_PUBLIC_ITEM_NOTE_BOOK_CODES, '99676,99675,12012'),
  /** Lines of transfers in show when the goods were made. */
  producingDate: books(process.env.EXPO_PUBLIC_PRODUCING_DATE_BOOK_CODES, '99676,99675,4173'),
  /** Whoever sends goods back there says what condition they are in. */
  returnCondition: books(process.env.EXPO_PUBLIC_RETURN_CONDITION_BOOK_CODES),

  // Stock
  /** Their offline catalogue knows the goods' department. */
  departmentCatalogue: books(process.env.EXPO_PUBLIC_DEPARTMENT_CATALOGUE_BOOK_CODES, '4344,17741'),
  /** Their offline catalogue knows whether goods are sold directly. */
  directSaleCatalogue: books(process.env.EXPO_PUBLIC_DIRECT_SALE_CATALOGUE_BOOK_CODES, '99675,99676,4301,99658'),
  /** They count stock by department. */
  departmentStockTaking: books(process.env.EXPO_PUBLIC_DEPARTMENT_STOCK_TAKING_BOOK_CODES, '4344,17741'),
  /** They count goods of direct sale apart. */
  directSaleStockTaking: books(process.env.EXPO_PUBLIC_DIRECT_SALE_STOCK_TAKING_BOOK_CODES, '99675,99676,4301'),
  /** They can look at goods of direct sale alone. */
  directSale: books(process.env.EXPO_PUBLIC_DIRECT_SALE_BOOK_CODES, '99675,99676,4301'),
  /** They keep remarks on the shelf life of goods. */
  warrantyMemo: books(process.env.EXPO_PUBLIC_WARRANTY_MEMO_BOOK_CODES, '2095,23112,4344'),
  /** Their shelf life counts to the day on which goods are pushed for sale. */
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
  /** What goods cost is hidden from their branches; head office sees it. */
  hiddenCost: books(process.env.EXPO_PUBLIC_HIDDEN_COST_BOOK_CODES, '99658,99675,4301'),
  /** Their tills know no prices that fall with the quantity in steps. */
  noLadderOffer: books(process.env.EXPO_PUBLIC_NO_LADDER_OFFER_BOOK_CODES, '62888'),
  /** Their shops don't see what the payment service takes for itself. */
  hiddenPaymentFee: books(process.env.EXPO_PUBLIC_HIDDEN_PAYMENT_FEE_BOOK_CODES),
  /** They ask at once what became of a payment on a bank's page. */
  quickAppeal: books(process.env.EXPO_PUBLIC_QUICK_APPEAL_BOOK_CODES, '4173,2095'),
  /** Payment orders of their reservations can't be voided. */
  noVoidReservation: books(process.env.EXPO_PUBLIC_NO_VOID_RESERVATION_BOOK_CODES, '99676,60506,10398'),
  /** Their franchise branches settle with their own distribution centre alone. */
  ownCentreBill: books(process.env.EXPO_PUBLIC_OWN_CENTRE_BILL_BOOK_CODES, '4173,2054'),
};

/** Whether the user's account set has a feature, or another one that is given. */
export const hasFeature = (feature: keyof typeof features, bookCode = getSession().user.bookCode): boolean =>
  features[feature].includes(String(bookCode));

const freePhones = new RegExp(process.env.EXPO_PUBLIC_FREE_PHONE_BOOK_CODES || '^(4344|20280|14122|79\\d{3})$');
/** Their users have phone numbers of other countries, which aren't checked. */
export const hasFreePhones = (bookCode: string): boolean => freePhones.test(bookCode);
