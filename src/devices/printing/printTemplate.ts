import dayjs from 'dayjs';
import { ESC } from '#/devices/printing/ESC';
import { columns } from '#/devices/printing/gbk';
import {
  inCommonForm,
  type PaperSize,
  type PrintableOrder,
  printedState,
  type TPrintOrderType,
} from '#/devices/printing/printedOrder';
import { inBaseUnit, type ReceiptLine, receiptLine, same, withoutPrices } from '#/devices/printing/receiptKinds';
import { generateStrPrintList } from '#/devices/printing/receiptLayouts';
import { branchText, HIDDEN, orDash, soldTotal, upToTwoDecimals, writePrice } from '#/devices/printing/receiptText';

type FontSize = 'SMALL' | 'MID' | 'LARGE';

/** The columns of a table of goods. */
type ColumnKind =
  'PRODUCT_NAME' | 'PRODUCT_CODE' | 'PRODUCT_COUNT' | 'PRODUCT_PRICE' | 'PRODUCT_UNIT' | 'PRODUCT_MONEY';

/** One element of a receipt that was designed in the back office. */
export interface PrintTemplateElement {
  type: string;
  /** The label of a header value. */
  name?: string;
  bold?: boolean;
  /** "JUSTIFY" puts the label at the left edge and the value at the right. */
  align?: 'LEFT' | 'CENTER' | 'RIGHT' | 'JUSTIFY';
  font_size?: FontSize;
  custom_text?: string;
  product_detail?: { type: ColumnKind; name: string }[];
}

type PrintOrder = PrintableOrder & { lines: ReceiptLine[]; orderStatus: string; total: string };

/** Documents whose lines are only printed in the unit they were counted in. */
const USE_UNIT_ONLY: TPrintOrderType[] = ['RECEIVE', 'RETURN', 'INNER_APPLY'];

/** Returns the texts of a document that templates can print. */
function printedTexts(record: PrintableOrder, kind: TPrintOrderType, showPrice: boolean): PrintOrder {
  const order = inCommonForm(record, kind);
  const { details, orderTotalMoney } = order;
  const lines = details.map((line) =>
    receiptLine(line, {
      money: same(upToTwoDecimals(line.itemMoney)),
      ...(!USE_UNIT_ONLY.includes(kind) && inBaseUnit(line)),
    }),
  );
  const total = orderTotalMoney ? upToTwoDecimals(orderTotalMoney) : soldTotal(details);
  return {
    ...order,
    lines: showPrice ? lines : lines.map(withoutPrices),
    orderStatus: printedState(order, kind),
    total: showPrice ? total : HIDDEN,
  };
}

const ownBranch = (order: PrintOrder) => branchText(order.branchNum, order.branchName);
const otherBranch = (order: PrintOrder) => branchText(order.outBranchNum, order.outBranchName);

/** Returns the value of a labelled element. */
const VALUES: Record<string, (order: PrintOrder) => string | number | undefined> = {
  ORDER_NO: (order) => order.orderFid,
  DATE: (order) => order.orderAuditTime || order.orderCreateTime,
  INNER_OUT_BRANCH: otherBranch,
  APPLY_BRANCH: ownBranch,
  APPLY_TIME: (order) => order.innerOrderCreateTime,
  APPLY_TYPE: (order) => order.innerOrderType,
  APPLY_REASON: (order) => order.innerOrderReasonName,
  APPLY_MEMO: (order) => order.innerOrderMemo,
  ORDER_STATUS: (order) => order.orderStatus,
  APPROVE_MEMO: (order) => order.innerOrderApproveMemo,
  APPROVE_TIME: (order) => order.innerOrderApproveTime,
  CLIENT: (order) => order.clientName,
  SALE_BRANCH: ownBranch,
  STORE: (order) => order.storehouseName,
  SUPPLIER: (order) => order.supplierName,
  TRANSFER_OUT_BRANCH: otherBranch,
  TRANSFER_IN_BRANCH: ownBranch,
  RECEIVE_BRANCH: ownBranch,
  RETURN_BRANCH: ownBranch,
  CREATOR: (order) => order.orderCreator,
  AUDITOR: (order) => order.orderAuditor,
  SUMMARY: (order) => order.total,
  MEMO: (order) => order.orderMemo,
  PRINT_TIME: () => dayjs().format('YYYY-MM-DD HH:mm:ss'),
};

