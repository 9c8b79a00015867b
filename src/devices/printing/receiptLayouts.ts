import { ESC } from '#/devices/printing/ESC';
import { columns } from '#/devices/printing/gbk';
import {
  innerOrder,
  purchaseBack,
  type ReceiptKind,
  type ReceiptLine,
  receive,
  transferIn,
  transferOut,
  wholesaleBack,
  wholesaleSale,
} from '#/devices/printing/receiptKinds';
import { signatureLineBookCodes } from '#/services/constants/bookLists';
import { getSession } from '#/services/session/session';

const HIDDEN = '***';

const wantsSignatures = (): boolean => signatureLineBookCodes.includes(getSession().user.bookCode);

/** Title and header rows, the same on both papers. */
function head<Order>(esc: ESC, kind: ReceiptKind<Order>, order: Order, paperWidth: number): ESC {
  esc.init().printAreaWidth(paperWidth).alignCenter().bold(1).characterSize(1).text(kind.title).feedEmptyLines(1);
  esc.alignLeft().bold(0).characterSize(0);
  const rows = kind.header(order);
  rows.forEach(([label, value], i) => {
    esc.text(label).text(value || '-');
    if (i < rows.length - 1) esc.feed();
    else esc.feedEmptyLines(1);
  });
  return esc;
}

const tabs = (esc: ESC, count: number): ESC => {
  for (let i = 0; i < count; i++) esc.horizontalTab();
  return esc;
};

/** Quantity at column 0, price at 8; a short price needs one more stop to bring the money to column 24. */
function narrowFigures(esc: ESC, quantity: string, price: string, unit: string): void {
  const suffix = `元/${unit}`;
  const short = (price + suffix).length <= 5 && suffix.length <= 3;
  tabs(
    esc
      .text(quantity)
      .horizontalTab()
      .text(price + suffix),
    short ? 2 : 1,
  );
}

/** The receipt for paper of 58 mm, 32 columns. */
function narrowReceipt<Order>(kind: ReceiptKind<Order>, order: Order, showPrice = true): number[] {
  const priced = (text: string) => (showPrice ? text : HIDDEN);
  const rule = '-'.repeat(32);
  const esc = head(new ESC(), kind, order, 48);
  esc.text('名称 条码 数量 单价/单位 小计').feed().text(rule).feed();

  const lines = kind.lines(order);
  lines.forEach(({ name, barcode, quantity, price, unit, money, base }, i) => {
    esc.text(name).feed();
    if (barcode.narrow) esc.text(barcode.narrow).feed();
    narrowFigures(esc, quantity.narrow, priced(price), unit);
    esc.text(priced(money.narrow));
    if (base) {
      esc.feed();
      narrowFigures(esc, base.quantity, priced(base.price), base.unit);
    }
    if (!kind.thinGaps) esc.feedEmptyLines(1);
    else if (i < lines.length - 1) esc.feedHalfEmptyLine();
    else esc.feed();
  });

  esc.text(rule).feed();
  if (kind.memo)
    esc
      .text('备注：')
      .text(kind.memo(order) || '-')
      .feed();
  tabs(esc.text('合计：'), 3).text(priced(kind.total(order)));
  if (kind.signed && wantsSignatures()) esc.feed().text('验收人签字：').feedEmptyLines(3).text('审核人签字：');
  return esc.feedEmptyLines(3).flush();
}

interface Piece {
  text: string;
  width: number;
}

/** Cuts a text into pieces that leave at least one column before the next stop. */
export function generateStrPrintList(text: string, width = 16): Piece[] {
  const pieces: Piece[] = [];
  let piece: Piece = { text: '', width: 0 };
  for (const character of text) {
    const taken = columns(character);
    if (piece.width + taken > width - 1) {
      pieces.push(piece);
      piece = { text: '', width: 0 };
    }
    piece = { text: piece.text + character, width: piece.width + taken };
  }
  return piece.text ? [...pieces, piece] : pieces;
}

type ColumnSet = [name: Piece[], quantity: Piece[], price: Piece[], money: Piece[]];
const BLANK: Piece = { text: ' ', width: 1 };

