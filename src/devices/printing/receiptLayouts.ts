import { ESC } from '#/devices/printing/ESC';
import { columns } from '#/devices/printing/gbk';
import {
  inCommonForm,
  type PrintableOrder,
  type ReceiptOrder,
  type TPrintOrderType,
} from '#/devices/printing/printedOrder';
import { type ReceiptKind, type ReceiptLine, receiptKinds, withoutPrices } from '#/devices/printing/receiptKinds';
import { HIDDEN, orDash, writePrice } from '#/devices/printing/receiptText';
import { hasFeature } from '#/services/session/features';

const wantsSignatures = (): boolean => hasFeature('signatureLine');

/** The part of a receipt below its header. */
interface Body {
  lines: ReceiptLine[];
  total: string;
}

/** Prints the title and the header rows, which are the same on both papers. */
function head(esc: ESC, kind: ReceiptKind, order: ReceiptOrder, paperWidth: number): ESC {
  esc.init().printAreaWidth(paperWidth).alignCenter().bold(1).characterSize(1).text(kind.title).feedEmptyLines(1);
  esc.alignLeft().bold(0).characterSize(0);
  const rows = kind.header(order);
  rows.forEach(([label, value], i) => {
    esc.text(label).text(orDash(value));
    if (i < rows.length - 1) esc.feed();
    else esc.feedEmptyLines(1);
  });
  return esc;
}

const tabs = (esc: ESC, count: number): ESC => {
  for (let i = 0; i < count; i++) esc.horizontalTab();
  return esc;
};

/** Prints the total after some tabs. A long one begins further left, as its last digits would stand in the next line. */
const writeTotal = (esc: ESC, total: string, count: number): ESC =>
  tabs(esc.text('合计：'), total.length > 8 ? count - 1 : count).text(total);

const writeMemo = (esc: ESC, { withoutMemo }: ReceiptKind, { orderMemo }: ReceiptOrder): ESC =>
  withoutMemo ? esc : esc.text('备注：').text(orDash(orderMemo)).feed();

/** Returns the receipt for paper of 58 mm, with 32 columns. */
function narrowReceipt(kind: ReceiptKind, order: ReceiptOrder, { lines, total }: Body): number[] {
  const rule = '-'.repeat(32);
  const esc = head(new ESC(), kind, order, 48);
  esc.text('名称 条码 数量 单价/单位 小计').feed().text(rule).feed();

  lines.forEach(({ name, barcode, quantity, price, unit, money, base }, i) => {
    esc.text(name).feed();
    if (barcode.narrow) esc.text(barcode.narrow).feed();
    writePrice(esc.text(quantity.narrow).horizontalTab(), price, unit);
    esc.text(money.narrow);
    if (base) {
      writePrice(esc.feed().text(base.quantity).horizontalTab(), base.price, base.unit);
    }
    if (!kind.thinGaps) esc.feedEmptyLines(1);
    else if (i < lines.length - 1) esc.feedHalfEmptyLine();
    else esc.feed();
  });

  writeMemo(esc.text(rule).feed(), kind, order);
  writeTotal(esc, total, 3);
  if (kind.signed && wantsSignatures()) esc.feed().text('验收人签字：').feedEmptyLines(3).text('审核人签字：');
  return esc.feedEmptyLines(3).flush();
}

interface Piece {
  text: string;
  width: number;
}

/** Cuts a text into pieces that leave at least one column before the next tab stop. */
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
/** The columns of name, quantity, price and money. */
const WIDTHS = [16, 8, 16, 8];
const BLANK: Piece = { text: ' ', width: 1 };

/** Prints rows that fill the 48 columns of the paper, so no line breaks are needed. */
function writeRows(esc: ESC, set: ColumnSet): void {
  const rows = Math.max(...set.map((pieces) => pieces.length));
  for (let row = 0; row < rows; row++) {
    set.forEach((pieces, column) => {
      const piece = pieces[row] ?? BLANK;
      // Money of 8 digits fills its row. A tab after it would move the next row to the right.
      tabs(esc.text(piece.text), Math.ceil((WIDTHS[column]! - piece.width) / 8));
    });
  }
}

function wideLine(esc: ESC, { name, barcode, quantity, price, unit, money, base }: ReceiptLine): void {
  writeRows(esc, [
    generateStrPrintList(name),
    generateStrPrintList(quantity.wide, 8),
    generateStrPrintList(`${price}元/${unit}`),
    generateStrPrintList(money.wide, 9),
  ]);
  writeRows(esc, [
    generateStrPrintList(barcode.wide),
    base ? generateStrPrintList(base.quantity, 8) : [],
    base ? generateStrPrintList(`${base.price}元/${base.unit}`) : [],
    [],
  ]);
}

/** Returns the receipt for paper of 80 mm, with 48 columns. */
function wideReceipt(kind: ReceiptKind, order: ReceiptOrder, { lines, total }: Body): number[] {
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

  lines.forEach((line, i) => {
    wideLine(esc, line);
    if (i < lines.length - 1) esc.feedHalfEmptyLine();
  });

  writeMemo(esc.text(rule).feed(), kind, order);
  writeTotal(esc, total, 5).feed();
  if (kind.signed && wantsSignatures()) esc.text('验收人签字：').feedEmptyLines(3).text('审核人签字：');
  return esc.feedEmptyLines(kind.wideEnd).flush();
}

/** Returns the bytes of a receipt in the app's own layout. */
export function builtInReceipt(type: TPrintOrderType, record: PrintableOrder, paper = 58, showPrice = true): number[] {
  const write = paper === 80 ? wideReceipt : narrowReceipt;
  const kind = receiptKinds[type];
  const order = inCommonForm(record, type);
  const lines = kind.lines(order);
  const body = showPrice ? { lines, total: kind.total(order) } : { lines: lines.map(withoutPrices), total: HIDDEN };
  return write(kind, order, body);
}