const SIZES = { SMALL: { code: 0, factor: 1 }, MID: { code: 17, factor: 2 }, LARGE: { code: 34, factor: 3 } } as const;

const getPrintWidth = (size?: number): number => (!size || size === 58 ? 32 : 48);
interface TextElement {
  label?: string;
  value?: string | number;
  bold?: boolean;
  fontSize?: FontSize;
  align?: PrintTemplateElement['align'];
  size?: number;
}

function printItem(esc: ESC, { label, value, bold, fontSize, align, size = 58 }: TextElement): void {
  const { code, factor } = SIZES[fontSize ?? 'SMALL'] ?? SIZES.SMALL;
  esc.bold(bold ? 1 : 0).characterSize(code);
  if (align === 'CENTER') esc.alignCenter();
  else if (align === 'RIGHT') esc.alignRight();
  else esc.alignLeft();
  const head = label ? `${label}：` : '';
  const text = orDash(value);
  const free = align === 'JUSTIFY' ? Math.floor(getPrintWidth(size) / factor) - columns(head + text) : 0;
  esc.text(head + ' '.repeat(Math.max(free, 0)) + text).feed();
}

type Heads = Partial<Record<ColumnKind, string>>;
const headsOf = (details: PrintTemplateElement['product_detail']): Heads =>
  Object.fromEntries([...(details ?? [])].reverse().map(({ type, name }) => [type, name ?? '']));
const has = (heads: Heads, ...kinds: ColumnKind[]): boolean => kinds.some((kind) => heads[kind] !== undefined);
const joined = (heads: Heads, ...kinds: ColumnKind[]): string => kinds.flatMap((kind) => heads[kind] ?? []).join('/');

interface Counted {
  quantity: string;
  price: string;
  unit: string;
}

/** Prints the figures of a line on 58 mm paper. */
function narrowFigures(esc: ESC, heads: Heads, { quantity, price, unit }: Counted, money: string): void {
  if (has(heads, 'PRODUCT_COUNT')) esc.text(quantity).horizontalTab();
  if (has(heads, 'PRODUCT_PRICE') && has(heads, 'PRODUCT_UNIT')) writePrice(esc, price, unit);
  else if (has(heads, 'PRODUCT_PRICE')) esc.text(`${price}元`).horizontalTab();
  else if (has(heads, 'PRODUCT_UNIT')) esc.text(unit).horizontalTab();
  if (has(heads, 'PRODUCT_MONEY')) esc.text(money);
}

function narrowTable(esc: ESC, heads: Heads, lines: readonly ReceiptLine[]): void {
  const rule = '-'.repeat(32);
  const price = joined(heads, 'PRODUCT_PRICE', 'PRODUCT_UNIT');
  const captions = [
    heads.PRODUCT_NAME,
    heads.PRODUCT_CODE,
    heads.PRODUCT_COUNT,
    price || undefined,
    heads.PRODUCT_MONEY,
  ];
  esc
    .text(captions.filter((caption) => caption !== undefined).join(' '))
    .feed()
    .text(rule)
    .feed();
  for (const { name, barcode, quantity, price: usePrice, unit, money, base } of lines) {
    if (has(heads, 'PRODUCT_NAME')) esc.text(name).feed();
    if (has(heads, 'PRODUCT_CODE') && barcode.narrow) esc.text(barcode.narrow).feed();
    narrowFigures(esc, heads, { quantity: quantity.narrow, price: usePrice, unit }, money.narrow);
    if (base) narrowFigures(esc.feed(), heads, base, money.narrow);
    esc.feedEmptyLines(1);
  }
  esc.text(rule).feed();
}

interface ColumnGroup {
  units: 1 | 2;
  kinds: ColumnKind[];
  cell: (line: ReceiptLine, heads: Heads) => string;
}