/** Each row fills the 48 columns of the paper, so the next one begins by itself. Name and price are two stops wide. */
function writeRows(esc: ESC, set: ColumnSet, rows: number): void {
  for (let row = 0; row < rows; row++) {
    set.forEach((pieces, column) => {
      const piece = pieces[row] ?? BLANK;
      const wide = column === 0 || column === 2;
      tabs(esc.text(piece.text), wide && piece.width < 8 ? 2 : 1);
    });
  }
}

export function formatItemInforESC(
  esc: ESC,
  first: ColumnSet,
  firstRows: number,
  second: ColumnSet,
  secondRows: number,
): void {
  writeRows(esc, first, firstRows);
  writeRows(esc, second, secondRows);
}

const longest = (...lists: Piece[][]): number => Math.max(...lists.map((list) => list.length));

function wideLine(
  esc: ESC,
  { name, barcode, quantity, price, unit, money, base }: ReceiptLine,
  priced: (text: string) => string,
): void {
  const first: ColumnSet = [
    generateStrPrintList(name),
    generateStrPrintList(quantity.wide, 8),
    generateStrPrintList(`${priced(price)}元/${unit}`),
    generateStrPrintList(priced(money.wide), 9),
  ];
  const second: ColumnSet = [
    generateStrPrintList(barcode.wide),
    base ? generateStrPrintList(base.quantity, 8) : [],
    base ? generateStrPrintList(`${priced(base.price)}元/${base.unit}`) : [],
    [],
  ];
  formatItemInforESC(esc, first, longest(...first), second, longest(...second));
}

/** The receipt for paper of 80 mm, 48 columns. */
function wideReceipt<Order>(kind: ReceiptKind<Order>, order: Order, showPrice = true): number[] {
  const priced = (text: string) => (showPrice ? text : HIDDEN);
  const rule = '-'.repeat(48);
  const esc = head(new ESC(), kind, order, 78);
  esc
    .text('名称/条码')
    .horizontalTab()
    .text('数量')
    .horizontalTab()
    .text('单价/单位')
    .horizontalTab()
    .text('小计')
    .feed();
  esc.text(rule).feed();

  const lines = kind.lines(order);
  lines.forEach((line, i) => {
    wideLine(esc, line, priced);
    if (i < lines.length - 1) esc.feedHalfEmptyLine();
  });

  esc.text(rule).feed();
  if (kind.memo)
    esc
      .text('备注：')
      .text(kind.memo(order) || '-')
      .feed();
  generateStrPrintList(priced(kind.total(order)), 9).forEach(({ text }, i) => {
    tabs(i ? esc : esc.text('合计：'), 5)
      .text(text)
      .feed();
  });
  if (kind.signed && wantsSignatures()) esc.text('验收人签字：').feedEmptyLines(3).text('审核人签字：');
  return esc.feedEmptyLines(kind.wideEnd).flush();
}

type Layout<Order> = (order: Order, showPrice?: boolean) => number[];
const narrow =
  <Order>(kind: ReceiptKind<Order>): Layout<Order> =>
  (order, showPrice) =>
    narrowReceipt(kind, order, showPrice);
const wide =
  <Order>(kind: ReceiptKind<Order>): Layout<Order> =>
  (order, showPrice) =>
    wideReceipt(kind, order, showPrice);

export const getBackOrderESC = narrow(purchaseBack);
export const getBackOrderESC80 = wide(purchaseBack);
export const getInnerOrderESC = narrow(innerOrder);
export const getInnerOrderESC80 = wide(innerOrder);
export const getReceiveOrderESC = narrow(receive);
export const getReceiveOrderESC80 = wide(receive);
export const getTransferInOrderESC = narrow(transferIn);
export const getTransferInOrderESC80 = wide(transferIn);
export const getTransferOutOrderESC = narrow(transferOut);
export const getTransferOutOrderESC80 = wide(transferOut);
export const getWholesaleBackOrderESC = narrow(wholesaleBack);
export const getWholesaleBackOrderESC80 = wide(wholesaleBack);
export const getWholesaleSaleOrderESC = narrow(wholesaleSale);
export const getWholesaleSaleOrderESC80 = wide(wholesaleSale);
