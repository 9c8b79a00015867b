import Big from 'big.js';
import { getBarcode } from '#/services/goods/barcode';
import { product, round } from '#/services/numbers/round';

/** A number rounded to two decimals, halves up, without trailing zeros. */
export const twoDecimals = (value: Big.BigSource | undefined | null): string => String(round(value || 0, 2, 'halfUp'));

/** A goods line of a stored document, as far as receipts read it. */
export interface PrintedLine {
  itemName: string;
  itemBarcode?: string;
  itemBarcodes?: string;
  itemUseQty?: number;
  itemUseUnit: string;
  itemUsePrice?: number;
  itemMoney?: number;
  itemQty?: number;
  itemUnit: string;
  itemPrice?: number;
}

/** The headers of the store and wholesale documents that are printed, in one record. */
export interface PrintedOrder {
  orderFid?: string;
  wholesaleReturnFid?: string;
  supplierName?: string;
  clientName?: string;
  storehouseName?: string;
  branchNum?: number;
  branchName?: string;
  outBranchNum?: number;
  outBranchName?: string;
  orderAuditTime?: string;
  orderCreateTime?: string;
  orderMemo?: string;
  orderTotalMoney?: number;
  details: PrintedLine[];
}

export interface PrintedInnerLine {
  innerOrderDetailName: string;
  itemBarcode?: string;
  innerOrderDetailUseQty?: number;
  innerOrderDetailUseUnit: string;
  innerOrderDetailUsePrice?: number;
  innerOrderDetailMoney?: number;
}

export interface PrintedInnerOrder {
  innerOrderFid?: string;
  outBranchNum?: number;
  outBranchName?: string;
  branchNum?: number;
  branchName?: string;
  innerOrderCreateTime?: string;
  innerOrderType?: string;
  innerOrderReasonName?: string;
  innerOrderMemo?: string;
  innerOrderStateCode?: number;
  innerOrderApproveMemo?: string;
  innerOrderApproveTime?: string;
  innerOrderDetails: PrintedInnerLine[];
}

/** The narrow and the wide receipt word some figures differently. */
interface Figure {
  narrow: string;
  wide: string;
}

/** A goods line as a receipt shows it. */
export interface ReceiptLine {
  name: string;
  barcode: Figure;
  quantity: Figure;
  unit: string;
  price: string;
  money: Figure;
  /** The same quantity in base units, where the line is counted in another. */
  base?: { quantity: string; unit: string; price: string };
}

/** What one kind of document puts on its receipt. */
export interface ReceiptKind<Order> {
  title: string;
  header: (order: Order) => [label: string, value: string | number | undefined][];
  lines: (order: Order) => ReceiptLine[];
  total: (order: Order) => string;
  /** Absent where the memo stands in the header. */
  memo?: (order: Order) => string | undefined;
  /** Signed by those who received and those who checked, where the account set wants that. */
  signed?: boolean;
  /** A thin gap instead of an empty line between two goods on the narrow receipt. */
  thinGaps?: boolean;
  /** Lines fed at the end of the wide receipt. */
  wideEnd: 2 | 3;
}

const orDash = (value: string | number | undefined): string => String(value || '-');
const same = (text: string): Figure => ({ narrow: text, wide: text });

const branch = (num: number | string | undefined, name: string | undefined): string => `${num ?? ''}|${name ?? ''}`;
const date = ({ orderAuditTime, orderCreateTime }: PrintedOrder) => orderAuditTime || orderCreateTime;
const orderTotal = ({ orderTotalMoney }: PrintedOrder) => twoDecimals(orderTotalMoney);
const orderMemo = ({ orderMemo }: PrintedOrder) => orderMemo;

/** An exact sum, always with two decimals. */
const sumOf = <Line>(
  lines: Line[],
  quantity: (line: Line) => number | undefined,
  price: (line: Line) => number | undefined,
) =>
  round(
    lines.reduce((sum, line) => sum.plus(product(quantity(line) || 0, price(line) || 0)), new Big(0)),
    2,
  ).toFixed(2);
const soldTotal = ({ details }: PrintedOrder) =>
  sumOf(
    details,
    (line) => line.itemUseQty,
    (line) => line.itemUsePrice,
  );

const useMoney = ({ itemUseQty, itemUsePrice }: PrintedLine) =>
  twoDecimals(product(itemUseQty || 0, itemUsePrice || 0));

const storeLine = (line: PrintedLine, own: Partial<ReceiptLine> = {}): ReceiptLine => ({
  name: line.itemName,
  barcode: same(getBarcode(line.itemBarcodes)),
  quantity: { narrow: orDash(line.itemUseQty), wide: String(line.itemUseQty || 0) },
  unit: line.itemUseUnit,
  price: twoDecimals(line.itemUsePrice),
  money: { narrow: orDash(line.itemMoney), wide: line.itemMoney ? twoDecimals(line.itemMoney) : '-' },
  ...own,
});

const inBaseUnit = (line: PrintedLine, whenNone = '-'): Pick<ReceiptLine, 'base'> =>
  line.itemUnit === line.itemUseUnit
    ? {}
    : { base: { quantity: String(line.itemQty || whenNone), unit: line.itemUnit, price: twoDecimals(line.itemPrice) } };