const GROUPS: ColumnGroup[] = [
  {
    units: 2,
    kinds: ['PRODUCT_NAME', 'PRODUCT_CODE'],
    cell: ({ name, barcode }, heads) =>
      (has(heads, 'PRODUCT_NAME') ? name : '') + (has(heads, 'PRODUCT_CODE') ? barcode.wide : ''),
  },
  { units: 1, kinds: ['PRODUCT_COUNT'], cell: ({ quantity }) => quantity.wide },
  {
    units: 2,
    kinds: ['PRODUCT_PRICE', 'PRODUCT_UNIT'],
    cell: ({ price, unit }, heads) => {
      const texts = [has(heads, 'PRODUCT_PRICE') && `${price}元`, has(heads, 'PRODUCT_UNIT') && unit];
      return `${texts.filter((text) => text !== false).join('/')} `;
    },
  },
  { units: 1, kinds: ['PRODUCT_MONEY'], cell: ({ money }) => money.wide },
];

const padded = (text: string, width: number): string => text + ' '.repeat(Math.max(width - columns(text), 0));

/** Prints a table on 80 mm paper. Its cells share 48 columns, and a long text continues in the next row. */
function wideTable(esc: ESC, heads: Heads, lines: readonly ReceiptLine[], paperWidth: number): void {
  const groups = GROUPS.filter(({ kinds }) => has(heads, ...kinds));
  const unitWidth = Math.floor(48 / groups.reduce((units, group) => units + group.units, 0));
  const widths = groups.map(({ units }) => units * unitWidth);
  const writeRow = (cells: (string | undefined)[]) =>
    esc.text(cells.map((cell, i) => cell ?? ' '.repeat(widths[i]!)).join('')).feed();

  if (groups.length) {
    writeRow(groups.map(({ kinds }, i) => padded(joined(heads, ...kinds), widths[i]!)));
    writeRow(widths.map((width) => '-'.repeat(width)));
  }
  for (const line of groups.length ? lines : []) {
    const cells = groups.map(({ cell }, i) => {
      const width = widths[i]!;
      // The last column needs no blank behind it, so money of eight digits stays in one piece.
      const space = i < groups.length - 1 ? width : width + 1;
      return generateStrPrintList(cell(line, heads), space).map(({ text }) => padded(text, width));
    });
    // One more row of blanks separates the goods.
    const rows = Math.max(...cells.map((pieces) => pieces.length)) + 1;
    for (let row = 0; row < rows; row++) writeRow(cells.map((pieces) => pieces[row]));
  }
  esc.text('-'.repeat(paperWidth)).feed();
}

function renderItem(esc: ESC, element: PrintTemplateElement, order: PrintOrder, size?: number): void {
  const { type, name, bold, align, font_size: fontSize, custom_text, product_detail } = element;
  if (type === 'EMPTY_ROW') esc.feed();
  // Resets the size first, as a rule in the size of a large title would take three lines.
  else if (type === 'LINE')
    esc
      .characterSize(0)
      .text('-'.repeat(getPrintWidth(size)))
      .feed();
  else if (type === 'ORDER_TYPE' || type === 'CUSTOM_TEXT')
    // An empty line within a text is printed as a blank line, an empty value as a dash.
    for (const value of (custom_text || '-').split(/\r\n?|\n/))
      printItem(esc, { value: value || ' ', bold, align, fontSize, size });
  else if (type === 'PRODUCT_INFO') {
    esc.characterSize(0).alignLeft().bold(0);
    const heads = headsOf(product_detail);
    if (size === 58) narrowTable(esc, heads, order.lines);
    else wideTable(esc, heads, order.lines, getPrintWidth(size));
  } else printItem(esc, { label: name, value: VALUES[type]?.(order), bold, align, fontSize, size });
}

/** Returns the bytes of a receipt that was designed in the back office. */
export function printTemp(
  elements: PrintTemplateElement[],
  order: PrintableOrder,
  kind: TPrintOrderType,
  size?: PaperSize,
  showPrice = true,
): number[] {
  const esc = new ESC();
  const printOrder = printedTexts(order, kind, showPrice);
  for (const element of elements) renderItem(esc, element, printOrder, size);
  return esc.flush();
}
