import { product, round } from '#/services/numbers/round';

/** A recognised cell of a photographed delivery note. Cells with the same end belong to one column. */
export interface OcrCell {
  cellContent: string;
  rowStart: number;
  columnEnd: number;
}

export interface OcrPicture {
  tableInfo?: { tableDetails?: { cellDetails: OcrCell[] }[] };
}

export interface OcrGoodsLine {
  itemBarcode: string;
  itemName: string;
  itemPrice: number;
  itemUnit: string;
  itemQty: number;
  itemMoney: number;
  /** Lines start selected. */
  checked: true;
}

/** Captions of the columns that are read, as whole texts or parts of them. */
const CAPTIONS = {
  barcode: /^(代码|编码|条形码)$|条码/,
  name: /^(品名|商品全名|商品全称)$|名称/,
  unit: /^(商品)?单位$/,
  price: /^(商品)?单价$/,
  quantity: /^(商品)?数量$/,
};
type Column = keyof typeof CAPTIONS;

/** Reads numbers such as "1,200.00". Returns 0 for other texts. */
const readNumber = (text: string, digits: number): number =>
  /^(\d+|\d{1,3}([,，]\d{3})+)(\.\d+)?$/.test(text) ? round(text.replace(/[,，]/g, ''), digits) : 0;

const columns = Object.keys(CAPTIONS) as Column[];
const captionsOf = (row: OcrCell[]): Partial<Record<Column, OcrCell>> =>
  Object.fromEntries(
    columns.flatMap((column) => {
      const caption = row.find(({ cellContent }) => CAPTIONS[column].test(cellContent));
      return caption ? [[column, caption]] : [];
    }),
  );

/** Returns the lines of the first table in a picture, or nothing without a table. */
export function ocrTableInfo(picture: OcrPicture): OcrGoodsLine[] | undefined {
  const cells = picture.tableInfo?.tableDetails?.[0]?.cellDetails;
  if (!cells) return undefined;

  const cellsIn = (row: number) => cells.filter(({ rowStart }) => rowStart === row);
  const allRows = [...new Set(cells.map(({ rowStart }) => rowStart))].sort((a, b) => a - b);
  // Titles above the table may hold a word of a caption, such as "单位名称". The header row holds the most captions.
  const captions = allRows.map((row) => captionsOf(cellsIn(row)));
  const most = Math.max(0, ...captions.map((found) => Object.keys(found).length));
  const headerAt = captions.findIndex((found) => Object.keys(found).length === most);
  const header = captions[headerAt] ?? {};
  const rows = allRows.slice(headerAt + 1);
  return rows.flatMap((row) => {
    const text = (column: Column) =>
      cellsIn(row).find(({ columnEnd }) => columnEnd === header[column]?.columnEnd)?.cellContent;
    if (text('barcode') === undefined && text('name') === undefined) return [];
    const itemPrice = readNumber(text('price') ?? '', 4);
    const itemQty = readNumber(text('quantity') ?? '', 3);
    return {
      itemBarcode: text('barcode') ?? '',
      itemName: text('name') ?? '',
      itemPrice,
      itemUnit: text('unit') ?? '',
      itemQty,
      itemMoney: round(product(itemPrice, itemQty), 4),
      checked: true,
    };
  });
}