const transferHeader = (order: PrintedOrder): [string, string | number | undefined][] => [
  ['单号：', order.orderFid],
  ['调出门店：', branch(order.outBranchNum, order.outBranchName)],
  ['调入门店：', branch(order.branchNum, order.branchName)],
  ['日期：', date(order)],
];

export const purchaseBack: ReceiptKind<PrintedOrder> = {
  title: '退货单',
  header: (order) => [
    ['单号：', order.orderFid],
    ['供应商：', order.supplierName],
    ['退货门店：', branch(order.branchNum, order.branchName)],
    ['日期：', date(order)],
  ],
  lines: ({ details }) => details.map((line) => storeLine(line)),
  total: orderTotal,
  memo: orderMemo,
  signed: true,
  wideEnd: 3,
};

export const receive: ReceiptKind<PrintedOrder> = {
  ...purchaseBack,
  title: '收货单',
  header: (order) => [
    ['单号：', order.orderFid],
    ['供应商：', order.supplierName],
    ['收货门店：', branch(order.branchNum, order.branchName)],
    ['日期：', date(order)],
  ],
};

export const transferIn: ReceiptKind<PrintedOrder> = {
  title: '调入单',
  header: transferHeader,
  lines: ({ details }) =>
    details.map((line) =>
      storeLine(line, { money: { narrow: orDash(line.itemMoney), wide: useMoney(line) }, ...inBaseUnit(line) }),
    ),
  total: orderTotal,
  memo: orderMemo,
  wideEnd: 2,
};

export const transferOut: ReceiptKind<PrintedOrder> = {
  ...transferIn,
  title: '调出单',
  lines: ({ details }) =>
    details.map((line) =>
      storeLine(line, {
        quantity: same(String(line.itemUseQty || 0)),
        money: { narrow: line.itemMoney ? twoDecimals(line.itemMoney) : '-', wide: useMoney(line) },
        ...inBaseUnit(line, '0'),
      }),
    ),
};

export const wholesaleBack: ReceiptKind<PrintedOrder> = {
  title: '批发退货单',
  header: (order) => [
    ['单号：', order.wholesaleReturnFid],
    ['客户：', order.clientName],
    ['退货门店：', branch(order.branchNum, order.branchName)],
    ['日期：', date(order)],
  ],
  lines: ({ details }) => details.map((line) => storeLine(line, { money: same(useMoney(line)), ...inBaseUnit(line) })),
  total: soldTotal,
  memo: orderMemo,
  wideEnd: 2,
};

export const wholesaleSale: ReceiptKind<PrintedOrder> = {
  ...wholesaleBack,
  title: '批发销售单',
  header: (order) => [
    ['单号：', order.orderFid],
    ['仓库：', order.storehouseName],
    ['客户：', order.clientName],
    ['销售门店：', branch(order.branchNum, order.branchName)],
    ['日期：', date(order)],
  ],
  lines: ({ details }) =>
    details.map((line) =>
      storeLine(line, {
        barcode: { narrow: getBarcode(line.itemBarcodes), wide: line.itemBarcode ?? '' },
        money: same(useMoney(line)),
        ...inBaseUnit(line),
      }),
    ),
  thinGaps: true,
};

const INNER_STATES: Record<number, string> = {
  1: '待审核',
  3: '待批复',
  7: '已批复',
  15: '已同意',
  19: '拒绝',
  23: '拒绝',
};
export const innerOrderState = (code: number | undefined): string => INNER_STATES[code ?? 0] ?? '-';

export const innerOrder: ReceiptKind<PrintedInnerOrder> = {
  title: '内部申请单',
  header: (order) => [
    ['单号：', order.innerOrderFid],
    ['调往门店：', branch(orDash(order.outBranchNum), order.outBranchName)],
    ['申请门店：', branch(orDash(order.branchNum), order.branchName)],
    ['申请时间：', order.innerOrderCreateTime],
    ['申请类型：', order.innerOrderType],
    ['申请原因：', order.innerOrderReasonName],
    ['申请备注：', order.innerOrderMemo],
    ['状态：', innerOrderState(order.innerOrderStateCode)],
    ['批复备注：', order.innerOrderApproveMemo],
    ['批复时间：', order.innerOrderApproveTime],
  ],
  lines: ({ innerOrderDetails }) =>
    innerOrderDetails.map((line) => ({
      name: line.innerOrderDetailName,
      barcode: same(line.itemBarcode ?? ''),
      quantity: { narrow: orDash(line.innerOrderDetailUseQty), wide: String(line.innerOrderDetailUseQty || 0) },
      unit: line.innerOrderDetailUseUnit,
      price: twoDecimals(line.innerOrderDetailUsePrice),
      money: same(twoDecimals(line.innerOrderDetailMoney)),
    })),
  total: ({ innerOrderDetails }) =>
    sumOf(
      innerOrderDetails,
      (line) => line.innerOrderDetailUseQty,
      (line) => line.innerOrderDetailUsePrice,
    ),
  signed: true,
  wideEnd: 3,
};
