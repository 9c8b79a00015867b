import { lineMoney } from '#/services/documents/lineMoney';
import { omit } from '#/services/http/pick';
import { product, round, sum } from '#/services/numbers/round';
import type { Fields } from './documents';
import type { World } from './world';

/** The fields of most lists: who made and audited a document, and where its goods are. */
export const MADE = ['orderCreator', 'orderCreateTime', 'orderAuditor', 'orderAuditTime'];
export const PLACE = ['branchNum', 'branchName', 'storehouseNum', 'storehouseName'];

/** The fields of every line of goods. */
export const LINE = [
  ...['itemNum', 'itemGradeNum', 'itemName', 'itemLotNumber', 'itemMemo', 'itemAssistUnit'],
  ...['itemQty', 'itemUseQty', 'itemUseUnit', 'itemUseRate', 'itemPrice', 'itemUsePrice'],
];
/** Those of a line that counts or changes stock. */
export const STOCK_LINE = [
  ...LINE,
  ...['orderDetailNum', 'itemCode', 'itemBarcode', 'itemBarcodes', 'itemSpec', 'itemCostMode', 'itemUnit'],
];
/** Those of a saved line that is delivered, perhaps with free goods. */
export const DELIVERED_LINE = [
  ...[...LINE, 'orderDetailNum', 'itemCode', 'itemProductDate', 'itemAssistQty'],
  ...['itemPresentUnit', 'itemPresentUseRate', 'itemPresentUseQty'],
];

/** Names that the back office adds for numbers in a document. */
const NAMES: [number: string, name: string, of: (world: World, number: unknown) => string | undefined][] = [
  ['branchNum', 'branchName', (world, number) => branchName(world, number)],
  ['storehouseBranchNum', 'storehouseBranchName', (world, number) => branchName(world, number)],
  ['receiveBranchNum', 'receiveBranchName', (world, number) => branchName(world, number)],
  ['outBranchNum', 'outBranchName', (world, number) => branchName(world, number)],
  [
    'storehouseNum',
    'storehouseName',
    ({ storehouses }, number) =>
      storehouses.find(({ storehouseNum }) => storehouseNum === Number(number))?.storehouseName,
  ],
  [
    'supplierNum',
    'supplierName',
    ({ suppliers }, number) => suppliers.find(({ supplierNum }) => supplierNum === Number(number))?.supplierName,
  ],
  ['clientFid', 'clientName', ({ clients }, fid) => clients.find(({ clientFid }) => clientFid === fid)?.clientName],
];

const branchName = ({ branches }: World, number: unknown) =>
  branches.find(({ branchNum }) => branchNum === Number(number))?.branchName;

const GOODS_FIELDS = [
  ...['itemName', 'itemCode', 'itemSpec', 'itemPinyin', 'itemBarcode', 'itemBarcodes'],
  ...['itemUnit', 'itemAssistUnit', 'itemType', 'itemCostMode', 'itemCategoryCode'],
] as const;

/** Adds the data of the goods to a line, which is sent with numbers and quantities only. */
function completeLine(line: Fields, { goods }: World): Fields {
  const number = Number(line.itemNum);
  const item = goods.find(({ itemNum }) => itemNum === number);
  const completed: Fields = {};
  if (item) {
    for (const field of GOODS_FIELDS) completed[field] = item[field];
    completed.posItem = { itemCategoryCode: item.itemCategoryCode, itemStorePlace: item.itemStorePlace };
  }
  return Object.assign(completed, line);
}

/** Numbers new lines, which are sent without a number or with 0. */
function numbered(lines: readonly Fields[]): Fields[] {
  let last = Math.max(0, ...lines.map(({ orderDetailNum }) => Number(orderDetailNum) || 0));
  return lines.map((line) => {
    if (Number(line.orderDetailNum)) return line;
    last += 1;
    return { ...line, orderDetailNum: last };
  });
}

/** The money of a line, in cents. Uses the base quantity where there is one, as quantities in boxes are rounded. */
export const moneyOf = ({ itemMoney, itemPrice, itemQty, itemUsePrice = 0, itemUseQty = 0 }: Fields): number =>
  round(
    Number(itemMoney ?? (itemPrice && itemQty ? lineMoney({ itemPrice, itemQty }) : product(itemUsePrice, itemUseQty))),
    2,
  );

/** Adds names, goods data and the total to the sent fields of a document. */
export function complete(fields: Fields, world: World): Fields {
  const names = NAMES.flatMap(([number, name, of]) => (number in fields ? [[name, of(world, fields[number])]] : []));
  if (!fields.details) return { ...fields, ...Object.fromEntries(names) };
  const details = numbered(fields.details).map((line) => completeLine(line, world));
  return { ...fields, ...Object.fromEntries(names), details, orderTotalMoney: round(sum(details.map(moneyOf)), 2) };
}

/** What the stand-in notes on documents for itself. */
const NOTES = ['state', 'totalCount', 'splitGoods', 'bookCode', 'wtnAudit', 'hasLeft', 'userDTO', 'requestFid'];

/** Returns a document or a row of a list as the back office sends it: without notes, and without the named fields. */
export function asSent(document: Fields, without: string[] = []): Fields {
  const { details, ...head }: Fields = omit(document, [...NOTES, ...without]);
  return details ? { ...head, details: details.map((line: Fields) => omit(line, ['posItem'])) } : head;
}
