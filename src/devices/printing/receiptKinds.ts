// biome-ignore-all lint/plugin: receipts are printed in Chinese.
import type { PrintedLine, ReceiptOrder, TPrintOrderType } from '#/devices/printing/printedOrder';
import { printedState } from '#/devices/printing/printedOrder';
import { branchText, HIDDEN, orDash, orZero, soldTotal, upToTwoDecimals } from '#/devices/printing/receiptText';
import { lineUseMoney } from '#/services/documents/lineMoney';
import { getBarcode } from '#/services/goods/barcode';

/** The text of a value on the narrow and on the wide receipt, which write some values differently. */
interface Figure {
  narrow: string;
  wide: string;
}

/** The texts of a line on a receipt. */
export interface ReceiptLine {
  name: string;
  barcode: Figure;
  quantity: Figure;
  unit: string;
  price: string;
  money: Figure;
  /** The quantity in base units, if the line is counted in another unit. */
  base?: { quantity: string; unit: string; price: string };
}

type HeaderRow = [label: string, value: string | number | undefined];

/** The contents of the receipt for one kind of document. */
export interface ReceiptKind {
  title: string;
  header: (order: ReceiptOrder) => HeaderRow[];
  lines: (order: ReceiptOrder) => ReceiptLine[];
  total: (order: ReceiptOrder) => string;
  /** The memo is already in the header. */
  withoutMemo?: boolean;
  /** Adds lines for the signatures of receiver and checker, if the account set wants them. */
  signed?: boolean;
  /** A thin gap instead of an empty line between two goods on the narrow receipt. */
  thinGaps?: boolean;
  /** Lines fed at the end of the wide receipt. */
  wideEnd: 2 | 3;
}

export const same = (text: string): Figure => ({ narrow: text, wide: text });

const number = ({ orderFid }: ReceiptOrder): HeaderRow => ['单号：', orderFid];
const ownBranch = (label: string, { branchNum, branchName }: ReceiptOrder): HeaderRow => [
  label,
  branchText(branchNum, branchName),
];
const date = ({ orderAuditTime, orderCreateTime }: ReceiptOrder): HeaderRow => [
  '日期：',
  orderAuditTime || orderCreateTime,
];

const orderTotal = ({ orderTotalMoney }: ReceiptOrder) => upToTwoDecimals(orderTotalMoney);
/** Returns the texts of a line. `own` replaces the ones that a receipt words differently. */
export const receiptLine = (line: PrintedLine, own: Partial<ReceiptLine> = {}): ReceiptLine => ({
  name: orDash(line.itemName),
  barcode: same(getBarcode(line.itemBarcodes)),
  quantity: { narrow: orDash(line.itemUseQty), wide: orZero(line.itemUseQty) },
  unit: orDash(line.itemUseUnit),
  price: upToTwoDecimals(line.itemUsePrice),
  money: { narrow: orDash(line.itemMoney), wide: line.itemMoney ? upToTwoDecimals(line.itemMoney) : '-' },
  ...own,
});

export const inBaseUnit = (line: PrintedLine, quantity = orDash): Pick<ReceiptLine, 'base'> =>
  !line.itemUnit || line.itemUnit === line.itemUseUnit
    ? {}
    : {
        base: {
          quantity: quantity(line.itemQty),
          unit: line.itemUnit,
          price: upToTwoDecimals(line.itemPrice),
        },
      };

/** Returns the line for users who may not see prices. */
export const withoutPrices = (line: ReceiptLine): ReceiptLine => ({
  ...line,
  price: HIDDEN,
  money: same(HIDDEN),
  base: line.base && { ...line.base, price: HIDDEN },
});

const transferHeader = (order: ReceiptOrder): HeaderRow[] => [
  number(order),
  ['调出门店：', branchText(order.outBranchNum, order.outBranchName)],
  ownBranch('调入门店：', order),
  date(order),
];

const purchaseBack: ReceiptKind = {
  title: '退货单',
  header: (order) => [number(order), ['供应商：', order.supplierName], ownBranch('退货门店：', order), date(order)],
  lines: ({ details }) => details.map((line) => receiptLine(line)),
  total: orderTotal,
  signed: true,
  wideEnd: 3,
};

const receive: ReceiptKind = {
  ...purchaseBack,
  title: '收货单',
  header: (order) => [number(order), ['供应商：', order.supplierName], ownBranch('收货门店：', order), date(order)],
};

const transferIn: ReceiptKind = {
  title: '调入单',
  header: transferHeader,
  lines: ({ details }) =>
    details.map((line) =>
      receiptLine(line, {
        money: { narrow: orDash(line.itemMoney), wide: upToTwoDecimals(lineUseMoney(line)) },
        ...inBaseUnit(line),
      }),
    ),
  total: orderTotal,
  wideEnd: 2,
};

const transferOut: ReceiptKind = {
  ...transferIn,
  title: '调出单',
  lines: ({ details }) =>
    details.map((line) =>
      receiptLine(line, {
        quantity: same(orZero(line.itemUseQty)),
        money: {
          narrow: line.itemMoney ? upToTwoDecimals(line.itemMoney) : '-',
          wide: upToTwoDecimals(lineUseMoney(line)),
        },
        ...inBaseUnit(line, orZero),
      }),
    ),
};

const wholesaleBack: ReceiptKind = {
  title: '批发退货单',
  header: (order) => [number(order), ['客户：', order.clientName], ownBranch('退货门店：', order), date(order)],
  lines: ({ details }) =>
    details.map((line) => receiptLine(line, { money: same(upToTwoDecimals(lineUseMoney(line))), ...inBaseUnit(line) })),
  total: ({ details }) => soldTotal(details),
  wideEnd: 2,
};

const wholesaleSale: ReceiptKind = {
  ...wholesaleBack,
  title: '批发销售单',
  header: (order) => [
    number(order),
    ['仓库：', order.storehouseName],
    ['客户：', order.clientName],
    ownBranch('销售门店：', order),
    date(order),
  ],
  lines: ({ details }) =>
    details.map((line) =>
      receiptLine(line, {
        barcode: { narrow: getBarcode(line.itemBarcodes), wide: line.itemBarcode ?? '' },
        money: same(upToTwoDecimals(lineUseMoney(line))),
        ...inBaseUnit(line),
      }),
    ),
  thinGaps: true,
};

const innerOrder: ReceiptKind = {
  title: '内部申请单',
  header: (order) => [
    number(order),
    ['调往门店：', branchText(orDash(order.outBranchNum), order.outBranchName)],
    ['申请门店：', branchText(orDash(order.branchNum), order.branchName)],
    ['申请时间：', order.innerOrderCreateTime],
    ['申请类型：', order.innerOrderType],
    ['申请原因：', order.innerOrderReasonName],
    ['申请备注：', order.innerOrderMemo],
    ['状态：', printedState(order, 'INNER_APPLY')],
    ['批复备注：', order.innerOrderApproveMemo],
    ['批复时间：', order.innerOrderApproveTime],
  ],
  lines: ({ details }) => details.map((line) => receiptLine(line, { money: same(upToTwoDecimals(line.itemMoney)) })),
  total: ({ details }) => soldTotal(details),
  withoutMemo: true,
  signed: true,
  wideEnd: 3,
};

export const receiptKinds: Record<TPrintOrderType, ReceiptKind> = {
  RECEIVE: receive,
  RETURN: purchaseBack,
  TRANSFER_IN: transferIn,
  TRANSFER_OUT: transferOut,
  WHOLESALE_SALE: wholesaleSale,
  WHOLESALE_RETURN: wholesaleBack,
  INNER_APPLY: innerOrder,
};
